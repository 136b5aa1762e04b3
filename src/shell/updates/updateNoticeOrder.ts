/** The update notices beside which the general "update available" says nothing new. */
export const UPDATE_NOTICE_IDS: readonly string[] = [
  'force-update-warn',
  'store-update',
  'update-ready',
  'ota-downloading',
  'ota-ready',
  'store-downloading',
  'store-download-failed',
  'ota-failed',
];

/** Which update notice stands first. */
export const UPDATE_NOTICE_ORDER: readonly string[] = [
  'force-update-warn',
  'update-ready',
  'ota-ready',
  'store-update',
  'update-available',
  'ota-failed',
  'store-download-failed',
  'store-downloading',
  'ota-downloading',
];
