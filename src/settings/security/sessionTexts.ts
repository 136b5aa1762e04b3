import type { AccountSession } from '../../auth/account/accountRecords';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

export const DEFAULT_MAX_CONCURRENT_SESSIONS = 10;

export function sessionCap(value: unknown): number {
  return typeof value === 'number' && Number.isInteger(value) && value > 0
    ? value
    : DEFAULT_MAX_CONCURRENT_SESSIONS;
}

/** The app and the device that it runs on, where both are known. */
export function sessionAppOnDevice({
  isBot,
  browserName,
  deviceName,
}: Pick<AccountSession, 'isBot' | 'browserName' | 'deviceName'>): string | null {
  const [app, device] = [browserName?.trim(), deviceName?.trim()];
  return !isBot && app && device ? `${app} · ${device}` : null;
}

export function sessionTitle(locale: LocaleCode, session: AccountSession): string {
  const { isBot, browserName: browser, osName: os, deviceType } = session;
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.sessions.info.${name}`, values);
  if (isBot) return line('automatedClient');
  const appOnDevice = sessionAppOnDevice(session);
  if (appOnDevice) return appOnDevice;
  return browser && os ? line('browserOnOs', { browser, os }) : (deviceType ?? line('unknownDevice'));
}

export function sessionPlace(
  locale: LocaleCode,
  { locationLabel, city, country, approximate }: AccountSession,
): string {
  const location = locationLabel || [city, country].filter(Boolean).join(', ');
  if (!location) return t(locale, 'settings.sessions.info.unknownLocation');
  return approximate ? t(locale, 'settings.sessions.info.nearLocation', { location }) : location;
}
