import { PHONE_APPS, VIDEO_APP } from './phone/apps';
import { isOnPhone, phone } from './phone/phone';
import { startOnPhone } from './phone/startedApp';

export async function openInAppBrowser(url: string): Promise<void> {
  void startOnPhone({ link: url, extras: {} });
}

export async function openLink(url: string): Promise<void> {
  if (!hasAppFor(url)) throw new Error(`Could not open URL '${url}': no app takes it`);
  void startOnPhone({ link: url, extras: {} });
}

export async function canOpenLink(url: string): Promise<boolean> {
  return hasAppFor(url);
}

function hasAppFor(url: string): boolean {
  if (url.startsWith('market:')) return phone.get().hasStore;
  if (url.startsWith('magnet:')) return PHONE_APPS.some(({ packageName }) => isOnPhone(packageName));
  return !url.startsWith('vnd.youtube:') || isOnPhone(VIDEO_APP.packageName);
}
