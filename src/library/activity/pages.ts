/** What the history calls the app's pages. */
export const ACTIVITY_PAGES = [
  'home',
  'explore',
  'movies',
  'tv-shows',
  'genre',
  'search',
  'title',
  'person',
  'collection',
  'collections',
  'community',
  'thread',
  'my-list',
  'profile',
  'settings',
  'notifications',
] as const;
export type ActivityPage = (typeof ACTIVITY_PAGES)[number];

/** Their views are about nothing but the page itself. */
export const ACTIVITY_SUBJECTLESS_PAGES: readonly ActivityPage[] = [
  'home',
  'explore',
  'movies',
  'tv-shows',
  'my-list',
  'profile',
  'settings',
  'notifications',
  'community',
  'collections',
  'thread',
];

/** The first that fits counts. One that ends in a slash stands for the pages below it. */
const PAGE_BY_PREFIX: readonly (readonly [string, ActivityPage])[] = [
  ['/explore', 'explore'],
  ['/genre/', 'genre'],
  ['/search', 'search'],
  ['/movie/', 'title'],
  ['/series/', 'title'],
  ['/season/', 'title'],
  ['/episode/', 'title'],
  ['/person/', 'person'],
  ['/collections/', 'collection'],
  ['/collections', 'collections'],
  ['/community/p/', 'thread'],
  ['/community', 'community'],
  ['/library', 'my-list'],
  ['/profile', 'profile'],
  ['/settings', 'settings'],
  ['/notifications', 'notifications'],
];
export const ACTIVITY_ROUTE_PREFIXES = PAGE_BY_PREFIX.map(([prefix]) => prefix);

/** The page of a path without its locale; null where the history has no name for it. */
export function activityPageFor(path: string): ActivityPage | null {
  const [bare = ''] = path.split('?', 1);
  if (bare === '' || bare === '/') return 'home';
  // A look at the history is no part of it.
  if (bare === '/library/history') return null;
  const found = PAGE_BY_PREFIX.find(([prefix]) =>
    prefix.endsWith('/')
      ? bare.length > prefix.length && bare.startsWith(prefix)
      : bare === prefix || bare.startsWith(`${prefix}/`),
  );
  return found?.[1] ?? null;
}
