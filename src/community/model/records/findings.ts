import type { CatalogRef } from '../../../core/catalogRefs';
import type { ImageRecord } from '../../../design/images/imageRecord';
import type { CommunityAuthor, CommunityTextTranslation, Maybe } from './posts';

/** A title or an episode that can be mentioned. */
export type CommunityMentionTitle = {
  publicId: CatalogRef;
  type?: Maybe<string>;
  title: string;
  year?: Maybe<number>;
  seriesTitle?: Maybe<string>;
  seasonNumber?: Maybe<number>;
  episodeNumber?: Maybe<number>;
  poster?: Maybe<ImageRecord>;
  posterUrl?: Maybe<string>;
  stillUrl?: Maybe<string>;
  /** Nobody has to ask for it: the app has it. */
  alreadyAvailable?: boolean;
};

export type CommunityMentionMember = {
  handle: string;
  displayName?: Maybe<string>;
  staff?: boolean;
  avatarUrl?: Maybe<string>;
  avatarVersion?: Maybe<number>;
};

export type CommunityMentionCollection = {
  id: string;
  title: string;
  memberCount?: number;
  cover?: Maybe<ImageRecord>;
  coverUrl?: Maybe<string>;
};

/** What can be mentioned for the few letters that somebody typed. */
export type CommunityMentionPicker = {
  titles: CommunityMentionTitle[];
  members: CommunityMentionMember[];
  collections: CommunityMentionCollection[];
  /** What the answer is for. */
  query: string;
  /** Titles may be missing. */
  degraded: boolean;
};

export type CommunitySearchHit = {
  id: string;
  /** One of `COMMUNITY_SEARCH_HIT_TYPES`. */
  type: string;
  flair?: Maybe<string>;
  title?: Maybe<string>;
  titleTranslation?: Maybe<CommunityTextTranslation>;
  snippet?: Maybe<string>;
  author?: Maybe<CommunityAuthor>;
  createdAt?: Maybe<string>;
  nsfw?: boolean;
  spoiler?: boolean;
};

export type CommunitySearchPage = {
  hits: CommunitySearchHit[];
  total: number;
  /** Hits may be missing, so that none doesn't mean that there are none. */
  degraded: boolean;
  /** Other words to search for, where these found nothing. */
  suggestions: string[];
};

export type CommunityActivityItem = {
  id: string;
  /** One of `COMMUNITY_ACTIVITY_VERBS`. */
  verb: string;
  actor?: Maybe<CommunityAuthor>;
  occurredAt?: string;
  /** One of `COMMUNITY_ACTIVITY_OBJECT_KINDS`. */
  objectKind?: string;
  /** Blank: the object is gone. */
  objectName?: Maybe<string>;
  /** Blank: it can't be opened. */
  objectPath?: Maybe<string>;
};

export type CommunityActivityPage = { items: CommunityActivityItem[]; nextCursor?: Maybe<string> };

export type CommunityRules = { sections: { ordinal: number; title: string; body: string }[] };
