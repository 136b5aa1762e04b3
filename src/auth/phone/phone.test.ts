/*
 * Checks how typed numbers are normalised and judged, how the backend's channel offer is parsed
 * and cached, and how countries are sorted, searched and guessed. The channel cache, the visitor
 * country and the remembered country live outside the tests, so tests that fill them must clear
 * them. Time enters the cache through an injected `now`, which lets the tests reach exact expiry
 * limits without waiting.
 */
import { createFastStorage } from '../../core/state/fastStorage';
import * as nativeCore from '../../device/nativeCore';
import {
  __resetPhoneChannels,
  DEFAULT_PHONE_CHANNEL_STATE,
  fetchPhoneChannelState,
  parsePhoneChannelState,
  PHONE_CHANNEL_ORDER,
  phoneSignupModeOf,
  switchChannelOf,
  TEXT_ONLY,
} from './phoneChannels';
import {
  COUNTRIES,
  deviceCountry,
  getCountryByCode,
  getCountryByDialCode,
  phoneFromParts,
  rememberPhoneCountry,
  searchCountries,
  sortCountries,
  TOP_COUNTRIES,
} from './phoneCountries';
import { validatePhoneInput } from './phoneInput';
import { forgetVisitorCountry, noteVisitorCountry } from './visitorCountry';

// A valid number has a plus and 7 to 16 digits, the first of them not zero, so `+1234567` passes
// while six digits are too short and seventeen are a format error. A leading `00` turns into a
// plus only at the very start: `+0049…` keeps its zeros and fails on the first digit. Letters are
// reported before a missing plus, and a missing plus before the length.
test.each([
  ['\u200E＋٤٩ (151) 234‑567.89\u200F', '+4915123456789', null],
  ['00 49 151 2345678', '+491512345678', null],
  ['+00491512345678', '+00491512345678', 'phoneInvalidFormat'],
  ['0151 2345678', '01512345678', 'phoneInvalidStart'],
  ['', '', 'phoneInvalidStart'],
  ['+49 call me', '+49callme', 'phoneContainsLetters'],
  ['+123 456', '+123456', 'phoneTooShort'],
  ['+1234567', '+1234567', null],
  ['+12345678901234567', '+12345678901234567', 'phoneInvalidFormat'],
])('the number %s is read as %s: %s', (typed, phone, errorKey) => {
  expect(validatePhoneInput(typed)).toEqual({ phone, errorKey });
});

// The two parts of an answer are read by different rules. Channels come from the first place that
// holds an array, so the text `'sms'` is passed over for `data.channels`. A flag comes from the
// top level as soon as its key is there, so `null` hides the `false` in `data` and, not being
// `false`, counts as on.
test.each([
  [{ channels: ['sms', 'whatsapp', 'call'] }, PHONE_CHANNEL_ORDER, 'open'],
  [{ channels: 'sms', data: { channels: ['call'], smsNewNumbers: false } }, TEXT_ONLY, 'paused_for_new'],
  [{ smsNewNumbers: null, data: { smsNewNumbers: false } }, TEXT_ONLY, 'open'],
  [{ channels: ['whatsapp'], smsNewNumbers: false }, PHONE_CHANNEL_ORDER, 'whatsapp_for_new'],
  [undefined, TEXT_ONLY, 'open'],
])('the offer %j', (answer, channels, mode) => {
  const state = parsePhoneChannelState(answer);
  expect([state.channels, phoneSignupModeOf(state)]).toEqual([channels, mode]);
  // Identity works as the test here because the parser hands out the shared constants and not new
  // arrays.
  expect(switchChannelOf(state.channels, 'call')).toBe(channels === TEXT_ONLY ? null : 'whatsapp');
});

describe('the offer is read', () => {
  const answer = (body: object) =>
    jest.mocked(fetch).mockImplementationOnce(async () => new Response(JSON.stringify(body)));
  const fail = () => jest.mocked(fetch).mockRejectedValueOnce(new TypeError('offline'));
  const whatsapp = { channels: ['whatsapp'] };

  // The held answer and the running request are module variables; without the reset, one test's
  // answer would serve the next.
  beforeEach(__resetPhoneChannels);

  // Both calls start before the first has finished, so the second gets the promise that the first
  // left in `reading`, and with it the same state object.
  test('once for all who ask, and anew after five minutes', async () => {
    answer(whatsapp);
    const [first, second] = await Promise.all([
      fetchPhoneChannelState({ now: () => 0 }),
      fetchPhoneChannelState({ now: () => 0 }),
    ]);
    expect(first).toBe(second);
    // An answer stored at 0 is held while its age is below 300,000 ms: 299,999 still serves it,
    // and exactly 300,000 asks again.
    expect(await fetchPhoneChannelState({ now: () => 299_999 })).toBe(first);
    expect(fetch).toHaveBeenCalledTimes(1);
    answer({});
    expect((await fetchPhoneChannelState({ now: () => 300_000 })).channels).toBe(TEXT_ONLY);
  });

  // An ordinary read that fails stores the default as if it were an answer. That is why the next
  // question at time 0 needs `fresh` to reach the backend at all.
  test('a failure leaves text messages, or what a newer question knew before', async () => {
    fail();
    expect(await fetchPhoneChannelState({ now: () => 0 })).toBe(DEFAULT_PHONE_CHANNEL_STATE);
    answer(whatsapp);
    const known = await fetchPhoneChannelState({ now: () => 0, fresh: true });
    expect(known.channels).toBe(PHONE_CHANNEL_ORDER);
    fail();
    expect(await fetchPhoneChannelState({ now: () => 200_000, fresh: true })).toBe(known);
    fail();
    // The failed fresh read at 200,000 returned the known answer without renewing its time of
    // storage. Its age is therefore 300,000 here and not 100,000, so a new read starts, and its
    // failure brings the default.
    expect(await fetchPhoneChannelState({ now: () => 300_000 })).toBe(DEFAULT_PHONE_CHANNEL_STATE);
  });
});

// German collation sorts Ä beside A, so Ägypten follows Afghanistan; by plain character codes it
// would come after Z. Countries for which the naming gives nothing keep their English name.
test('a list starts with the countries most asked for, and the rest follows in its own language', () => {
  const germanNames: Record<string, string> = { EG: 'Ägypten', AF: 'Afghanistan', ZW: 'Simbabwe' };
  const list = sortCountries('de', (code) => germanNames[code]);
  expect(list.slice(0, 10).map(({ code }) => code)).toEqual(TOP_COUNTRIES);
  expect(list.slice(10, 12).map(({ name }) => name)).toEqual(['Afghanistan', 'Ägypten']);
  expect(list).toHaveLength(COUNTRIES.length);
  // The list says Ägypten, yet the English name matches too, because the search looks it up by the
  // country's code.
  expect(searchCountries('egypt', list).map(({ code }) => code)).toEqual(['EG']);
});

// Digits match in both directions: a dial code may start with the query, or a whole number may
// start with the dial code. Those who share +44 all match, and the result keeps the order of the
// list, with GB at the head.
test.each([
  ['+44', 'GB GG IM JE'],
  ['447700900123', 'GB GG IM JE'],
  ['réun', 'RE'],
])('searching for %s finds %s', (query, codes) => {
  expect(
    searchCountries(query, sortCountries('en'))
      .map(({ code }) => code)
      .join(' '),
  ).toBe(codes);
});

// The lookup takes the first match in the order of `COUNTRIES`, where the top countries have no
// precedence. So +44 gives GG here, although a sorted list shows GB first.
test('a dial code that several share names the first of them', () => {
  expect(['1', '+44', '7'].map((dial) => getCountryByDialCode(dial)?.code)).toEqual(['CA', 'GG', 'KZ']);
});

test('the first country is the best guess that names one', () => {
  const sim = jest.spyOn(nativeCore, 'simCountry').mockReturnValue(null);
  expect(deviceCountry().code).toBe('US');
  noteVisitorCountry({ visitorCountry: 'PT' });
  // Only two capital letters are accepted, so `fr` is ignored and PT stays.
  noteVisitorCountry({ visitorCountry: 'fr' });
  expect(deviceCountry().code).toBe('PT');
  // A code that names no known country doesn't end the search; the next guess, PT, is tried.
  sim.mockReturnValue('QQ');
  expect(deviceCountry().code).toBe('PT');
  sim.mockReturnValue('NO');
  expect(deviceCountry().code).toBe('NO');
  rememberPhoneCountry('DE');
  expect(deviceCountry()).toMatchObject({ dialCode: '+49', flag: '🇩🇪' });
  // The storage name and key must match those that `rememberPhoneCountry` writes under, or the
  // choice of DE would outlast this test.
  createFastStorage('tavorin.phone-country', 'Test').remove('last');
  forgetVisitorCountry();
});

// Germany's code is put in front only when the trimmed text starts with neither a plus nor `00`.
// The second row needs the trimming: with its leading space the plus would be missed.
test.each([
  ['151 234 56 78', '+491512345678'],
  [' +44 7700 900123', '+447700900123'],
  ['0044 7700 900123', '+447700900123'],
])('%s with Germany picked is %s', (typed, phone) => {
  expect(phoneFromParts(getCountryByCode('de')!, typed)).toBe(phone);
});
