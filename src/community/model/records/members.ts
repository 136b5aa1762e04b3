import type {
  CommunityAddedTitle,
  CommunityReferenceSpan,
  CommunityReply,
  CommunityTextTranslation,
  CommunityTranslation,
  Maybe,
} from './posts';

/** What the member may not do in the community, and until when. */
export type CommunityRestrictions = {
  postingRestricted?: boolean;
  postingRestrictedPermanently?: boolean;
  postingRestrictedUntil?: Maybe<string>;
  /** Single discussions that are closed to them; without an end, for good. */
  scopeBans?: Maybe<{ publicId: string; until?: Maybe<string> }[]>;
};

export type CommunityIdentity = { bio?: Maybe<string>; restrictions?: Maybe<CommunityRestrictions> };

/** What a request asks for. */
export type CommunityRequestTarget = {
  /** One of `COMMUNITY_REQUEST_TARGET_KINDS`. */
  kind?: Maybe<string>;
  title?: Maybe<string>;
  freeText?: Maybe<string>;
  imdbId?: Maybe<string>;
  tmdbId?: Maybe<string>;
};

/** A request that the member wrote or backed. */
export type CommunityOwnRequest = {
  postId: string;
  headline?: Maybe<string>;
  body?: Maybe<string>;
  references?: Maybe<CommunityReferenceSpan[]>;
  translation?: Maybe<CommunityTranslation>;
  nsfw?: boolean;
  spoiler?: boolean;
  removed?: boolean;
  removedReasonClass?: Maybe<string>;
  state?: Maybe<string>;
  /** AUTHORED or JOINED. */
  viewerRelation?: Maybe<string>;
  /** With the viewer among them, where they joined. */
  joinCount?: number;
  target?: Maybe<CommunityRequestTarget>;
  resolutionNote?: Maybe<string>;
  resolutionNoteTranslation?: Maybe<CommunityTextTranslation>;
  addedTitles?: Maybe<CommunityAddedTitle[]>;
  availableTitles?: Maybe<CommunityAddedTitle[]>;
  staffResponded?: boolean;
};

/** Pages are numbered from 0. */
export type CommunityOwnRequestsPage = {
  items: CommunityOwnRequest[];
  totalPages: number;
  totalElements: number;
};

/** One of the member's posts that others replied to. */
export type CommunityRepliedPost = {
  postId: string;
  postHeadline?: Maybe<string>;
  postBody?: Maybe<string>;
  postNsfw?: boolean;
  postSpoiler?: boolean;
  repliesFromOthers?: number;
  lastReply?: Maybe<CommunityReply>;
};

export type CommunityRepliesToMePage = {
  items: CommunityRepliedPost[];
  nextCursor?: Maybe<string>;
  totalRepliesFromOthers?: number;
};

export type CommunityRequestReceipt = {
  postId?: string;
  /** An open request for the same title, which the member may back instead. */
  joinableDuplicatePostId?: Maybe<string>;
};

export type CommunityReportReceipt = {
  /** The report joined another one on the same content. */
  collapsed?: boolean;
  /** Empty while it is pending. */
  ticketReference?: string;
  /** The one that the report was filed under. */
  reason?: string;
};
