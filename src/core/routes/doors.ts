/*
 * Decides which help, legal and contact doors an app offers and opens them. Tables keyed by app
 * hold the doors, their order in the settings and the product scope. `doorFor` looks a door up and
 * turns a site page into a web door, provided a legal origin is registered for the app.
 * `settingsDoors` adds labels and leaves out what can't be resolved, and `openDoor` then
 * navigates, opens the browser or starts a mail. Pages without an origin are remembered so that
 * each is warned about once.
 */
import { openInAppBrowser, openLink } from '../../device/openLink';
import type { AppId } from '../app/appId';
import { settings } from '../app/settings';
import { logger } from '../logger';
import { entryOf } from '../narrow';
import { localePath, ROUTES } from './routePaths';
import { legalOriginFor, markInAppSite } from './webOrigins';

export type DoorKey =
  | 'help'
  | 'contact'
  | 'terms'
  | 'privacy'
  | 'cookies'
  | 'contentPolicy'
  | 'deleteAccountInfo'
  | 'childSafety'
  | 'report'
  | 'takedown'
  | 'takedownStatus';

/** Where help, legal texts or people are found: a screen of ours, a page of the web site, or a mail. */
export type Door =
  | { kind: 'route'; path: string }
  | { kind: 'web'; url: (locale: string) => string }
  | { kind: 'mail'; address: string };

export type SettingsDoor = { key: DoorKey; labelKey: string; door: Door };

/** What a home app offers, so that screens leave out what doesn't apply to it. */
export type ProductScope = Readonly<{
  streaming: boolean;
  developerConsole: boolean;
  sellsNothingInApp?: boolean;
}>;

/**
 * A page known by path only. It stays inside this module, because `doorFor` turns it into a web
 * door or null before handing it out.
 */
type SitePage = { kind: 'page'; page: string };

const route = (path: string): Door => ({ kind: 'route', path });
const page = (path: string): SitePage => ({ kind: 'page', page: path });
/**
 * Runs while the table below is built, so the address is read from the settings at load time.
 */
const mail = (app: AppId): Door => ({ kind: 'mail', address: supportAddress(app) });

const SITE_DOORS = {
  terms: page('/terms'),
  privacy: page('/privacy'),
  cookies: page('/cookies'),
  deleteAccountInfo: page('/delete-account'),
};

/**
 * A key left out means the app has no such door, and `doorFor` answers null. Help is absent
 * because it is the same for all apps and handled before the lookup.
 */
const DOORS: Readonly<Record<AppId, Partial<Record<DoorKey, Door | SitePage>>>> = {
  lumora: {
    contact: mail('lumora'),
    terms: route(legalDocumentPath('terms')),
    privacy: route(legalDocumentPath('privacy')),
    cookies: route(legalDocumentPath('privacy')),
    contentPolicy: route(ROUTES.POLICY),
    deleteAccountInfo: route(legalDocumentPath('delete-account')),
    childSafety: route(legalDocumentPath('child-safety')),
    report: route(ROUTES.REPORT),
  },
  tavorin: { ...SITE_DOORS, contact: mail('tavorin'), report: route(ROUTES.REPORT) },
  tavorina: {
    ...SITE_DOORS,
    contact: mail('tavorina'),
    takedown: route(ROUTES.TAKEDOWN),
    takedownStatus: route(ROUTES.TAKEDOWN_STATUS),
  },
};

/**
 * The full record type makes the compiler ask for a label whenever a door key is added.
 */
const LABELS: Readonly<Record<DoorKey, string>> = {
  help: 'nav.helpSupport',
  report: 'settings.help.reportDoor',
  contentPolicy: 'library.handoff.policyPageTitle',
  privacy: 'legal.privacy.title',
  terms: 'legal.terms.title',
  cookies: 'legal.cookies.title',
  deleteAccountInfo: 'legal.deleteAccount.title',
  childSafety: 'legal.childSafety.title',
  takedown: 'takedown.notice.trigger',
  takedownStatus: 'takedown.status.trigger',
  contact: 'settings.help.contactUs',
};

/**
 * The order here is the order shown. Apart from help, a key also needs an entry in `DOORS`, or it
 * is left out without a warning.
 */
const SETTINGS_DOORS: Readonly<Record<AppId, readonly DoorKey[]>> = {
  lumora: ['help', 'report', 'contentPolicy', 'privacy', 'terms', 'deleteAccountInfo', 'childSafety'],
  tavorin: ['help', 'report', 'privacy', 'terms'],
  tavorina: ['help', 'takedown', 'takedownStatus', 'privacy', 'terms'],
};

const SCOPES: Readonly<Record<AppId, ProductScope>> = {
  tavorin: { streaming: true, developerConsole: false },
  tavorina: { streaming: false, developerConsole: true, sellsNothingInApp: true },
  lumora: { streaming: false, developerConsole: false },
};

/**
 * Holds app and path together, and lasts as long as the module is loaded.
 */
const withheld = new Set<string>();

/**
 * Null means that the door should not be shown: the app doesn't have it, or its page has no origin
 * yet. The lookup is made anew on each call, so a door can appear once an origin is registered.
 */
export function doorFor(app: AppId, key: DoorKey): Door | null {
  if (key === 'help') return route(ROUTES.HELP);
  const door = entryOf(DOORS, app)?.[key];
  if (!door) return null;
  return door.kind === 'page' ? siteDoor(app, door.page) : door;
}

/** Never fails: a door that doesn't open leaves the person where they are. */
export async function openDoor(
  door: Door,
  { locale, push }: { locale: string; push: (path: string) => void },
): Promise<void> {
  try {
    if (door.kind === 'route') push(door.path);
    else if (door.kind === 'web') await openInAppBrowser(markInAppSite(door.url(locale)));
    else await openLink(`mailto:${door.address}`);
  } catch (error) {
    logger.warn('Doors', 'a help or legal door did not open', error);
  }
}

export function settingsDoors(app: AppId): SettingsDoor[] {
  // An empty array drops an unresolved door from the list while the others keep their order.
  return (entryOf(SETTINGS_DOORS, app) ?? []).flatMap((key) => {
    const door = doorFor(app, key);
    return door ? [{ key, labelKey: LABELS[key], door }] : [];
  });
}

export function supportAddress(app: AppId): string {
  return settings.supportAddresses[app];
}

export function legalDocumentPath(document: string): string {
  return `${ROUTES.LEGAL}/${document}`;
}

export function productScopeForApp(app: AppId): ProductScope {
  return SCOPES[app];
}

function siteDoor(app: AppId, path: string): Door | null {
  const origin = legalOriginFor(app);
  // The origin is fixed when the door is made, but the locale is filled in when it opens, so one
  // door serves any language.
  if (origin) return { kind: 'web', url: (locale) => origin + localePath(locale, path) };
  const name = app + path;
  // Screens may ask for the same door many times, and without this check each request would log
  // again.
  if (!withheld.has(name)) {
    withheld.add(name);
    logger.warn('Doors', 'no legal origin registered for this shell; the web door is withheld', {
      app,
      path,
    });
  }
  return null;
}
