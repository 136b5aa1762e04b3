import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import { useAttemptKeys } from '../../../core/api/attemptKeys';
import { ApiError, rateLimitWait } from '../../../core/errors';
import { usePageMember } from '../../../core/session/usePageMember';
import { useToast } from '../../../design/toast/ToastProvider';
import { useLastingError } from '../../../forms/lasting';
import type { RateLimit } from '../../../forms/useRateLimit';
import { stillStands, useSendWhenBack } from '../../../forms/useSendWhenBack';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { NO_TEXT, textAfterSend, type TypedText } from '../../compose/typedText';
import { sendFailureText } from '../../compose/sendFailure';
import { useCommunityDraft } from '../../compose/useCommunityDraft';
import { createCommunityPost } from '../../model/client/writes';
import { COMMUNITY_HEADLINE_MAX_LENGTH } from '../../model/records/limits';
import type { CommunityPost } from '../../model/records/posts';
import { communityPostsLimitLine } from '../../model/rules/allowances';
import { communityBodyMaxLength } from '../../model/rules/composing';
import { contentGateRefusalOf, type CommunityContentGateRefusal } from '../../model/rules/contentGate';
import { communityMentionInsertText } from '../../model/rules/mentionPicker';
import { resolveMentionReferenceSpans } from '../../model/rules/mentions';
import type { CommunityMentionHandoff } from '../../requests/requestHandoff';
import type { FeedViewer } from '../feedViewer';
import { usePostHandoff } from './postHandoff';

type TypedPost = TypedText & { headline: string; spoiler: boolean };

const EMPTY_POST: TypedPost = { ...NO_TEXT, headline: '', spoiler: false };

export type PostComposer = ReturnType<typeof usePostComposer>;

/** The post that is being written, and its way to the backend. */
export function usePostComposer({
  locale,
  viewer,
  rateLimit,
  isOpen,
  handoff,
  onHandoff,
  onPosted,
  onSignInNeeded,
}: {
  locale: LocaleCode;
  viewer: FeedViewer;
  rateLimit: RateLimit;
  /** Whether the member sees what becomes of the post here. */
  isOpen: boolean;
  /** A title to begin with. */
  handoff: CommunityMentionHandoff | null | undefined;
  /** Called while drawing, once the title stands in the text. */
  onHandoff: () => void;
  onPosted: (post: CommunityPost) => void;
  /** The session has ended; the post goes out when its author is back. */
  onSignInNeeded: () => void;
}) {
  const { id: viewerId } = usePageMember();
  const whenBack = useSendWhenBack({ isInSheet: false });
  const toast = useToast();
  const [typed, setTyped] = useState<TypedPost>(EMPTY_POST);
  const [failure, setFailure] = useState<unknown>(null);
  const error = useLastingError(failure);
  const [refusal, setRefusal] = useState<CommunityContentGateRefusal | null>(null);

  const { isFresh, spentKey } = usePostHandoff(handoff, ({ scope, targetId, title, year }) => {
    const rawText = communityMentionInsertText({ scope, title, year });
    setTyped((now) => ({ ...now, body: `${rawText} `, chips: [{ scope, targetId, rawText }] }));
    onHandoff();
  });
  const draft = useCommunityDraft({
    viewerId,
    surface: 'post:new',
    seeded: isFresh,
    onRestore({ body, headline = '', spoiler = false, chips = [] }) {
      if (typed.body === '' && typed.headline === '') setTyped({ body, headline, spoiler, chips });
    },
    onReset: () => setTyped(EMPTY_POST),
  });
  useEffect(() => draft.save(typed), [draft, typed]);
  const attempts = useAttemptKeys(draft.attempts);

  const body = typed.body.trim();
  const headline = typed.headline.trim();
  const max = communityBodyMaxLength(viewer.belowFloor);
  const limitLine = communityPostsLimitLine(viewer.postsLeftToday);
  const isSendable =
    body !== '' &&
    typed.body.length <= max &&
    headline.length <= COMMUNITY_HEADLINE_MAX_LENGTH &&
    !rateLimit.isRateLimited &&
    !limitLine?.blocksSend;

  // What was typed on while a post is sent is read long after the press.
  const latest = useRef(typed);
  useLayoutEffect(() => void (latest.current = typed));

  const write = useWrite(
    { words: (sent) => sent.body },
    async (sent: TypedPost) => {
      const body = sent.body.trim();
      const post = {
        flair: 'DISCUSSION',
        headline: sent.headline.trim() || null,
        body,
        spoiler: sent.spoiler,
        references: resolveMentionReferenceSpans(body, sent.chips),
      };
      const idempotencyKey = attempts.keyFor(JSON.stringify(post));
      try {
        const written = await createCommunityPost({ ...post, idempotencyKey });
        attempts.settle();
        if (textAfterSend(sent.body, latest.current) === NO_TEXT) draft.clear();
        return written;
      } catch (failure) {
        attempts.settle(failure);
        throw failure;
      }
    },
    {
      warning: { namespace: 'CommunityFeedScreen', message: 'post failed' },
      onDone(post, sent) {
        setTyped((now) => ({ ...EMPTY_POST, ...textAfterSend(sent.body, now) }));
        onPosted(post);
      },
      onFailed(failure, sent) {
        if (failure instanceof ApiError && failure.isUnauthorized) {
          const { chips: _, ...words } = sent;
          whenBack.wait(failure, () => stillStands(words, latest.current) && write.run(sent));
          onSignInNeeded();
          return;
        }
        const wait = rateLimitWait(failure);
        if (wait !== null) rateLimit.setRateLimited(wait);
        const refused = contentGateRefusalOf(failure);
        if (refused) setRefusal(refused);
        else setFailure(failure);
      },
      onDoneUnseen: () => toast.show(t(locale, 'community.composer.posted'), { tone: 'success' }),
      failureText: (failure) => sendFailureText(failure, locale),
      isOpen,
    },
  );
  const clearComplaints = () => {
    setFailure(null);
    setRefusal(null);
  };
  const send = () => {
    if (!isSendable) return;
    clearComplaints();
    whenBack.forget();
    write.run(typed);
  };

  const isAboutHeadline = refusal?.field === 'headline';
  return {
    ...typed,
    text: body,
    headlineLength: headline.length,
    change(next: Partial<TypedPost>) {
      setTyped((now) => ({ ...now, ...next }));
      const isMended = isAboutHeadline ? next.headline !== undefined : next.body !== undefined;
      if (isMended) setRefusal(null);
    },
    /** Moves the caret behind a title that was handed over. */
    caretAtEndKey: spentKey,
    max,
    limitLine,
    headlineRefusal: isAboutHeadline ? refusal : null,
    bodyRefusal: isAboutHeadline ? null : refusal,
    error: error === null ? null : sendFailureText(error, locale),
    clearError: () => setFailure(null),
    isSending: write.busy,
    isHeld: !isSendable || write.busy,
    send,
    discard() {
      clearComplaints();
      whenBack.forget();
      setTyped(EMPTY_POST);
      draft.clear();
    },
  };
}
