const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

export const FORCE_CHECK_MS = 5 * MINUTE;
export const WARN_RESHOW_MS = 30 * MINUTE;

export const STORE_CHECK_MS = 30 * MINUTE;
export const STORE_ANSWER_DEADLINE_MS = 10 * SECOND;
/** A store update flow that began longer ago than this has been left. */
export const FLOW_ABANDONED_MS = 2 * HOUR;
/** How long "later" keeps one version quiet. */
export const STORE_LATER_MS = 24 * HOUR;
export const STORE_IMMEDIATE_AFTER_STALE_DAYS = 7;

export const OTA_CHECK_MS = 30 * MINUTE;
/** A background reload waits until the last press is this old. */
export const OTA_RELOAD_PRESS_QUIET_MS = 5 * SECOND;
/** For a reload marker whose process can't be told. */
export const OTA_RELOAD_MARKER_FRESH_MS = MINUTE;
