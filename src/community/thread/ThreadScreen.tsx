import { useRef, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { AsyncBoundary } from '../../design/AsyncBoundary';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { CommunityPostMenuHost } from '../menu/CommunityPostMenuHost';
import { ReplyDock } from './dock/ReplyDock';
import { ThreadList } from './ThreadList';
import { ThreadLoadingGhost } from './ThreadLoadingGhost';
import { BlockedThread, MissingThread } from './ThreadPanels';
import { useThread, type CommunityThreadScreenProps } from './useThread';

/** A post with its replies, and the field for one more. Another post is another screen, with a text of its own. */
export function CommunityThreadScreen(props: CommunityThreadScreenProps) {
  return <ThreadBody key={`${props.postId}:${props.locale}`} {...props} />;
}

function ThreadBody(props: CommunityThreadScreenProps) {
  const { locale, topInset = 0, focusReplyId = null } = props;
  const { colors } = useTheme();
  const { pages, state, thread, viewer, tools, author, ...writing } = useThread(props);
  const page = useRef<View>(null);
  const keyboard = useWindowKeyboardOffset(page);
  const [bodyHeight, setBodyHeight] = useState(0);

  const frame = [styles.fill, { paddingTop: topInset, backgroundColor: colors.background }];
  if (author.isBlocked) {
    return (
      <View style={frame}>
        <BlockedThread locale={locale} onUndo={() => void author.takeBack()} busy={author.busy} />
      </View>
    );
  }
  if (state.isMissing) {
    return (
      <View style={frame}>
        <MissingThread locale={locale} onRetry={pages.retry} />
      </View>
    );
  }
  return (
    <View ref={page} onLayout={keyboard.onLayout} style={frame}>
      <KeyboardAvoidingView
        behavior={screenKeyboardBehavior()}
        keyboardVerticalOffset={keyboard.offset}
        style={styles.fill}
      >
        <View onLayout={({ nativeEvent }) => setBodyHeight(nativeEvent.layout.height)} style={styles.fill}>
          <AsyncBoundary
            fill
            locale={locale}
            phase={state.phase}
            errorMessage={state.error}
            onRetry={pages.retry}
            loading={<ThreadLoadingGhost />}
          >
            {thread && (
              <CommunityPostMenuHost locale={locale} viewerSignedIn={viewer.isSignedIn}>
                {(menuForPost, menuForReply) => (
                  <>
                    <ThreadList
                      tools={{ ...tools, menuForPost, menuForReply }}
                      thread={thread}
                      pages={pages}
                      focusReplyId={focusReplyId}
                    />
                    <ReplyDock
                      ref={writing.dock}
                      locale={locale}
                      post={thread.post}
                      viewer={viewer}
                      rateLimit={writing.rateLimit}
                      onReplied={writing.onReplied}
                      requireSignIn={tools.requireSignIn}
                      requireHandle={tools.requireHandle}
                      check={tools.check}
                      bodyHeight={bodyHeight}
                    />
                  </>
                )}
              </CommunityPostMenuHost>
            )}
          </AsyncBoundary>
        </View>
      </KeyboardAvoidingView>
      {writing.signInSheet}
      {writing.pushAskSheet}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
