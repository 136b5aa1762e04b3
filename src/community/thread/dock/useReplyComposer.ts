import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import { useAttemptKeys } from '../../../core/api/attemptKeys';
import { ApiError, errorMessage, rateLimitWait } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { usePageMember } from '../../../core/session/usePageMember';
import { useToast } from '../../../design/toast/ToastProvider';
import { announce } from '../../../device/accessibility';
import { useLastingError } from '../../../forms/lasting';
import type { RateLimit } from '../../../forms/useRateLimit';
import { stillStands, useSendWhenBack } from '../../../forms/useSendWhenBack';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { sendFailureText } from '../../compose/sendFailure';
import { NO_TEXT, textAfterSend, type TypedText } from '../../compose/typedText';
import { useCommunityDraft } from '../../compose/useCommunityDraft';
import { replyToCommunityPost } from '../../model/client/writes';
import { COMMUNITY_EDIT_WINDOW_CLOSED_CODE } from '../../model/records/codes';
import type { CommunityThreadPage } from '../../model/records/posts';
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
import type { ThreadViewer } from '../threadViewer';
import { keepUnderway, useReplyUnderway } from './replyUnderway';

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
  const { id: viewerId } = usePageMember();
  const whenBack = useSendWhenBack({ isInSheet: false });
  const toast = useToast();
  const place = `${viewerId}:${postId}`;
  const [typed, setTyped] = useState<TypedText>(NO_TEXT);
  const [failure, setFailure] = useState<unknown>(null);
  const lastingFailure = useLastingError(failure);

  const draft = useCommunityDraft({
    viewerId,
    surface: `reply:${postId}`,
    onRestore({ body, chips = [] }) {
      if (typed.body === '') setTyped({ body, chips });
    },
    onReset: () => setTyped(NO_TEXT),
  });
  useEffect(() => draft.save(typed), [draft, typed]);
  const attempts = useAttemptKeys(draft.attempts);

  const text = typed.body.trim();
  const candidates = communityReplyAttachCandidates(text, typed.chips);
  const [attachment, setAttachment] = useState({ candidates, choice: COMMUNITY_REPLY_ATTACH_DEFAULT });
  const idsOf = (titles: typeof candidates) => titles.map(({ targetId }) => targetId).join('|');
  if (idsOf(candidates) !== idsOf(attachment.candidates)) {
    const { candidates: before, choice } = attachment;
    setAttachment({ candidates, choice: communityReplyAttachChoiceAfterEdit(before, candidates, choice) });
  }

  const max = communityBodyMaxLength(viewer.belowFloor);
  const limitLine = communityRepliesLimitLine(viewer.repliesLeftToday);
  const isSendable =
    text !== '' && typed.body.length <= max && !rateLimit.isRateLimited && !limitLine?.blocksSend;

  // What was typed on while a reply is sent is read long after the press.
  const latest = useRef(typed);
  useLayoutEffect(() => void (latest.current = typed));

  const deliver = async (sent: TypedText, attachContentItemId: string | null) => {
    const body = sent.body.trim();
    const reply = {
      body,
      references: resolveMentionReferenceSpans(body, sent.chips),
      ...(attachContentItemId !== null && { attachContentItemId }),
    };
    const idempotencyKey = attempts.keyFor(JSON.stringify({ postId, ...reply }));
    try {
      const answer = await replyToCommunityPost(postId, { ...reply, idempotencyKey });
      attempts.settle();
      if (answer.post) tellThreadRead(answer.post);
      if (textAfterSend(sent.body, latest.current) === NO_TEXT) draft.clear();
      return answer;
    } catch (error) {
      attempts.settle(error);
      throw error;
    }
  };
  const told = {
    onDone(answer: CommunityThreadPage, sent: TypedText, attached: string | null) {
      setTyped((now) => textAfterSend(sent.body, now));
      setAttachment((now) => ({ ...now, choice: COMMUNITY_REPLY_ATTACH_DEFAULT }));
      announce(t(locale, 'community.thread.replyPosted'));
      if (attached !== null) {
        const said = communityReplyAttachToastKey(answer.post?.requestState);
        toast.show(t(locale, said), { tone: 'success' });
      }
      onReplied(answer);
    },
    onFailed(error: unknown, sent: TypedText, attached: string | null) {
      if (error instanceof ApiError && error.isUnauthorized) {
        logger.warn(LOG, 'reply met a 401; parked for replay after sign-in');
        const { body } = sent;
        whenBack.wait(error, () => stillStands({ body }, latest.current) && write.run(sent, attached));
      } else if (isCommunityHandleRequired(error)) {
        logger.warn(LOG, 'reply needs a username; asking for one');
        onHandleRequired();
      } else {
        const wait = rateLimitWait(error);
        if (wait !== null) rateLimit.setRateLimited(wait);
        setFailure(error);
      }
    },
  };
  const write = useWrite(
    { words: (sent: TypedText, _attached: string | null) => sent.body },
    (sent: TypedText, attached: string | null) => {
      const answer = deliver(sent, attached);
      keepUnderway(place, { answer, sent, attached });
      return answer;
    },
    {
      ...told,
      onDoneUnseen: () => toast.show(t(locale, 'community.thread.replyPosted'), { tone: 'success' }),
      failureText: (error) => sendFailureText(error, locale),
    },
  );
  const isUnderway = useReplyUnderway(place, write.busy, told);
  const isSending = write.busy || isUnderway;
  const send = () => {
    if (!isSendable || isUnderway) return;
    setFailure(null);
    whenBack.forget();
    const attached = canAttach ? communityReplyAttachTarget(candidates, attachment.choice) : null;
    write.run(typed, attached);
  };

  const change = (next: Partial<TypedText>) => {
    setTyped((now) => ({ ...now, ...next }));
    if (next.body !== undefined) setFailure(null);
  };
  return {
    ...typed,
    text,
    change,
    candidates,
    choice: attachment.choice,
    choose(choice: typeof attachment.choice) {
      // What waits for a sign-in was sent with the last choice.
      whenBack.forget();
      setAttachment({ candidates, choice });
    },
    max,
    limitLine,
    refusal: lastingFailure === null ? null : refusalOf(lastingFailure, locale),
    isSending,
    isHeld: !isSendable || isSending,
    send,
  };
}

function refusalOf(error: unknown, locale: LocaleCode) {
  const hasClosed = error instanceof ApiError && error.errorCode === COMMUNITY_EDIT_WINDOW_CLOSED_CODE;
  return {
    message: hasClosed ? t(locale, 'community.edit.windowClosed') : errorMessage(error, locale),
    fix: contentGateRefusalOf(error)?.fix !== false,
  };
}
