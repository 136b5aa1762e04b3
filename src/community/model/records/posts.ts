import type { CatalogRef } from '../../../core/catalogRefs';
import type { ImageRecord } from '../../../design/images/imageRecord';

/** The backend leaves an empty field out or sends null; readers treat both alike. A missing flag means no. */
export type Maybe<T> = T | null | undefined;

export type CommunityAuthor = {
  handle?: Maybe<string>;
  displayName?: Maybe<string>;
  avatarUrl?: Maybe<string>;
  avatarVersion?: Maybe<number>;
  staff?: boolean;
  /** The account is gone; what it wrote stays. */
  removed?: boolean;
};

/** A link inside a text. Offsets count UTF-16 units, the end excluded. */
export type CommunityReferenceSpan = {
  /** One of `COMMUNITY_REFERENCE_KINDS`. */
  kind: string;
  /** A catalogue reference, or a collection's id. */
  targetId?: Maybe<string>;
  /** Of a member, with or without its at sign. */
  targetHandle?: Maybe<string>;
  /** What stands in the text for it. */
  rawText: string;
  /** Missing means 0. */
  startOffset?: Maybe<number>;
  endOffset?: Maybe<number>;
};

export type CommunityTranslation = {
  sourceLanguage: string;
  headline?: Maybe<string>;
  body?: Maybe<string>;
  /** Of the translated body. */
  references?: Maybe<CommunityReferenceSpan[]>;
};

export type CommunityTextTranslation = { text?: Maybe<string>; sourceLanguage: string };

/** A title that staff attached to a request. */
export type CommunityAddedTitle = {
  publicId: CatalogRef;
  type?: Maybe<string>;
  title: string;
  /** Seasons and episodes. */
  seriesTitle?: Maybe<string>;
  /** 0 is the specials season. */
  seasonNumber?: Maybe<number>;
  episodeNumber?: Maybe<number>;
  year?: Maybe<number>;
  poster?: Maybe<ImageRecord>;
  posterUrl?: Maybe<string>;
  /** Only a visible title can be opened. */
  visible?: boolean;
  /** The staff's reply that brought it. */
  replyId?: Maybe<string>;
};

/** What happened to a request, told by a reply of staff or of the system. */
export type CommunityRequestEvent = {
  /** STATE_CHANGED, MERGED_INTO, MERGED_HERE, REOPENED or FLAIR_CHANGED. */
  kind: string;
  /** The new state. */
  outcome?: Maybe<string>;
  /** The new flair. */
  flair?: Maybe<string>;
  automated?: boolean;
  /** The backers who came with a merged request. */
  meTooCount?: Maybe<number>;
  /** The other request of a merge. */
  linkedPost?: Maybe<{ id: string; title?: Maybe<string> }>;
};

export type CommunityReply = {
  id: string;
  author?: Maybe<CommunityAuthor>;
  /** May be blank where the reply only carries an event or titles. */
  body?: Maybe<string>;
  references?: Maybe<CommunityReferenceSpan[]>;
  createdAt?: string;
  editableUntil?: Maybe<string>;
  edited?: boolean;
  removed?: boolean;
  removedByAuthor?: boolean;
  removedReasonClass?: Maybe<string>;
  viewerIsAuthor?: boolean;
  viewerReacted?: boolean;
  reactionCount?: number;
  /** UNDER_REVIEW: only its author sees it. */
  viewerContentState?: Maybe<string>;
  status?: Maybe<CommunityRequestEvent>;
  translation?: Maybe<CommunityTranslation>;
};

/** Where a request's title stands in the catalogue. */
export type CommunityStaffCatalogState = {
  exists?: boolean;
  /** It can be played. */
  servable?: boolean;
  published?: boolean;
  hasMaster?: boolean;
};

/** What only staff see of a request. */
export type CommunityStaffRequest = {
  catalogState?: Maybe<CommunityStaffCatalogState>;
  declinedBeforeCount?: Maybe<number>;
  /** An older request for the same title. */
  sameTitleAsPostId?: Maybe<string>;
};

export type CommunityPost = {
  id: string;
  /** One of `COMMUNITY_POST_FLAIRS`. */
  flair: string;
  author?: Maybe<CommunityAuthor>;
  headline?: Maybe<string>;
  body?: Maybe<string>;
  references?: Maybe<CommunityReferenceSpan[]>;
  translation?: Maybe<CommunityTranslation>;
  createdAt?: string;
  editableUntil?: Maybe<string>;
  edited?: boolean;
  pinned?: boolean;
  official?: boolean;
  /** No more reactions and replies. */
  locked?: boolean;
  /** Adult content. */
  nsfw?: boolean;
  spoiler?: boolean;
  /** Its author can't take the mark away. */
  spoilerSetByStaff?: boolean;
  removed?: boolean;
  removedByAuthor?: boolean;
  removedReasonClass?: Maybe<string>;
  viewerIsAuthor?: boolean;
  viewerReacted?: boolean;
  /** The viewer wants the requested title too. */
  viewerJoined?: boolean;
  /** UNDER_REVIEW: only its author sees it. */
  viewerContentState?: Maybe<string>;
  reactionCount?: number;
  joinCount?: number;
  replyCount?: number;
  /** One of `COMMUNITY_REQUEST_STATES`. */
  requestState?: Maybe<string>;
  /** Came into the catalogue because of this request. */
  addedTitles?: Maybe<CommunityAddedTitle[]>;
  /** Were there before. */
  availableTitles?: Maybe<CommunityAddedTitle[]>;
  topReply?: Maybe<CommunityReply>;
  staffRequest?: Maybe<CommunityStaffRequest>;
};

/** Whether and how much the viewer may write here. Null allowances have no limit worth a word. */
export type CommunityComposerState = {
  canPost?: boolean;
  /** One of `COMMUNITY_COMPOSER_REASONS`. */
  reason?: Maybe<string>;
  /** A new account, with shorter texts. */
  belowFloor?: boolean;
  postsLeftToday?: Maybe<number>;
  requestsLeftToday?: Maybe<number>;
  repliesLeftToday?: Maybe<number>;
};

/** The filters that the backend says it applied, in whatever form it sent them. */
export type CommunityFeedFilterEcho = {
  filter?: unknown;
  sort?: unknown;
  requestStatus?: unknown;
  olderThanDays?: unknown;
  linkedTitleOnly?: unknown;
};

/** A page of posts: of the feed, of a title's discussion or of the member's own. */
export type CommunityFeedPage = {
  items: CommunityPost[];
  nextCursor?: Maybe<string>;
  composer?: Maybe<CommunityComposerState>;
  filters?: Maybe<CommunityFeedFilterEcho>;
  /** How many of the viewer's own posts stand on a later page. */
  deferredOwnPosts?: unknown;
  emptyState?: Maybe<{ messageKey?: Maybe<string> }>;
  /** Of a discussion. */
  totalCount?: unknown;
  /** The title is here because somebody asked for it in this post. */
  deliveredRequest?: Maybe<{ postId?: Maybe<string> }>;
  /** A series' episodes that are here because somebody asked. */
  deliveredEpisodeIds?: Maybe<string[]>;
};

export type CommunityThreadPage = {
  post?: CommunityPost;
  replies: CommunityReply[];
  nextRepliesCursor?: Maybe<string>;
  returnedReplyCount?: number;
  /** The backend lists no more replies, although there are some. */
  repliesTruncated?: boolean;
  composer?: Maybe<CommunityComposerState>;
};

/** What stands after a press on a heart or on "me too". */
export type CommunityReactionResult = { reacted?: boolean; joined?: boolean; changed?: boolean };
