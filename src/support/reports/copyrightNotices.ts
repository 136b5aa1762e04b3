import type { AppId } from '../../core/app/appId';
import { registeredLumoraIdentity } from '../../core/app/appIdentity';
import { settings } from '../../core/app/settings';

/** Where copyright notices go by e-mail. */
export function copyrightNoticeAddress(app: AppId): string {
  return app === 'lumora' ? settings.rightsAddresses.lumora : settings.rightsAddresses.maker;
}

/** The same by post: to the firm that operates this build. */
export function copyrightNoticePostal(app: AppId): string {
  const identity = app === 'lumora' ? registeredLumoraIdentity() : null;
  return identity?.noticePostal ?? settings.noticePostal;
}
