/*
 * Connects the reply field of a thread with sending: it derives from the typed text what may be
 * sent, which title can be attached and which refusal to show. Typing goes into `useComposer`, and
 * `send` hands it a complete reply, which `deliver` posts. If an attempt got no answer,
 * `earlierReply` lets the composer search the thread for it before another goes out. The choice of
 * attachment is this hook's own state and follows the mentions in the text.
 */
import { useState } from 'react';

import type { Earlier } from '../../../core/api/sendOnce';
import { ApiError, errorMessage } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { ownPageChanged } from '../../../core/session/ownPage';
import { useIsInFront } from '../../../design/screenRoleContext';
import { useToast } from '../../../design/toast/ToastProvider';
import { announce } from '../../../device/accessibility';
import type { RateLimit } from '../../../forms/useRateLimit';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { NO_TEXT, type TypedText } from '../../compose/typedText';
import { useComposer } from '../../compose/useComposer';
import { replyToCommunityPost, type CommunityReplyInput } from '../../model/client/writes';
import { COMMUNITY_EDIT_WINDOW_CLOSED_CODE } from '../../model/records/codes';
import type { CommunityReply, CommunityThreadPage } from '../../model/records/posts';
import { communityRepliesLimitLine } from '../../model/rules/allowances';
import { communityBodyMaxLength, isCommunityHandleRequired } from '../../model/rules/composing';
import { contentGateRefusalOf } from '../../model/rules/contentGate';
import { resolveMentionReferenceSpans } from '../../model/rules/mentions';
import {
  COMMUNITY_REPLY_ATTACH_DEFAULT,
  communityReplyAttachCandidates,
  communityReplyAttachChoiceAfterEdit,
  communityReplyAttachTarget,
  communityReplyAttachToastKey,
} from '../../model/rules/replyAttach';
import { tellThreadRead } from '../../postChanges';
import { findReply } from '../findReply';
import type { ThreadViewer } from '../threadViewer';

const LOG = 'CommunityThread';

export type ReplyComposerProps = {
  locale: LocaleCode;
  postId: string;
  viewer: ThreadViewer;
  /** Staff can answer a request with a title. */
  canAttach: boolean;
  rateLimit: RateLimit;
  /** Gets the thread with the new reply in it. */
  onReplied: (answer: CommunityThreadPage) => void;
  onHandleRequired: () => void;
};

export type ReplyComposer = ReturnType<typeof useReplyComposer>;

/**
 * The thread's id travels with the words, so `deliver` and `earlierReply` can work outside the
 * hook with nothing but what was sent.
 */
type SentReply = CommunityReplyInput & { postId: string };
type Answer = CommunityThreadPage & { id?: string };

/**
 * The body has to match exactly, which works because the trimmed text is what was sent. A reply
 * without the author flag doesn't count as the viewer's.
 */
const isOwn = (reply: CommunityReply, body: string) => reply.viewerIsAuthor === true && reply.body === body;

/**
 * Takes `postId` out of the body and leaves the idempotency key in it for the client call. The
 * answer is a whole thread, so the new reply has to be picked out: the last own one with these
 * words, as the same words may stand there twice. If none matches, the id stays undefined.
 */
async function deliver({ postId, ...reply }: SentReply & { idempotencyKey: string }): Promise<Answer> {
  const thread = await replyToCommunityPost(postId, reply);
  return { ...thread, id: thread.replies.findLast((written) => isOwn(written, reply.body))?.id };
}

const earlierReply = ({ postId, body }: SentReply): Earlier<Answer> => ({
  // `isNew` is needed besides the words. Someone who writes “Thanks!” twice would otherwise have
  // the first one taken for the second, and the second would be lost.
  async find(isNew) {
    const found = await findReply(postId, (reply) => isOwn(reply, body) && isNew(reply));
    return found && { ...found.thread, id: found.reply.id };
  },
  tell: () => ownPageChanged.tell('replies'),
});

/** The reply that is being written, and its way to the backend. */
export function useReplyComposer({
  locale,
  postId,
  viewer,
  canAttach,
  rateLimit,
  onReplied,
  onHandleRequired,
}: ReplyComposerProps) {
  const toast = useToast();
  const isInFront = useIsInFront();
  const composer = useComposer({
    locale,
    surface: `reply:${postId}`,
    empty: NO_TEXT,
    rateLimit,
    deliver,
    earlier: earlierReply,
    // Goes by what was sent, not by the current choice, which may have changed while the reply was
    // on its way.
    onArrived(answer, { attachContentItemId }) {
      if (answer.post) tellThreadRead(answer.post);
      announce(t(locale, 'community.thread.replyPosted'));
      if (attachContentItemId !== undefined) {
        const said = communityReplyAttachToastKey(answer.post?.requestState);
        toast.show(t(locale, said), { tone: 'success' });
      }
    },
    sentText: t(locale, 'community.thread.replyPosted'),
    // The next reply starts with the default choice. The update builds on the latest state,
    // because the candidates may have changed since the send.
    onSent(answer) {
      setAttachment((now) => ({ ...now, choice: COMMUNITY_REPLY_ATTACH_DEFAULT }));
      onReplied(answer);
    },
    onSignInNeeded: () => logger.warn(LOG, 'reply met a 401; parked for replay after sign-in'),
    // A missing username is the one refusal dealt with here, and gets true. Other errors get false
    // and are left to the composer. The request for a username opens only if this screen is in
    // front at that moment.
    onRefused(error) {
      if (!isCommunityHandleRequired(error)) return false;
      logger.warn(LOG, 'reply needs a username; asking for one');
      if (isInFront()) onHandleRequired();
      return true;
    },
  });
  const { typed, failure, isSending } = composer;

  const text = typed.body.trim();
  const candidates = communityReplyAttachCandidates(text, typed.chips);
  const [attachment, setAttachment] = useState({ candidates, choice: COMMUNITY_REPLY_ATTACH_DEFAULT });
  const idsOf = (titles: typeof candidates) => titles.map(({ targetId }) => targetId).join('|');
  // State is set during the render, so React renders again at once and no outdated choice is
  // shown. The ids are compared because the candidates are derived anew each time; as soon as they
  // agree, no further update follows.
  if (idsOf(candidates) !== idsOf(attachment.candidates)) {
    const { candidates: before, choice } = attachment;
    setAttachment({ candidates, choice: communityReplyAttachChoiceAfterEdit(before, candidates, choice) });
  }

  const max = communityBodyMaxLength(viewer.belowFloor);
  const limitLine = communityRepliesLimitLine(viewer.repliesLeftToday);
  // Emptiness is judged after trimming, length before it. Three spaces are therefore nothing to
  // send, and spaces at the end count towards the maximum.
  const isSendable =
    text !== '' && typed.body.length <= max && !rateLimit.isRateLimited && !limitLine?.blocksSend;

  return {
    ...typed,
    text,
    // New words make an old refusal pointless, so it goes. A change without a body, such as one of
    // the chips alone, leaves it in place.
    change(next: Partial<TypedText>) {
      composer.change(next);
      if (next.body !== undefined) composer.clearFailure();
    },
    candidates,
    choice: attachment.choice,
    choose(choice: typeof attachment.choice) {
      // What waits for a sign-in was sent with the last choice.
      composer.dontSendWhenBack();
      setAttachment({ candidates, choice });
    },
    max,
    limitLine,
    refusal: failure === null ? null : refusalOf(failure, locale),
    isSending,
    isHeld: !isSendable || isSending,
    // Checks again, as a call may come from elsewhere than the held button. Mentions are resolved
    // against the same trimmed text that is sent, so their positions fit it. Without a title to
    // attach, the key is left out entirely, and `onArrived` then shows no toast.
    send() {
      if (!isSendable) return;
      const attached = canAttach ? communityReplyAttachTarget(candidates, attachment.choice) : null;
      composer.send({
        postId,
        body: text,
        references: resolveMentionReferenceSpans(text, typed.chips),
        ...(attached !== null && { attachContentItemId: attached }),
      });
    },
  };
}

/**
 * `fix` is false only if the content gate says so. An error that is no gate refusal gives
 * undefined, and undefined !== false is true.
 */
function refusalOf(error: unknown, locale: LocaleCode) {
  const hasClosed = error instanceof ApiError && error.errorCode === COMMUNITY_EDIT_WINDOW_CLOSED_CODE;
  return {
    message: hasClosed ? t(locale, 'community.edit.windowClosed') : errorMessage(error, locale),
    fix: contentGateRefusalOf(error)?.fix !== false,
  };
}
