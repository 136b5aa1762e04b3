/*
 * Checks the plain functions that read ad settings and adapter messages, for AdMob and for MAX.
 * None of them needs an SDK: each takes its input as an argument, and only the settings' defaults
 * come from outside.
 */
import { allMaxUnits, maxSdkKey, maxTestDeviceIds } from '../max/settings';
import { adapterFailureReason, adsAdapterFor } from './adapters';
import { GOOGLE_TEST_PUBLISHER, testDeviceIds, unitIdFor } from './units';

test('a test build asks for the test ad of each format', () => {
  // The order of the prefixes counts here: the second placement fits both rewarded_int_ and the
  // empty prefix that catches the rest, and must get the first. The third fits only the empty one.
  const units = (['app_open', 'rewarded_int_handoff_bonus', 'rewarded_handoff_reset'] as const).map(
    (placement) => unitIdFor('lumora', placement, true),
  );
  expect(units).toEqual(
    ['9257395921', '5354046379', '5224354917'].map((unit) => GOOGLE_TEST_PUBLISHER + unit),
  );
  expect(unitIdFor('lumora', 'app_open')).toBeNull();
});

test('of a list of test devices, only what can be one is registered', () => {
  const uuid = '0123ABCD-0123-0123-0123-0123456789ab';
  // "x" is shorter than eight characters, the repeated id is kept once, and EMULATOR is added to
  // every list.
  expect(testDeviceIds(' ABCDEF0123 ,x,ABCDEF0123')).toEqual(['ABCDEF0123', 'EMULATOR']);
  expect(maxTestDeviceIds(`${uuid}, no,${uuid}`)).toEqual([uuid]);
});

test("MAX's settings are taken whole or not at all", () => {
  // Tries both edges: 60 and 120 are the shortest and longest lengths accepted.
  expect([59, 60, 120, 121].map((length) => maxSdkKey('k'.repeat(length)) !== null)).toEqual([
    false,
    true,
    true,
    false,
  ]);
  const [a, b] = ['a'.repeat(16), 'b'.repeat(16)];
  // The second `b` falls out as a duplicate, and the unit in capitals is refused.
  expect(
    allMaxUnits({ int_to_details: b, app_open: a, int_tab_switch: b, native_feed: 'B'.repeat(16) }),
  ).toEqual([b, a]);
});

test.each([
  ['Connection timed out', 'timeout'],
  ['AdBlocker found', 'blocked'],
  ['Missing app ID', 'config'],
  ['Unable to resolve host "x"', 'network'],
  [undefined, 'other'],
])('an adapter that says "%s"', (description, reason) => {
  expect(adapterFailureReason(description)).toBe(reason);
});

test('an adapter goes by the name of its network', () => {
  expect(adsAdapterFor('com.google.ads.mediation.facebook.FacebookMediationAdapter')).toBe('Meta');
});
