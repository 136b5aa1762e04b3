import type { AppId } from '../../core/app/appId';
import { entryOf, fields, list, number } from '../../core/narrow';
import { localePath } from '../../core/routes/routePaths';
import type { SymbolName } from '../../design/symbols';
import { CATALOG_NAV_TABS, TAB_GLYPHS } from './catalogNavTabs';

type TabFace = { labelKey: string; md: SymbolName };

export type AppTab = TabFace & {
  /** The tab's route group. */
  name: string;
  /** What a signed-out person sees instead. */
  authVariant?: TabFace;
  /** Unread notifications show on this tab. */
  accountDot?: boolean;
};

export function tabGroupName(path: string): string {
  return path === '/' ? '(home)' : `(${path.replace(/^\//, '')})`;
}

export function tabAnchorName(group: string): string {
  return group === '(home)' ? 'index' : group.replace(/^\(|\)$/g, '');
}

const allPlaces: readonly AppTab[] = CATALOG_NAV_TABS.map(({ path, labelKey, icon, guest }) => ({
  name: tabGroupName(path),
  labelKey,
  md: TAB_GLYPHS[icon],
  ...(guest && { authVariant: { labelKey: guest.labelKey, md: TAB_GLYPHS[guest.icon] } }),
}));

const lumoraTabs: Readonly<Record<string, AppTab>> = {
  '(community)': { name: '(community)', labelKey: 'nav.forum', md: 'forum' },
  '(library)': { name: '(library)', labelKey: 'nav.you', md: 'person', accountDot: true },
};

export const APP_TAB_SETS: Readonly<Record<AppId, readonly AppTab[]>> = {
  tavorin: allPlaces,
  lumora: allPlaces.map((tab) => lumoraTabs[tab.name] ?? tab),
  tavorina: [
    ...allPlaces.filter((tab) => tab.name !== '(search)'),
    { name: '(settings)', labelKey: 'nav.settings', md: TAB_GLYPHS.settings },
  ],
};

/** The screen at the bottom of each tab's stack. */
export const TAB_ANCHORS: Readonly<Record<string, string>> = Object.fromEntries(
  Object.values(APP_TAB_SETS)
    .flat()
    .map(({ name }) => [name, tabAnchorName(name)]),
);

export function tabRootPath(locale: string, groupName: string): string {
  return localePath(locale, groupName === '(home)' ? '/' : `/${groupName.replace(/^\((.*)\)$/, '$1')}`);
}

/** The state of the navigator inside the route with `key`, however deep it lies. */
export function nestedStateOf(state: unknown, key: string): unknown {
  for (const route of list(fields(state)?.routes, fields)) {
    if (route.key === key) return route.state;
    const found = nestedStateOf(route.state, key);
    if (found) return found;
  }
  return undefined;
}

/** Whether a tab shows its own page, with nothing pushed above it. A tab that never opened does. */
export function isTabAtAnchor({ name, state }: { name: string; state?: unknown }): boolean {
  const { index, routes } = fields(state) ?? {};
  if (!Array.isArray(routes) || routes.length === 0) return true;
  const shown = fields(routes[number(index) ?? routes.length - 1]);
  return shown?.name === (entryOf(TAB_ANCHORS, name) ?? name);
}
