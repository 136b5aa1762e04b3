/*
 * Looks for route files that other tables of the app don't know yet. Each file path is turned into
 * a name, a route and a link, and these are looked up in the tables for ads, settings, tabs,
 * titles and headers. The test expects an empty list, so a failure prints a sentence for each gap,
 * most with the place to mend it.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { surfaceFromPath } from '../ads/placements';
import { OPAQUE_HEADER_ROUTES, PUSHED_TITLE_KEYS } from '../chrome/header/routeHeaders';
import { hasTranslation } from '../i18n/translate';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from '../navigation/tabDeepLinks';
import { SETTINGS_LINKS } from '../settings/settingsLinkTable';

const FOLDER = join(__dirname, '../routes/[locale]');
/**
 * Expo Router puts a file in such a comma list of groups into each of the tabs named, so this
 * prefix marks the screens that open inside a tab. It has to match the folder's name exactly,
 * order included, or the tab checks below are skipped.
 */
const IN_EVERY_TAB = '(tabs)/(home,search,explore,community,library)/';

/** Their screens give the header its title with `useScreenTitle`. */
const NAME_THEMSELVES = `
  movie/[ref]/index movie/[ref]/credits series/[ref]/index series/[ref]/credits series/[ref]/episodes
  season/[ref]/index season/[ref]/episodes episode/[ref] person/[ref] u/[handle]
  collections/[id] library/collections/[id]/suggestions
  community/p/[postId] community/bio community/rules community/you community/staff/requests
  community/policies/index community/policies/[documentKey]
  help/[categorySlug]/index help/[categorySlug]/[articleSlug]
  support/guest/[token] support/tickets/index support/tickets/[ticketId]
`.split(/\s+/);

/** Their headers float, and their screens begin below them: they use the `topInset` that `ScreenRoute` gives. */
const BEGIN_BELOW_HEADER = `
  collections collections/[id] community/activity community/guidelines community/p/[postId] community/search
  community/statements episode/[ref] library/collections/[id]/edit library/collections/[id]/suggestions
  library/collections/new library/not-interested movie/[ref]/collections movie/[ref]/index person/[ref]
  person/[ref]/filmography policy season/[ref]/index series/[ref]/collections series/[ref]/index
  settings/account/consent settings/account/data-export settings/account/delete-account settings/account/emails
  settings/account/phones settings/account/profile settings/blocks settings/devices settings/index
  settings/notifications settings/preferences settings/security/2fa settings/security/connected-accounts
  settings/security/password settings/security/sessions settings/security/trusted-devices u/[handle]
`.split(/\s+/);

/** Facts about a route stand where they are used. This names the places that a new route file has forgotten. */
test('every route is known wherever it has to be', () => {
  // The paths come back relative to the folder. Layouts are left out because they are not pages.
  const files = readdirSync(FOLDER, { recursive: true, encoding: 'utf8' });
  expect(
    files.filter((file) => file.endsWith('.tsx') && !file.endsWith('_layout.tsx')).flatMap(whatIsMissing),
  ).toEqual([]);
});

/**
 * Traced for a movie page in the tabs: the name is `movie/[ref]/index`, the route `/movie/[ref]`
 * and the link `/en/movie/[ref]`. The tables differ in which of the three forms they use.
 */
function whatIsMissing(file: string): string[] {
  const name = file.replace(IN_EVERY_TAB, '').replace('.tsx', '');
  // Groups in parentheses are no part of a URL, so they go first. A bare `index` then shrinks to
  // an empty string, which becomes `/`.
  const route = `/${name}`.replace(/\/\([^/]*\)/g, '').replace(/\/index$/, '') || '/';
  const link = `/en${route}`;
  const missing: string[] = [];
  if (surfaceFromPath(link) === 'none') missing.push('its ads: surfaceFromPath in ads/placements.ts');
  const row = SETTINGS_LINKS.find((page) => page.route === route);
  if (route.startsWith('/settings/') && !row)
    missing.push('its row on the settings page: settings/settingsLinkTable.ts');
  // Without a row both keys are undefined and nothing is added here; a missing row is reported
  // just above.
  for (const key of [row?.labelKey, row?.descKey])
    if (key && !hasTranslation('en', key)) missing.push(`the text ${key} of its row on the settings page`);
  if (file.startsWith(IN_EVERY_TAB)) {
    // A redirect draws no content that a header could cover, so it is excused from the last check.
    // It is found by its text in the source, including the space after the tag's name.
    const isRedirect = readFileSync(join(FOLDER, file), 'utf8').includes('<Redirect ');
    // A link that comes back unchanged was given no tab.
    if (qualifyTabDeepLink(link, LUMORA_TAB_DEEP_LINKS) === link)
      missing.push('its tab for links from outside: navigation/tabDeepLinks.ts');
    // The name keeps its `/index` here, so an entry in these lists has to be written as the file
    // is, not as the URL.
    if (!PUSHED_TITLE_KEYS[name] && !NAME_THEMSELVES.includes(name))
      missing.push('its title: chrome/header/routeHeaders.ts, or NAME_THEMSELVES here');
    if (!isRedirect && !OPAQUE_HEADER_ROUTES.has(name) && !BEGIN_BELOW_HEADER.includes(name))
      missing.push(
        'its first row, which the header hides: OPAQUE_HEADER_ROUTES in chrome/header/routeHeaders.ts, ' +
          'or BEGIN_BELOW_HEADER here if its screen uses topInset',
      );
  }
  return missing.map((what) => `${name} lacks ${what}`);
}
