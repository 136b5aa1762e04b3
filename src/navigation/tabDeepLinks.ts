/*
 * Adds the tab's route groups to links that don't name a tab, so that the router opens a shared
 * page in a chosen one. A link is cut into segments and a query, the segments after the locale are
 * looked up in a rule table, and the link is put together again with the group inserted. Callers
 * choose the table, since the apps place some pages in different tabs.
 */
import { normalizeLocale } from '../i18n/locales';
import { pathOfSystemUrl } from './systemUrl';

/** Which tab a link from outside opens in. The bare prefix itself only counts where `exact` says so. */
export type TabDeepLinkRule = { prefix: string; group: string; exact: boolean };

/**
 * With `exact` false, `movie/tt1` matches but `movie` alone doesn't; with `exact` true, both
 * `settings` and anything below it match.
 */
const rule = (prefix: string, group: string, exact: boolean): TabDeepLinkRule => ({ prefix, group, exact });

export const CATALOG_TAB_DEEP_LINKS: readonly TabDeepLinkRule[] = [
  rule('movie', '(home)', false),
  rule('series', '(home)', false),
  rule('season', '(home)', false),
  rule('episode', '(home)', false),
  rule('person', '(home)', false),
  rule('collections', '(home)', true),
  rule('u', '(home)', false),
  rule('notifications', '(home)', true),
  rule('settings', '(home)', true),
  rule('report', '(home)', true),
  rule('help', '(home)', true),
  rule('support', '(home)', true),
  rule('community', '(community)', false),
  rule('library', '(library)', false),
];

export const LUMORA_TAB_DEEP_LINKS: readonly TabDeepLinkRule[] = [
  ...CATALOG_TAB_DEEP_LINKS,
  rule('policy', '(home)', true),
];

export const TAVORINA_TAB_DEEP_LINKS: readonly TabDeepLinkRule[] = [
  rule('movie', '(home)', false),
  rule('series', '(home)', false),
  rule('season', '(home)', false),
  rule('episode', '(home)', false),
  rule('person', '(home)', false),
  rule('collections', '(home)', true),
  rule('library', '(library)', false),
  rule('notifications', '(home)', true),
  rule('community', '(community)', false),
  rule('settings', '(settings)', false),
  rule('help', '(settings)', true),
  rule('support', '(settings)', true),
  rule('takedown', '(settings)', true),
];

type Rules = readonly TabDeepLinkRule[];

function segmentsAndQuery(link: string): { segments: string[]; query: string } {
  const path = pathOfSystemUrl(link);
  const end = path.search(/[?#]/);
  return {
    segments: (end < 0 ? path : path.slice(0, end)).split('/').filter(Boolean),
    query: end < 0 ? '' : path.slice(end),
  };
}

function groupOf(rest: string, rules: Rules): string | undefined {
  // The slash after the prefix keeps `u` from matching every path that starts with that letter.
  // The first matching rule wins.
  return rules.find(({ prefix, exact }) => rest.startsWith(`${prefix}/`) || (exact && rest === prefix))
    ?.group;
}

const isGroup = (segment: string) => segment.startsWith('(');

export function isLocalelessTabDeepLink(link: string, rules: Rules): boolean {
  const { segments } = segmentsAndQuery(link);
  const [first] = segments;
  return (
    first !== undefined &&
    normalizeLocale(first) === null &&
    !segments.some(isGroup) &&
    rules.some(({ prefix }) => prefix.split('/')[0] === first)
  );
}

/** The link with the tab that it belongs to; a link that no rule knows comes back as it was. */
export function qualifyTabDeepLink(
  link: string,
  rules: Rules,
  options?: { fallbackLocale?: string },
): string {
  const { segments, query } = segmentsAndQuery(link);
  if (options?.fallbackLocale && isLocalelessTabDeepLink(link, rules)) {
    // With fallback `en`, `movie/tt1` becomes `/en/(tabs)/(home)/movie/tt1`, while a bare `movie`
    // becomes `/en/movie`.
    const rest = segments.join('/');
    const group = groupOf(rest, rules);
    return `/${options.fallbackLocale}/${group ? `(tabs)/${group}/` : ''}${rest}${query}`;
  }
  // A link that names a group already has its place, so a second pass changes nothing. The first
  // segment is taken for the locale without a check.
  if (segments.length < 2 || segments.some(isGroup)) return link;
  const rest = segments.slice(1).join('/');
  const group = groupOf(rest, rules);
  return group ? `/${segments[0]}/(tabs)/${group}/${rest}${query}` : link;
}
