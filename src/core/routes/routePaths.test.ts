/*
 * Checks how locales, sections and forced-action codes become full routes, and which notification
 * targets are kept, replaced or refused.
 */
import {
  communityGuidelinesPath,
  firstParam,
  forcedActionTarget,
  localePath,
  nativeNotificationTarget,
} from './routePaths';

// The unknown locale `xx` falls back to `en`. Plain objects inherit `constructor`, so the null
// expected for it shows that inherited names don't count as codes.
test.each([
  [localePath('de', '/'), '/de'],
  [localePath('xx', '/settings'), '/en/settings'],
  [localePath('ar', '/help/billing'), '/ar/help/billing'],
  [communityGuidelinesPath('fr', ''), '/fr/community/guidelines'],
  [communityGuidelinesPath('fr', 'a & b'), '/fr/community/guidelines?section=a%20%26%20b'],
  [forcedActionTarget('account.pending.deletion', 'fr'), '/fr/account/deletion-status'],
  [forcedActionTarget('consent.acceptance.required'), '/en/auth/accept-terms?required=true'],
  [forcedActionTarget('constructor', 'fr'), null],
  [firstParam(['a', 'b']), 'a'],
  [firstParam(['']), undefined],
])('%s', (path, expected) => {
  expect(path).toBe(expected);
});

// A target without an alias comes back as given, with its blanks and fragment. An alias keeps the
// query but loses the fragment.
test.each([
  ['  ', null],
  ['https://example.com/a', null],
  ['JavaScript:alert(1)', null],
  ['//example.com', null],
  ['/admin/?x', null],
  ['/admin/reports', null],
  ['/administrator', '/administrator'],
  ['/settings/account/statements/?tab=all#top', '/community/statements?tab=all'],
  [' /movie/mv_1#cast ', ' /movie/mv_1#cast '],
  ['/', '/'],
])('a notification that names %s leads to %s', (target, expected) => {
  expect(nativeNotificationTarget(target)).toBe(expected);
});
