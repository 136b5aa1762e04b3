/*
 * Checks how status, GDPR and choices become MAX's two flags, and that an overtaken reading cannot
 * set them. The table tests the plain functions; the tests below it hold back the answers of
 * getConsentInfo and so decide which reading ends when.
 */
import { consent, google } from '../../../tools/jest/falseGoogleAds';
import { max } from '../../../tools/jest/falseMaxAds';
import type { ConsentStatus } from '../../device/adsConsent';
import { applyMaxUserConsent, maxDoNotSellFrom, maxUserConsentFrom, withdrawMaxUserConsent } from './consent';

const all = {
  storeAndAccessInformationOnDevice: true,
  createAPersonalisedAdsProfile: true,
  selectPersonalisedAds: true,
  measureAdPerformance: false,
  measureContentPerformance: false,
};

// The last column is user consent, then do-not-sell. In the fourth row one refused choice takes
// away the consent, yet do-not-sell stays false, because it looks only at the status and the GDPR.
test.each<[ConsentStatus, boolean | undefined, typeof all | null, [boolean, boolean]]>([
  ['NOT_REQUIRED', undefined, null, [true, false]],
  ['OBTAINED', false, null, [true, true]],
  ['OBTAINED', true, all, [true, false]],
  ['OBTAINED', true, { ...all, selectPersonalisedAds: false }, [false, false]],
  ['OBTAINED', undefined, all, [false, true]],
  ['REQUIRED', true, all, [false, true]],
  ['UNKNOWN', false, null, [false, true]],
])('consent %s, where the GDPR applies: %s', (status, gdpr, choices, expected) => {
  expect([maxUserConsentFrom(status, gdpr, choices), maxDoNotSellFrom(status, gdpr)]).toEqual(expected);
});

/** Readings of the consent, answered when the test says so. */
function readings() {
  // Holds one answer per reading in the order of the calls, so answers[0] belongs to the first.
  const answers: ((status: string) => Promise<void>)[] = [];
  google.getConsentInfo.mockImplementation(
    () =>
      new Promise((resolve) =>
        answers.push(async (status) => {
          resolve({ ...consent, status });
          // setImmediate runs after the waiting promise callbacks, so the flags are set or dropped
          // by the time an answer ends.
          await new Promise(setImmediate);
        }),
      ),
  );
  return answers;
}
const flags = () => [max.setHasUserConsent.mock.lastCall?.[0], max.setDoNotSell.mock.lastCall?.[0]];
beforeEach(() => jest.clearAllMocks());

test('whoever waits for the consent waits for the newest word', async () => {
  const [first, second] = [0, 1];
  const answers = readings();
  const start = jest.fn();
  void applyMaxUserConsent().then(start);
  void applyMaxUserConsent();
  await answers[first]?.('NOT_REQUIRED');
  // The first reading would have given true and false, but a second had begun: no flag is set and
  // the caller still waits.
  expect([start.mock.calls.length, ...flags()]).toEqual([0, undefined, undefined]);
  await answers[second]?.('REQUIRED');
  expect([start.mock.calls.length, ...flags()]).toEqual([1, false, true]);
});

test('a reading that ends after the consent was taken back changes nothing', async () => {
  const answers = readings();
  const applied = applyMaxUserConsent();
  withdrawMaxUserConsent();
  await answers[0]?.('NOT_REQUIRED');
  await applied;
  // The late answer would have turned these into true and false.
  expect(flags()).toEqual([false, true]);
});
