import { localePath } from '../../core/routes/routePaths';

type NavIcon = keyof typeof TAB_GLYPHS;
type NavTabFace = { path: string; labelKey: string; icon: NavIcon };

export type CatalogNavTab = NavTabFace & {
  id: string;
  /** Further paths on which the tab is drawn as the current one. */
  alsoActiveOn?: readonly string[];
  /** What a signed-out person sees instead. */
  guest?: NavTabFace;
};

/** Material Symbols names. */
export const TAB_GLYPHS = {
  home: 'home',
  search: 'search',
  film: 'movie',
  users: 'group',
  bookmark: 'bookmark',
  user: 'person',
  settings: 'settings',
} as const;

/** The places of the catalogue, which each app of the family arranges into its own tabs. */
export const CATALOG_NAV_TABS: readonly CatalogNavTab[] = [
  { id: 'home', path: '/', labelKey: 'nav.home', icon: 'home' },
  { id: 'search', path: '/search', labelKey: 'nav.search', icon: 'search' },
  { id: 'explore', path: '/explore', labelKey: 'nav.explore', icon: 'film', alsoActiveOn: ['/genre'] },
  { id: 'community', path: '/community', labelKey: 'nav.community', icon: 'users' },
  {
    id: 'list',
    path: '/library',
    labelKey: 'nav.myList',
    icon: 'bookmark',
    guest: { path: '/auth', labelKey: 'nav.signIn', icon: 'user' },
  },
];

export const NAV_TAB_ROLLUP_BASES: readonly string[] = CATALOG_NAV_TABS.flatMap(
  (tab) => tab.alsoActiveOn ?? [],
);

export const NAV_TAB_PATHS: readonly string[] = [
  ...CATALOG_NAV_TABS.map((tab) => tab.path),
  ...CATALOG_NAV_TABS.flatMap((tab) => tab.guest?.path ?? []),
];

export function navTabFace(tab: CatalogNavTab, signedIn: boolean): NavTabFace {
  const { path, labelKey, icon } = signedIn ? tab : (tab.guest ?? tab);
  return { path, labelKey, icon };
}

export function isNavTabActive(
  pathname: string,
  locale: string,
  tab: CatalogNavTab,
  signedIn = true,
): boolean {
  const { path } = navTabFace(tab, signedIn);
  const onOwnPath = path === '/' ? pathname === localePath(locale, '/') : isUnder(pathname, locale, path);
  return onOwnPath || (tab.alsoActiveOn ?? []).some((base) => isUnder(pathname, locale, base));
}

function isUnder(pathname: string, locale: string, path: string): boolean {
  const base = localePath(locale, path);
  return pathname.startsWith(base) && ['', '/', '?'].includes(pathname.charAt(base.length));
}
