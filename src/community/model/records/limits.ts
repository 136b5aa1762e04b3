export const COMMUNITY_HEADLINE_MAX_LENGTH = 120;
export const COMMUNITY_BODY_MAX_LENGTH = 1000;
/** For new accounts. */
export const COMMUNITY_BODY_MAX_LENGTH_BELOW_FLOOR = 300;
export const COMMUNITY_BIO_MAX_LENGTH = 160;
export const COMMUNITY_REPORT_NOTE_MAX_LENGTH = 2000;
/** Letters and digits that a report without a reason of its own needs. */
export const COMMUNITY_REPORT_NOTE_MIN_SIGNIFICANT = 3;
export const COMMUNITY_STAFF_NOTE_MAX_LENGTH = 2000;
export const COMMUNITY_STAFF_RESOLUTION_NOTE_MAX_LENGTH = 2000;

export const COMMUNITY_MENTION_MIN_QUERY_CHARS = 2;
/** The largest offset that the search answers. */
export const COMMUNITY_SEARCH_MAX_OFFSET = 1000;
/** From this allowance down a composer warns. */
export const COMMUNITY_POSTS_LEFT_WARN_AT = 2;

export const COMMUNITY_DRAFT_TTL_MS = 7 * 24 * 60 * 60 * 1000;
export const COMMUNITY_DRAFT_DEBOUNCE_MS = 400;

export const COMMUNITY_COMPACT_COUNT_FROM = 10_000;
export const COMMUNITY_ANNOUNCEMENT_BODY_CLAMP_LINES = 4;

// The backend watches over these; the app only names them.
export const COMMUNITY_REQUEST_FREE_TEXT_MAX_LENGTH = 300;
export const COMMUNITY_REQUEST_EXTERNAL_ID_MAX_LENGTH = 24;
export const COMMUNITY_REFERENCE_RAW_TEXT_MAX_LENGTH = 200;
export const COMMUNITY_REFERENCES_MAX_ITEMS = 50;
export const COMMUNITY_MENTIONS_MAX_PER_POST = 5;
export const COMMUNITY_WRITE_HEAVY_PER_HOUR = 40;
export const COMMUNITY_WRITE_HEAVY_PER_DAY = 200;
export const COMMUNITY_WRITE_LIGHT_PER_HOUR = 120;
export const COMMUNITY_WRITE_LIGHT_PER_DAY = 600;
export const COMMUNITY_READ_PER_HOUR = 900;
