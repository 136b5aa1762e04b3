import { otaReloadBoot } from '../core/app/reloadGuard';
import { restoreTaken } from '../core/app/restoreTaken';
import { logger } from '../core/logger';
import { reportScreen, takeRestoredScreen } from '../device/nativeCore';
import { resolveLocaleSync } from '../i18n/localeResolution';

/** The screen that a person had open comes back after the system or an update ended the app behind their back. */

type Params = Record<string, unknown>;

const DYNAMIC = /^(\[)?\[(?:\.\.\.)?([^\]]+)\](\])?$/;
const ROUTER_PARAMS = new Set(['screen', 'params', 'initial', 'state', 'path']);

let current: string | null = null;
let reporterMounted = false;
let restoredPath: string | null = null;

function texts(value: unknown): string[] {
  return (Array.isArray(value) ? value : [value]).filter(
    (entry): entry is string => typeof entry === 'string',
  );
}

/**
 * The screen's path without its language; null outside the tabs, or where a needed part is missing. The path of a
 * guest's conversation with support is the key to it, and no key stays on the device.
 */
export function restorableHref(segments: readonly string[], params: Params): string | null {
  if (!segments.includes('(tabs)') || segments.join('/').includes('/support/guest/')) return null;
  const used = new Set<string>();
  const path: string[] = [];
  for (const segment of segments) {
    const dynamic = DYNAMIC.exec(segment);
    if (!dynamic) {
      path.push(segment);
      continue;
    }
    const name = dynamic[2] ?? '';
    used.add(name);
    if (name === 'locale') continue;
    const values = texts(params[name]);
    if (values.length === 0 && !dynamic[1]) return null;
    path.push(...values.map(encodeURIComponent));
  }

  const nested = 'screen' in params;
  const query = Object.entries(params)
    .filter(([name]) => !used.has(name) && !name.startsWith('__') && !(nested && ROUTER_PARAMS.has(name)))
    .flatMap(([name, value]) =>
      texts(value).map((text) => `${encodeURIComponent(name)}=${encodeURIComponent(text)}`),
    );
  return `/${path.join('/')}${query.length > 0 ? `?${query.join('&')}` : ''}`;
}

export function currentRestorableRoute(): string | null {
  return current;
}

export function languageFreeRoute(path: string | null | undefined): string | null {
  if (!path?.startsWith('/')) return null;
  if (path.startsWith('/(tabs)/')) return path;
  return /^\/[^/()?#]+(\/\(tabs\)\/.*)$/s.exec(path)?.[1] ?? null;
}

/** While the reporter is mounted, nothing is restored any more. The answer ends its time. */
export function startReportingScreens(): () => void {
  reporterMounted = true;
  restoredPath = null;
  return () => {
    reporterMounted = false;
    restoredPath = null;
  };
}

export function noteScreen(href: string | null): void {
  current = href;
  if (href === null) return;
  try {
    reportScreen(href);
  } catch (error) {
    logger.warn('LastScreen', 'the screen was not kept for a restore', { error });
  }
}

/** The path of the screen to reopen at this launch; null when there is none. */
export function restoredInitialPath(initial: boolean): string | null {
  if (!initial || reporterMounted) return null;
  if (restoredPath !== null) return restoredPath;

  const marker = languageFreeRoute(otaReloadBoot()?.route);
  const route = languageFreeRoute(screenBeforeDeath()) ?? marker;
  if (route === null) {
    restoreTaken.set(false);
    return null;
  }
  restoredPath = `/${resolveLocaleSync(null)}${route}`;
  logger.trace(
    'LastScreen',
    route === marker
      ? 'an update applied in the background returns to its screen'
      : 'a background process death is being restored',
  );
  restoreTaken.set(true);
  return restoredPath;
}

function screenBeforeDeath(): string | null {
  try {
    return takeRestoredScreen();
  } catch (error) {
    logger.warn('LastScreen', 'the last screen could not be read', { error });
    return null;
  }
}
