import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { HomeApp } from '../../core/app/homeApps';
import { useAuth } from '../../core/session/authContext';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import { CommunityPostMenuHost } from '../menu/CommunityPostMenuHost';
import { shouldShowDeferredOwnPostsNote } from '../model/rules/feedPosts';
import { isCommunityStaffRoles } from '../model/rules/staffMenu';
import type { CommunityMentionHandoff } from '../requests/requestHandoff';
import { CommunityAgeGate, useCommunityGuestAgeGate } from '../screen/AgeGate';
import { useCommunitySignIn } from '../screen/signIn';
import { UnknownViewer } from '../screen/UnknownViewer';
import { FeedBody } from './FeedBody';
import { useFeedComposer } from './composer/useFeedComposer';
import { AccountBar, FeedChrome, type FeedTools } from './FeedChrome';
import { FeedPostRow } from './FeedPostRow';
import { createFeedScrollFlags, type ScrollEvent } from './feedScroll';
import { feedViewer } from './feedViewer';
import type { FeedFilterParams } from './filters/useFeedFilters';
import { useFeedList } from './useFeedList';

export type CommunityFeedScreenProps = FeedTools & {
  locale: LocaleCode;
  topInset?: number;
  /** Moves the app bar along with the posts. */
  onBarScroll?: (event: ScrollEvent) => void;
  onOpenThread: (postId: string) => void;
  onOpenRecord: (publicId: string) => void;
  /** A title to write about, or to ask for. */
  composeMention?: CommunityMentionHandoff | null;
  requestMention?: CommunityMentionHandoff | null;
  filterParams: FeedFilterParams;
  /** Without it, the filters stay on the screen. */
  onFilterParamsChange?: (params: FeedFilterParams) => void;
  /** Guests confirm their age first. */
  guestAgeGate?: boolean;
  onLeaveAgeGate?: () => void;
  /** Whose channel the feed invites to. */
  socialsApp?: HomeApp;
  /** The tools are the screen's top bar. */
  accountInBar?: boolean;
  /** Brings the tools back whenever it changes. */
  chromeRevealKey?: unknown;
};

/** What all members write, with everything that narrows it down. */
export function CommunityFeedScreen({
  locale,
  topInset = 0,
  onBarScroll,
  onOpenThread,
  onOpenRecord,
  composeMention,
  requestMention,
  filterParams,
  onFilterParamsChange,
  guestAgeGate = false,
  onLeaveAgeGate,
  socialsApp,
  accountInBar = false,
  chromeRevealKey,
  ...tools
}: CommunityFeedScreenProps) {
  const { colors } = useTheme();
  const { status, user } = useAuth();
  const { requestsEnabled } = useCommunityStaffShell();
  const context = { requestsEnabled, isStaff: isCommunityStaffRoles(user?.roles) };
  const gate = useCommunityGuestAgeGate(guestAgeGate);
  const isHeld = gate.state !== 'open';
  const feed = useFeedList({ locale, filterParams, onFilterParamsChange, context, isHeld });
  const { list, phase, posts, lastPage } = feed;
  const viewer = feedViewer(lastPage, status);
  const { requireSignIn, requireHandle, sheet: signInSheet } = useCommunitySignIn(locale);
  const [flags] = useState(createFeedScrollFlags);
  // Also while the gate is closed: whoever signs in again goes on where they were.
  const composer = useFeedComposer({
    locale,
    feed,
    viewer,
    flags,
    requestsEnabled,
    composeMention,
    requestMention,
    requireSignIn,
    requireHandle,
    onOpenThread,
    onOpenRecord,
    isAgeAsked: gate.state === 'ask',
  });

  if (isHeld) {
    return (
      <View style={[styles.fill, { paddingTop: topInset, backgroundColor: colors.background }]}>
        {accountInBar && <AccountBar />}
        {gate.state === 'ask' ? (
          <CommunityAgeGate locale={locale} onConfirm={gate.confirm} onDecline={() => onLeaveAgeGate?.()} />
        ) : (
          <UnknownViewer locale={locale} testID="community-age-gate-pending" />
        )}
      </View>
    );
  }

  const deferred = lastPage?.deferredOwnPosts;
  const deferredUnder = shouldShowDeferredOwnPostsNote(deferred)
    ? posts.findLast(({ viewerIsAuthor }) => viewerIsAuthor)?.id
    : undefined;
  return (
    <CommunityPostMenuHost locale={locale} viewerSignedIn={!viewer.isGuest}>
      {(menuForPost) => (
        <FeedBody
          locale={locale}
          topInset={topInset}
          feed={feed}
          flags={flags}
          menuForPost={menuForPost}
          hasComposer={viewer.offersComposer}
          hasOwnBar={accountInBar}
          revealKey={chromeRevealKey}
          onBarScroll={onBarScroll}
          chrome={
            <FeedChrome
              locale={locale}
              tools={tools}
              filters={feed.filters}
              onFilters={feed.applyFilters}
              context={context}
              isLoading={phase === 'loading'}
              viewer={viewer}
              hasPage={lastPage !== null}
              retryAfter={feed.rateLimit.retryAfter}
              socialsApp={socialsApp}
              accountInBar={accountInBar}
            />
          }
          renderPost={(post) => (
            <FeedPostRow
              locale={locale}
              post={post}
              onOpenThread={onOpenThread}
              onOpenRecord={onOpenRecord}
              canReact={viewer.canReact}
              requireSignIn={viewer.isGuest ? requireSignIn : undefined}
              requireHandle={requireHandle}
              viewerKnown={viewer.isKnown}
              check={list.check}
              dropPin={list.dropPin}
              belowFloor={viewer.belowFloor}
              deferredNoteCount={post.id === deferredUnder ? Number(deferred) : undefined}
            />
          )}
        >
          {composer}
          {signInSheet}
        </FeedBody>
      )}
    </CommunityPostMenuHost>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
