import { fields, flag, number } from '../../../core/narrow';
import { imageFrom } from '../../../design/images/imageRecord';
import type {
  CommunityAddedTitle,
  CommunityAuthor,
  CommunityComposerState,
  CommunityFeedPage,
  CommunityPost,
  CommunityReactionResult,
  CommunityReferenceSpan,
  CommunityReply,
  CommunityRequestEvent,
  CommunityStaffRequest,
  CommunityTextTranslation,
  CommunityThreadPage,
  CommunityTranslation,
} from '../records/posts';
import { all, many, record, string } from './shape';

export const author = record<CommunityAuthor>({
  ...all(['handle', 'displayName', 'avatarUrl'], string),
  ...all(['staff', 'removed'], flag),
  avatarVersion: number,
});
export const span = record<CommunityReferenceSpan>(
  {
    ...all(['kind', 'targetId', 'targetHandle', 'rawText'], string),
    ...all(['startOffset', 'endOffset'], number),
  },
  'rawText',
);
export const translation = record<CommunityTranslation>(
  { ...all(['sourceLanguage', 'headline', 'body'], string), references: many(span) },
  'sourceLanguage',
);
export const textTranslation = record<CommunityTextTranslation>(
  all(['text', 'sourceLanguage'], string),
  'sourceLanguage',
);
export const addedTitle = record<CommunityAddedTitle>(
  {
    ...all(['publicId', 'type', 'title', 'seriesTitle', 'posterUrl', 'replyId'], string),
    ...all(['seasonNumber', 'episodeNumber', 'year'], number),
    poster: imageFrom,
    visible: flag,
  },
  'publicId',
);
const event = record<CommunityRequestEvent>({
  ...all(['kind', 'outcome', 'flair'], string),
  automated: flag,
  meTooCount: number,
  linkedPost: record<{ id: string }>(all(['id', 'title'], string), 'id'),
});

/** What posts and replies have in common. */
const written = {
  ...all(['id', 'body', 'createdAt', 'editableUntil', 'removedReasonClass', 'viewerContentState'], string),
  ...all(['edited', 'removed', 'removedByAuthor', 'viewerIsAuthor', 'viewerReacted'], flag),
  reactionCount: number,
  references: many(span),
  author,
  translation,
};
export const reply = record<CommunityReply>({ ...written, status: event }, 'id');
export const staffRequest = record<CommunityStaffRequest>({
  catalogState: fields,
  declinedBeforeCount: number,
  sameTitleAsPostId: string,
});
const post = record<CommunityPost>(
  {
    ...written,
    ...all(['flair', 'headline', 'requestState'], string),
    ...all(['pinned', 'official', 'locked', 'nsfw', 'spoiler', 'spoilerSetByStaff', 'viewerJoined'], flag),
    ...all(['joinCount', 'replyCount'], number),
    ...all(['addedTitles', 'availableTitles'], many(addedTitle)),
    topReply: reply,
    staffRequest,
  },
  'id',
);
const composer = record<CommunityComposerState>({
  ...all(['canPost', 'belowFloor'], flag),
  ...all(['postsLeftToday', 'requestsLeftToday', 'repliesLeftToday'], number),
  reason: string,
});
const feedPage = record<CommunityFeedPage>({
  items: many(post),
  composer,
  nextCursor: string,
  filters: fields,
  emptyState: record(all(['messageKey'], string)),
  deliveredRequest: record(all(['postId'], string)),
  deliveredEpisodeIds: many(string),
});
const threadPage = record<CommunityThreadPage>({
  post,
  replies: many(reply),
  nextRepliesCursor: string,
  returnedReplyCount: number,
  repliesTruncated: flag,
  composer,
});

const reaction = record<CommunityReactionResult>(all(['reacted', 'joined', 'changed'], flag));

/** What somebody just wrote. Without an id it can't be listed yet, but it was written. */
export function postFrom(answer: unknown): CommunityPost {
  return post(answer) ?? ({} as CommunityPost);
}

export function feedPageFrom(answer: unknown): CommunityFeedPage {
  const page = feedPage(answer);
  if (!page) throw new TypeError('the page of posts is unreadable');
  return { ...page, items: page.items ?? [] };
}

/** Whoever shows the thread has to look whether its post came along. */
export function threadFrom(answer: unknown): CommunityThreadPage {
  const thread = threadPage(answer);
  return { ...thread, replies: thread?.replies ?? [] };
}

/** A write that succeeded without a word has done what was asked. */
export function reactionFrom(answer: unknown): CommunityReactionResult {
  return reaction(answer) ?? {};
}
