/*
 * Turns what a member types for a new feed post into one checked request, and a failure into texts
 * for the form. The shared composer hook holds the draft, sends it and keeps the failure; the code
 * here adds the headline and the spoiler mark and works out on each render whether the draft may
 * go out. A title handed over from elsewhere has to be ready first, because it enters the composer
 * as the seed of the draft. A failure ends up in one of three places: at the headline, at the
 * body, or as a general error text.
 */
import type { Earlier } from '../../../core/api/sendOnce';
import { ownPageChanged } from '../../../core/session/ownPage';
import type { RateLimit } from '../../../forms/useRateLimit';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { sendFailureText } from '../../compose/sendFailure';
import { NO_TEXT, type TypedText } from '../../compose/typedText';
import { useComposer } from '../../compose/useComposer';
import { fetchOwnCommunityPosts } from '../../model/client/reads';
import { createCommunityPost, type CommunityPostInput } from '../../model/client/writes';
import { COMMUNITY_HEADLINE_MAX_LENGTH } from '../../model/records/limits';
import type { CommunityPost } from '../../model/records/posts';
import { communityPostsLimitLine } from '../../model/rules/allowances';
import { communityBodyMaxLength } from '../../model/rules/composing';
import { contentGateRefusalOf } from '../../model/rules/contentGate';
import { communityMentionInsertText } from '../../model/rules/mentionPicker';
import { resolveMentionReferenceSpans } from '../../model/rules/mentions';
import type { CommunityMentionHandoff } from '../../requests/requestHandoff';
import type { FeedViewer } from '../feedViewer';
import { usePostHandoff } from './postHandoff';

type TypedPost = TypedText & { headline: string; spoiler: boolean };

const EMPTY_POST: TypedPost = { ...NO_TEXT, headline: '', spoiler: false };

export type PostComposer = ReturnType<typeof usePostComposer>;

/**
 * Finds out whether this very post has already arrived: it reads the author's own posts and takes
 * the first with the same flair, body and headline that also passes the caller's `isNew`. Spoiler
 * and references are not compared.
 */
const earlierPost = ({ flair, headline, body }: CommunityPostInput): Earlier<CommunityPost> => ({
  async find(isNew) {
    const { items } = await fetchOwnCommunityPosts();
    // `send` turns an empty headline into null, so an empty or absent one on a listed post is
    // brought to null, too, before the two are compared.
    const isSame = (post: CommunityPost) =>
      post.flair === flair && post.body === body && (post.headline || null) === headline;
    return items.find((post) => isSame(post) && isNew(post));
  },
  tell: () => ownPageChanged.tell('posts'),
});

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
  onPosted: (post: CommunityPost, isWritingAnother: boolean) => void;
  /** The session has ended; the post goes out when its author is back. */
  onSignInNeeded: () => void;
}) {
  const { fresh, spentKey } = usePostHandoff(handoff);
  if (fresh) onHandoff();
  const composer = useComposer({
    locale,
    surface: 'post:new',
    empty: EMPTY_POST,
    seed: fresh && mentionOf(fresh),
    isOpen,
    rateLimit,
    deliver: createCommunityPost,
    earlier: earlierPost,
    sentText: t(locale, 'community.composer.posted'),
    warning: { namespace: 'CommunityFeedScreen', message: 'post failed' },
    onSent: onPosted,
    onSignInNeeded,
  });
  const { typed, failure, isSending } = composer;

  const body = typed.body.trim();
  const headline = typed.headline.trim();
  const max = communityBodyMaxLength(viewer.belowFloor);
  const limitLine = communityPostsLimitLine(viewer.postsLeftToday);
  // The body's length is measured as typed, the headline's after trimming. With a `max` of 100, 99
  // letters and two spaces behind them are held back.
  const isSendable =
    body !== '' &&
    typed.body.length <= max &&
    headline.length <= COMMUNITY_HEADLINE_MAX_LENGTH &&
    !rateLimit.isRateLimited &&
    !limitLine?.blocksSend;

  // Only a refusal about 'headline' is shown there; a refusal with another field, or with none,
  // stands at the body.
  const refusal = contentGateRefusalOf(failure);
  const isAboutHeadline = refusal?.field === 'headline';
  return {
    ...typed,
    text: body,
    headlineLength: headline.length,
    change(next: Partial<TypedPost>) {
      composer.change(next);
      // Only a change to the refused field takes the refusal away. The test is for undefined, so
      // emptying that field counts as a change as well.
      const isMended = isAboutHeadline ? next.headline !== undefined : next.body !== undefined;
      if (refusal && isMended) composer.clearFailure();
    },
    /** Moves the caret behind a title that was handed over. */
    caretAtEndKey: spentKey,
    max,
    limitLine,
    headlineRefusal: isAboutHeadline ? refusal : null,
    bodyRefusal: isAboutHeadline ? null : refusal,
    error: failure === null || refusal ? null : sendFailureText(failure, locale),
    /** What has to be mended stays said. */
    clearError() {
      if (!refusal) composer.clearFailure();
    },
    isSending,
    isHeld: !isSendable || isSending,
    send() {
      if (!isSendable) return;
      // The references are resolved against the trimmed body, since their places have to fit the
      // text that is sent.
      composer.send({
        flair: 'DISCUSSION',
        headline: headline || null,
        body,
        spoiler: typed.spoiler,
        references: resolveMentionReferenceSpans(body, typed.chips),
      });
    },
    discard: composer.discard,
  };
}

function mentionOf({ scope, targetId, title, year }: CommunityMentionHandoff): TypedText {
  // The space lets the member type on behind the title. It is not part of the chip's `rawText`, so
  // the mention is still whole when `send` trims the body.
  const rawText = communityMentionInsertText({ scope, title, year });
  return { body: `${rawText} `, chips: [{ scope, targetId, rawText }] };
}
