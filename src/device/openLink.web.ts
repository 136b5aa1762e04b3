import { phone } from './phone/phone';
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
  const { hasStore, installedApps } = phone.get();
  if (url.startsWith('market:')) return hasStore;
  if (url.startsWith('magnet:')) return installedApps.length > 0;
  // Without a video app its links open in the browser, which can really show them.
  return !url.startsWith('vnd.youtube:');
}
