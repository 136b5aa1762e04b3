/** Apps that are worth installing on the simulated phone: those that take a download. */
export const PHONE_APPS = [
  { packageName: 'com.dv.adm', name: 'ADM' },
  { packageName: 'com.dv.adm.pay', name: 'ADM Pro' },
  { packageName: 'idm.internet.download.manager.plus', name: '1DM+' },
  { packageName: 'idm.internet.download.manager', name: '1DM' },
  { packageName: 'idm.internet.download.manager.adm.lite', name: '1DM Lite' },
] as const;

/** Takes the links to trailers. */
export const VIDEO_APP = { packageName: 'com.google.android.youtube', name: 'YouTube' } as const;

/** The maker's older app, which can hand its member's session over. */
export const OLDER_APP = { packageName: 'com.tavorina.lumora', name: 'Older Lumora' } as const;
