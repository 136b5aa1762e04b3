/** The words that the backend and the app exchange, each list in the order in which it is offered. */

export const COMMUNITY_POST_FLAIRS = ['DISCUSSION', 'REQUEST', 'ANNOUNCEMENT'] as const;
/** Announcements are written by staff alone. */
export const COMMUNITY_COMPOSABLE_FLAIRS = ['DISCUSSION', 'REQUEST'] as const;
/**
 * Derived from the array, so a flair added to the list widens this union as well. Without `as
 * const` the element type would be plain `string`, and a misspelt flair would compile.
 */
export type CommunityComposableFlair = (typeof COMMUNITY_COMPOSABLE_FLAIRS)[number];

/** Why somebody may not write here. */
export const COMMUNITY_COMPOSER_REASONS = [
  'NOT_SIGNED_IN',
  'UNVERIFIED',
  'RATE_LIMITED',
  'TOO_NEW',
  'BANNED',
  'BANNED_FROM_SCOPE',
  'THREAD_LOCKED',
  'HANDLE_REQUIRED',
] as const;

export const COMMUNITY_REFERENCE_KINDS = ['TITLE', 'EPISODE', 'COLLECTION', 'PERSON', 'MEMBER'] as const;

/**
 * REMOVAL_REASON_CLASSES further down shares only some of these words, so a report reason cannot
 * simply be reused as the reason shown for a removal.
 */
export const COMMUNITY_REPORT_REASONS = [
  'SPAM',
  'HARASSMENT_OR_HATE',
  'UNMARKED_SPOILER',
  'SEXUAL_CONTENT',
  'CHILD_SAFETY',
  'VIOLENCE_OR_THREATS',
  'COPYRIGHT',
  'IMPERSONATION',
  'OTHER',
] as const;
export type CommunityReportReason = (typeof COMMUNITY_REPORT_REASONS)[number];
/** What the backend may file a report under. */
export const COMMUNITY_REPORT_RESPONSE_REASONS = COMMUNITY_REPORT_REASONS;

/**
 * OFF_TOPIC exists here but is no report reason, while SEXUAL_CONTENT, for one, is a report reason
 * but missing here. A removal that carries such a word gets the line without a reason,
 * 'community.removed.body'.
 */
export const COMMUNITY_REMOVAL_REASON_CLASSES = [
  'SPAM',
  'HARASSMENT_OR_HATE',
  'UNMARKED_SPOILER',
  'OFF_TOPIC',
  'OTHER',
] as const;

export const COMMUNITY_ACTIVITY_VARIANTS = ['everyone', 'own'] as const;
export type CommunityActivityVariant = (typeof COMMUNITY_ACTIVITY_VARIANTS)[number];
export const COMMUNITY_ACTIVITY_VERBS = [
  'COLLECTION_CREATED',
  'COLLECTION_ITEM_ADDED',
  'LISTED',
  'CLONED',
  'COMMENTED',
] as const;
export const COMMUNITY_ACTIVITY_OBJECT_KINDS = ['CONTENT_ITEM', 'COLLECTION', 'COMMUNITY_LIST'] as const;

export const COMMUNITY_SEARCH_HIT_TYPES = ['POST', 'COLLECTION'] as const;
/**
 * Not the same pair as the hit types: a search can be narrowed to REQUEST, which is no hit type,
 * while COLLECTION is a hit type that has no filter.
 */
export const COMMUNITY_SEARCH_FILTER_TYPES = ['POST', 'REQUEST'] as const;
export type CommunitySearchFilterType = (typeof COMMUNITY_SEARCH_FILTER_TYPES)[number];

export const COMMUNITY_REQUEST_SCOPES = ['GLOBAL', 'PERSON'] as const;
/**
 * OPEN is the one state that the staff list below filters out, by its exact spelling, so eight of
 * the nine remain there. A state added here becomes a staff answer at once, unless that filter is
 * changed too.
 */
export const COMMUNITY_REQUEST_STATES = [
  'OPEN',
  'ADDED',
  'ALREADY_AVAILABLE',
  'NOT_AVAILABLE_YET',
  'COULD_NOT_FIND',
  'RIGHTS_UNAVAILABLE',
  'DUPLICATE',
  'NOT_A_CATALOG_FIT',
  'INVALID',
] as const;
export type CommunityRequestState = (typeof COMMUNITY_REQUEST_STATES)[number];
/** What staff may answer. */
export const COMMUNITY_STAFF_RESOLUTION_STATES = COMMUNITY_REQUEST_STATES.filter((state) => state !== 'OPEN');

export const COMMUNITY_CONTENT_STATES = ['VISIBLE', 'REMOVED', 'HIDDEN_PENDING_REVIEW'] as const;
export const COMMUNITY_SANCTION_TRIGGERS = ['RATE_LIMIT', 'CONTENT_GATE', 'MODERATION', 'STAFF'] as const;

export const COMMUNITY_FILTERS = ['ALL', 'POSTS', 'REQUESTS', 'OFFICIAL'] as const;
export type CommunityFilter = (typeof COMMUNITY_FILTERS)[number];
/**
 * Equals the feed choices below without WANTED. The two lists are written out separately, so a
 * sort added to one does not turn up in the other.
 */
export const COMMUNITY_SORTS = ['RECENT', 'MOST_LIKED'] as const;
/** The last one goes with requests only. */
export const COMMUNITY_FEED_SORT_CHOICES = ['RECENT', 'MOST_LIKED', 'WANTED'] as const;
export type CommunityFeedSort = (typeof COMMUNITY_FEED_SORT_CHOICES)[number];
/**
 * These are filters and not states: ANY and CLOSED do not occur among the request states, so a
 * filter value must not be compared with a post's state directly.
 */
export const COMMUNITY_REQUEST_STATUS_FILTERS = [
  'ANY',
  'OPEN',
  'ADDED',
  'ALREADY_AVAILABLE',
  'CLOSED',
] as const;
export type CommunityRequestStatusFilter = (typeof COMMUNITY_REQUEST_STATUS_FILTERS)[number];
/**
 * With `as const` the type below is 7 | 30 | 90 and not `number`, so any other number of days
 * fails to compile.
 */
export const COMMUNITY_WAITING_DAYS = [7, 30, 90] as const;
export type CommunityWaitingDays = (typeof COMMUNITY_WAITING_DAYS)[number];

/** Where lists of posts stand. */
export const COMMUNITY_SURFACES = ['global', 'title', 'episode', 'ownPosts'] as const;
export type CommunitySurface = (typeof COMMUNITY_SURFACES)[number];

/** The roles that make a member staff. */
export const COMMUNITY_STAFF_ROLES = ['CONTENT_MODERATOR', 'SUPPORT_AGENT', 'PLATFORM_ADMIN'] as const;
export const COMMUNITY_PIN_HOURS = [1, 6, 12, 24] as const;
export const COMMUNITY_QUICK_REPLY_CONTEXTS = ['ANY', 'REQUEST', 'REPORT'] as const;
export type CommunityQuickReplyContext = (typeof COMMUNITY_QUICK_REPLY_CONTEXTS)[number];
