import { useRef, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useAuth } from '../../core/session/authContext';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import { useRateLimit } from '../../forms/useRateLimit';
import { useCommunityClock } from '../../i18n/communityClock';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityThreadPage } from '../model/records/posts';
import { communityTranslatedContent } from '../model/rules/translation';
import { useCommunityPushAsk } from '../pushAsk/useCommunityPushAsk';
import { useCommunitySignIn } from '../screen/signIn';
import { ReplyDock, type ReplyDockHandle } from './dock/ReplyDock';
import { ThreadList } from './ThreadList';
import { ThreadLoadingGhost } from './ThreadLoadingGhost';
import { BlockedThread, MissingThread } from './ThreadPanels';
import type { ThreadTools } from './threadTools';
import { threadViewer } from './threadViewer';
import { useAuthorBlocked } from './useAuthorBlocked';
import { useThreadPages } from './useThreadPages';

export type CommunityThreadScreenProps = {
  locale: LocaleCode;
  postId: string;
  topInset?: number;
  /** The member's username. */
  viewerHandle?: string | null;
  onOpenRecord: (publicId: string) => void;
  onOpenThread?: (postId: string) => void;
  /** The reply that somebody came for. */
  focusReplyId?: string | null;
  onLeave?: () => void;
};

/** A post with its replies, and the field for one more. Another post is another screen, with a text of its own. */
export function CommunityThreadScreen(props: CommunityThreadScreenProps) {
  return <ThreadBody key={`${props.postId}:${props.locale}`} {...props} />;
}

function ThreadBody({
  locale,
  postId,
  topInset = 0,
  viewerHandle = null,
  onOpenRecord,
  onOpenThread,
  focusReplyId = null,
  onLeave,
}: CommunityThreadScreenProps) {
  const { colors } = useTheme();
  const { status } = useAuth();
  const toast = useToast();
  const rateLimit = useRateLimit();
  const clock = useCommunityClock();
  const { pages, state } = useThreadPages(
    { postId, locale, focusReplyId },
    {
      onRead: clock.touch,
      onRateLimited: rateLimit.setRateLimited,
      onRefreshFailed: (message) => toast.show(message, { tone: 'error' }),
    },
  );
  const signIn = useCommunitySignIn(locale);
  const pushAsk = useCommunityPushAsk(locale);
  const author = useAuthorBlocked({
    locale,
    onLeave,
    onReturn: onOpenThread && (() => onOpenThread(postId)),
    onUnblocked: pages.refresh,
  });
  const [originals, setOriginals] = useState<ReadonlySet<string>>(new Set());
  const dock = useRef<ReplyDockHandle>(null);
  const body = useRef<View>(null);
  const keyboard = useWindowKeyboardOffset(body);
  const [bodyHeight, setBodyHeight] = useState(0);

  const thread = state.held;
  const isOriginal = (id: string) => originals.has(id);
  const headline = thread && communityTranslatedContent(thread.post, isOriginal(postId)).headline?.trim();
  useScreenTitle(thread && !author.isBlocked ? headline || t(locale, 'community.thread.title') : null);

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

  const viewer = threadViewer(thread, status, viewerHandle);
  const tools: ThreadTools = {
    locale,
    now: clock.now,
    viewer,
    isOriginal,
    toggleOriginal: (id) =>
      setOriginals((now) =>
        now.has(id) ? new Set([...now].filter((each) => each !== id)) : new Set([...now, id]),
      ),
    requireSignIn: signIn.requireSignIn,
    requireHandle: signIn.requireHandle,
    refresh: pages.refresh,
    startReply: (handle) => dock.current?.startReply(handle),
    isRateLimited: rateLimit.isRateLimited,
    onResolved: pages.retry,
    onOpenRecord,
    onOpenThread,
    postMenu: () => null,
    replyMenu: () => null,
  };
  const onReplied = (answer: CommunityThreadPage) => {
    pages.addReply(answer);
    pushAsk.ask();
  };
  return (
    <View ref={body} onLayout={keyboard.onLayout} style={frame}>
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
              <>
                <ThreadList tools={tools} thread={thread} pages={pages} focusReplyId={focusReplyId} />
                <ReplyDock
                  ref={dock}
                  locale={locale}
                  post={thread.post}
                  viewer={viewer}
                  rateLimit={rateLimit}
                  onReplied={onReplied}
                  requireSignIn={signIn.requireSignIn}
                  requireHandle={signIn.requireHandle}
                  refresh={pages.refresh}
                  bodyHeight={bodyHeight}
                />
              </>
            )}
          </AsyncBoundary>
        </View>
      </KeyboardAvoidingView>
      {signIn.sheet}
      {pushAsk.sheet}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
