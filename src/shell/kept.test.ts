/*
 * Reads the app's own source as text and finds the modules that hold something in a variable for
 * as long as the app runs. Each of them must either mention one of the means by which memory goes
 * with the person, or stand in `STAYS` under the reason why it may remain. The comparison runs
 * both ways, so the list can neither miss a module nor keep one that no longer belongs there. No
 * module is imported or run: the patterns alone decide, and they see the text of a file, not its
 * meaning.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** These know no person. */
const IMPERSONAL = /^(core|device|design|ads|adNetworks|i18n)\//;

/** Remembers something from its first use until the app ends. What never changes has a name in capitals. */
const REMEMBERS =
  /^(export )?(let |const (?![A-Z\d_]+\b)\w+(: [^=]+)? = (new (Map|Set)(<.*>)?\(\)|createStore\b))/m;

/**
 * One of these words anywhere in a file answers for the whole file, however many variables it has.
 */
const LEAVES_WITH_THEM = /\b(keptOfPerson|createShelf|registerOnSessionReset|currentTurn)\b/;

/** What whoever holds the phone next may find. */
const STAYS = {
  'It belongs to the phone or to the run of the app, whoever uses it': [
    'auth/consentExempt.ts',
    'auth/flow/flowHere.web.ts',
    'auth/oauth/appleCredential.ts',
    'auth/oauth/redirectUri.ts',
    'auth/phone/visitorCountry.ts',
    'auth/signOutSteps.ts',
    'chrome/review/reviewPrompt.ts',
    'chrome/screen/FirstScreenReady.tsx',
    'community/follow/FollowForumCard.tsx',
    'handoff/screen/otherSourceConsent.tsx',
    'navigation/shareLinks.ts',
    'shell/notices/playDownload.ts',
    'shell/updates/forceUpdateHosts.ts',
    'shell/updates/forceUpdateRule.ts',
    'shell/updates/storeDecision.ts',
    'shell/updates/storeFlow.ts',
    'shell/updates/storeUpdate.ts',
  ],
  'It is the same for everybody': [
    'auth/phone/phoneChannels.ts',
    'catalogue/record/sections/detailFacts.ts',
    'community/follow/socialLinks.ts',
    'explore/search/searchFeed.ts',
    'support/help/deskOffer.ts',
    'support/help/helpCentre.ts',
    'titles/cards/weekLine.ts',
    'titles/discovery/discovery.ts',
  ],
  'It goes with the page or the sheet that is open': [
    'auth/consent/signUpConsent.ts',
    'catalogue/record/head/clampMeasurement.ts',
    'catalogue/record/sideReads.ts',
    'chrome/header/ScreenHeader.tsx',
    'chrome/screen/stayHere.ts',
    'chrome/sheets/AppSheet.tsx',
    'navigation/lastScreen.ts',
  ],
  'It names its owner': [
    'community/compose/useCommunityDraft.ts',
    'community/pushAsk/enabling.ts',
    'community/compose/underway.ts',
    'handoff/pressGuard.ts',
    'handoff/pressProbe.ts',
    'library/activity/pauseLatch.ts',
    'library/activity/recorder.ts',
    'push/timeZone.ts',
    'settings/security/twoFactor/unsavedCodes.ts',
  ],
  'It is a link, a tap or a move on its way, or that it was taken': [
    'auth/oauth/pendingFlow.ts',
    'auth/oauth/redeemClaim.ts',
    'auth/oauth/useOAuthCallback.ts',
    'catalogue/record/recordLoader.ts',
    'community/feed/composer/postHandoff.ts',
    'community/requests/useRequestHandoff.ts',
    'handoff/downloadManager.ts',
    'navigation/routerBinding.tsx',
    'navigation/sessionTransferLinks.ts',
    'navigation/signInLinks.ts',
    'navigation/systemMoves.web.ts',
    'navigation/verbs.ts',
    'notifications/NotificationTapListener.ts',
  ],
  'It only says what has to be read again': ['collections/changes.ts'],
};

test('what the app remembers of a person goes with them', () => {
  // The paths are relative to `src`, which is also how `IMPERSONAL` and `STAYS` write them. The
  // folder itself is looked up from the working directory, so the test has to run from the root of
  // the project.
  const remembering = (readdirSync('src', { recursive: true }) as string[]).filter((file) => {
    // The listing contains folders too. The test for the extension drops them before
    // `readFileSync`, which would throw on a folder.
    if (!/\.tsx?$/.test(file) || file.includes('.test.') || IMPERSONAL.test(file)) return false;
    const source = readFileSync(join('src', file), 'utf8');
    // `const seen = new Set<string>()` at the start of a line counts as remembering. `const SEEN =
    // new Set()` doesn't, because of its capitals, and neither does an indented `let`, which lives
    // only as long as its function runs.
    return REMEMBERS.test(source) && !LEAVES_WITH_THEM.test(source);
  });
  // The reasons serve the reader only; for the comparison all groups become one list.
  const known = Object.values(STAYS).flat();
  const advice = (files: string[], what: string) => files.map((file) => `src/${file} ${what}`);
  // Sentences are compared with an empty list instead of stopping at the first file, so a failure
  // names every file at once, together with what to do about it. The second half also catches a
  // listed file that was moved or deleted, since its old path is no longer among those found.
  expect([
    ...advice(
      remembering.filter((file) => !known.includes(file)),
      'remembers something while the app runs: make it with keptOfPerson, or say in STAYS why the next person may find it',
    ),
    ...advice(
      known.filter((file) => !remembering.includes(file)),
      'keeps nothing any more: take it out of STAYS',
    ),
  ]).toEqual([]);
});
