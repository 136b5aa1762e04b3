import { fields, flag, list, number, text } from '../../../core/narrow';
import { entriesFrom } from '../../../core/state/paging';
import { imageFrom } from '../../../design/images/imageRecord';
import type {
  CommunityActivityItem,
  CommunityActivityPage,
  CommunityMentionCollection,
  CommunityMentionMember,
  CommunityMentionPicker,
  CommunityMentionTitle,
  CommunityRules,
  CommunitySearchHit,
  CommunitySearchPage,
} from '../records/findings';
import type {
  CommunityIdentity,
  CommunityOwnRequest,
  CommunityOwnRequestsPage,
  CommunityRepliedPost,
  CommunityRepliesToMePage,
  CommunityReportReceipt,
  CommunityRequestReceipt,
} from '../records/members';
import { addedTitle, author, reply, span, textTranslation, translation } from './postAnswers';
import { all, many, record, string } from './shape';

const ownRequest = record<CommunityOwnRequest>(
  {
    ...all(['postId', 'headline', 'body', 'removedReasonClass'], string),
    ...all(['state', 'viewerRelation', 'resolutionNote'], string),
    ...all(['nsfw', 'spoiler', 'removed', 'staffResponded'], flag),
    ...all(['addedTitles', 'availableTitles'], many(addedTitle)),
    joinCount: number,
    references: many(span),
    translation,
    target: record(all(['kind', 'title', 'freeText', 'imdbId', 'tmdbId'], string)),
    resolutionNoteTranslation: textTranslation,
  },
  'postId',
);
const repliedPost = record<CommunityRepliedPost>(
  {
    ...all(['postId', 'postHeadline', 'postBody'], string),
    ...all(['postNsfw', 'postSpoiler'], flag),
    repliesFromOthers: number,
    lastReply: reply,
  },
  'postId',
);
const identity = record<CommunityIdentity>({
  bio: string,
  restrictions: record({
    ...all(['postingRestricted', 'postingRestrictedPermanently'], flag),
    postingRestrictedUntil: string,
    scopeBans: many(record<{ publicId: string }>(all(['publicId', 'until'], string), 'publicId')),
  }),
});

const searchHit = record<CommunitySearchHit>(
  {
    ...all(['id', 'type', 'flair', 'title', 'snippet', 'createdAt'], string),
    ...all(['nsfw', 'spoiler'], flag),
    titleTranslation: textTranslation,
    author,
  },
  'id',
);
const activityItem = record<CommunityActivityItem>(
  { ...all(['id', 'verb', 'occurredAt', 'objectKind', 'objectName', 'objectPath'], string), actor: author },
  'id',
);
const mentionedTitle = record<CommunityMentionTitle>(
  {
    ...all(['publicId', 'type', 'title', 'seriesTitle', 'posterUrl', 'stillUrl'], string),
    ...all(['year', 'seasonNumber', 'episodeNumber'], number),
    poster: imageFrom,
    alreadyAvailable: flag,
  },
  'publicId',
);
const mentionedMember = record<CommunityMentionMember>(
  { ...all(['handle', 'displayName', 'avatarUrl'], string), staff: flag, avatarVersion: number },
  'handle',
);
const mentionedCollection = record<CommunityMentionCollection>(
  { ...all(['id', 'title', 'coverUrl'], string), memberCount: number, cover: imageFrom },
  'id',
);
const requestReceipt = record<CommunityRequestReceipt>(all(['postId', 'joinableDuplicatePostId'], string));
const reportReceipt = record<CommunityReportReceipt>({
  collapsed: flag,
  ...all(['ticketReference', 'reason'], string),
});
const rule = record<CommunityRules['sections'][number]>({
  ordinal: number,
  ...all(['title', 'body'], string),
});

export function ownRequestsFrom(answer: unknown): CommunityOwnRequestsPage {
  const page = fields(answer);
  const items = list(page?.items, ownRequest);
  return {
    items,
    totalPages: number(page?.totalPages) ?? 1,
    totalElements: number(page?.totalElements) ?? items.length,
  };
}

export function repliesToMeFrom(answer: unknown): CommunityRepliesToMePage {
  const page = fields(answer);
  return {
    items: list(page?.items, repliedPost),
    nextCursor: text(page?.nextCursor),
    totalRepliesFromOthers: number(page?.totalRepliesFromOthers),
  };
}

export function identityFrom(answer: unknown): CommunityIdentity {
  return identity(answer) ?? {};
}

export function requestReceiptFrom(answer: unknown): CommunityRequestReceipt {
  return requestReceipt(answer) ?? {};
}

export function reportReceiptFrom(answer: unknown): CommunityReportReceipt {
  return reportReceipt(answer) ?? {};
}

export function searchPageFrom(answer: unknown): CommunitySearchPage {
  const page = fields(answer);
  const hits = entriesFrom(answer, 'hits', searchHit);
  return {
    hits,
    total: number(page?.total) ?? hits.length,
    degraded: page?.degraded === true,
    suggestions: list(page?.suggestions, text),
  };
}

export function activityPageFrom(answer: unknown): CommunityActivityPage {
  return {
    items: entriesFrom(answer, 'items', activityItem),
    nextCursor: text(fields(answer)?.nextCursor),
  };
}

export function mentionPickerFrom(answer: unknown): CommunityMentionPicker {
  const picker = fields(answer);
  return {
    titles: list(picker?.titles, mentionedTitle),
    members: list(picker?.members, mentionedMember),
    collections: list(picker?.collections, mentionedCollection),
    query: text(picker?.query) ?? '',
    degraded: picker?.degraded === true,
  };
}

export function rulesFrom(answer: unknown): CommunityRules {
  const document = fields(answer);
  if (!document) throw new TypeError('the rules are unreadable');
  return { sections: list(document.sections, rule) };
}
