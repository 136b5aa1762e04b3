/*
 * Brings a thread's pages, the viewer's rights, sign-in, blocking and the reply dock together in
 * one object for the screen. The held thread feeds threadViewer, and the result goes into tools,
 * which the post and its replies use to act. Their requests come back to the same pages: check and
 * retry read again, and a sent reply is merged by addReply. Read events in turn touch the clock,
 * set the rate limit or show a toast.
 */
import { useRef, useState } from 'react';

import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import { useRateLimit } from '../../forms/useRateLimit';
import { useCommunityClock } from '../../i18n/communityClock';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityThreadPage } from '../model/records/posts';
import { communityTranslatedContent } from '../model/rules/translation';
import { useCommunityPushAsk } from '../pushAsk/useCommunityPushAsk';
import { useCommunitySignIn } from '../screen/signIn';
import type { ReplyDockHandle } from './dock/ReplyDock';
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

/** All that a thread's screen knows and can do; its parts draw it. */
export function useThread({
  locale,
  postId,
  viewerHandle = null,
  onOpenRecord,
  onOpenThread,
  focusReplyId = null,
  onLeave,
}: CommunityThreadScreenProps) {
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
  // The sheet is kept apart for the screen to draw; the rest is spread into tools below.
  const { sheet: signInSheet, ...signIn } = useCommunitySignIn(locale);
  const pushAsk = useCommunityPushAsk(locale);
  // Without onOpenThread there is no onReturn: taking the block back can still lift it, but opens
  // nothing.
  const author = useAuthorBlocked({
    locale,
    thread: state,
    onLeave,
    onReturn: onOpenThread && (() => onOpenThread(postId)),
  });
  const originals = useChosenOriginals();
  const dock = useRef<ReplyDockHandle>(null);

  const thread = state.held;
  const headline =
    thread && communityTranslatedContent(thread.post, originals.isOriginal(postId)).headline?.trim();
  // A headline that is missing or blank after trimming gives way to the general title. The title
  // is null until the thread is read, and while its author is blocked with the thread still open.
  useScreenTitle(thread && !author.isBlocked ? headline || t(locale, 'community.thread.title') : null);

  const viewer = threadViewer(thread, status, viewerHandle);
  // The two menu functions are left out, so they have to be added before this is a full
  // ThreadTools.
  const tools: Omit<ThreadTools, 'menuForPost' | 'menuForReply'> = {
    locale,
    now: clock.now,
    viewer,
    ...originals,
    ...signIn,
    check: pages.check,
    // The dock is looked up at the time of the call; with none mounted, nothing happens.
    startReply: (handle) => dock.current?.startReply(handle),
    isRateLimited: rateLimit.isRateLimited,
    onResolved: pages.retry,
    onAuthorBlocked: author.onBlocked,
    onOpenRecord,
    onOpenThread,
  };
  return {
    pages,
    state,
    thread,
    viewer,
    tools,
    author,
    rateLimit,
    dock,
    // addReply comes first: it throws if neither the answer nor the held thread has a post, and
    // then ask isn't reached.
    onReplied(answer: CommunityThreadPage) {
      pages.addReply(answer);
      pushAsk.ask();
    },
    signInSheet,
    pushAskSheet: pushAsk.sheet,
  };
}

/** The posts and replies that the reader wants to see as they were written, not translated. */
function useChosenOriginals() {
  // One list of ids serves the post and its replies. A first toggle adds the id and a second takes
  // it out, each time in a new array, so that React sees a change.
  const [chosen, setChosen] = useState<readonly string[]>([]);
  return {
    isOriginal: (id: string) => chosen.includes(id),
    toggleOriginal: (id: string) =>
      setChosen((now) => (now.includes(id) ? now.filter((each) => each !== id) : [...now, id])),
  };
}
