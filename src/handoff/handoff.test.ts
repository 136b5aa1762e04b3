/*
 * Checks how links are minted, kept, refused and sent, mostly through a link controller that talks
 * to the showcase backend. The allowance for the day is shared by the controllers within a test,
 * so a download spent through one shows in the next. The tables at the end pin the pure text
 * helpers.
 */
import { startActivityAsync } from 'expo-intent-launcher';

import { SHOWCASE } from '../../backend/data/showcase';
import { trouble } from '../../tools/jest/control';
import { setRewardedAdsAvailable } from '../core/api/apiClient';
import { getDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { fetchDownloadEncodes, mintDownloadLink } from './downloadLinks';
import {
  componentCandidates,
  filenameFromLink,
  resolveManagers,
  sanitiseFilename,
  sendToManager,
} from './downloadManager';
import { fetchHandoffPackage } from './handoffApi';
import { createHandoffLinks, phaseIn, serverClockOffset, withoutDownloadFlag } from './linkController';
import { peekPressVerdict, probeHandoff } from './pressProbe';

const screen = { locale: 'en', onNoManager: jest.fn(), onCopied: jest.fn() } as const;
const film = SHOWCASE.getSeveral;
const best = `${film}:best`;
const target = { contentItemId: film };

async function useUpAllowance() {
  // Mints for up to three encodes after the first, which spends the cap of 3. It uses refresh
  // because that asks for a link without sending it anywhere. The controller comes back open, so
  // the caller has to leave it.
  const links = createHandoffLinks(() => screen);
  const [, ...further] = await fetchDownloadEncodes(film);
  for (const { contentVideoId } of further.slice(0, 3)) {
    await links.refresh(contentVideoId, { contentItemId: film, contentVideoId });
  }
  return links;
}

beforeEach(() => {
  // Tests read the launcher's calls by index or as a whole list, so calls from earlier tests must
  // go. One test turns the ads off, hence the flag is set again each time.
  jest.mocked(startActivityAsync).mockClear();
  setRewardedAdsAvailable(true);
});

test('a link is minted once, sent with the film as its file name, and kept', async () => {
  const links = createHandoffLinks(() => screen, film);
  // Both calls start in the same tick: the second finds its key taken and returns at once. The
  // third comes after them and reuses the link that is held by then.
  await Promise.all([links.run(best, target, 'send'), links.run(best, target, 'send')]);
  await links.run(best, target, 'send');
  expect(links.state.get().allowance).toEqual({ remaining: 2, cap: 3, bonusAvailable: true });
  const [, intent] = jest.mocked(startActivityAsync).mock.calls[0] ?? [];
  expect(intent).toMatchObject({
    packageName: 'com.dv.adm',
    extra: { 'com.android.extra.filename': expect.stringMatching(/^Night of the Living Dead .*\.mp4$/) },
  });
  expect(phaseIn(links.state.get(), best).kind).toBe('ready');
  links.leave();
});

test('a film costs one download a day, and none while nobody has its link', async () => {
  const left = createHandoffLinks(() => screen);
  // The answer takes 50 ms and the screen is left after about 10, so the request is aborted on its
  // way. The later pause of 80 ms outlasts the delay, giving a late charge the time to show up.
  await trouble({ kind: 'slow', delayMs: 50, path: '/library/downloads/link', times: 1 });
  await getDownloadDeviceToken();
  const given = left.refresh('k', { contentItemId: SHOWCASE.getOne });
  await new Promise((resolve) => setTimeout(resolve, 10));
  left.leave();
  await given;
  await new Promise((resolve) => setTimeout(resolve, 80));

  const links = createHandoffLinks(() => screen);
  // Each refresh drops the held link and mints again, yet the film is charged once: 3 - 1 = 2. A
  // charge for the abandoned title would leave 1.
  for (let n = 0; n < 4; n += 1) await links.refresh(best, target);
  expect(links.state.get().allowance?.remaining).toBe(2);
  links.leave();
});

test('an app without ads is offered none for more downloads', async () => {
  setRewardedAdsAvailable(false);
  const links = await useUpAllowance();
  await links.refresh(best, target);
  expect(links.state.get().allowance?.bonusAvailable).toBe(false);
  // The whole object is compared, so a rewardedResetAvailable of true would fail here.
  expect(phaseIn(links.state.get(), best)).toEqual({ kind: 'capped', message: expect.any(String) });
  links.leave();
});

test("the day's last link is followed by a refusal that a press already knows", async () => {
  await getDownloadDeviceToken();
  const links = await useUpAllowance();
  expect(await probeHandoff(film)).toBe('refused');
  expect(peekPressVerdict(film)?.rewardedResetAvailable).toBe(true);
  await links.refresh(best, target);
  expect(phaseIn(links.state.get(), best)).toMatchObject({ kind: 'capped', rewardedResetAvailable: true });
  // No request is needed: a controller that is given the title seeds its first phase from the
  // stored verdict. The refused refresh above left that verdict in place, since mint clears it
  // only on success.
  expect(phaseIn(createHandoffLinks(() => screen, film).state.get(), best).kind).toBe('capped');
  links.leave();
});

test('a link that would start something else on the phone never leaves the app', async () => {
  const { references } = await fetchHandoffPackage(film, true);
  const ask = jest.mocked(fetch).getMockImplementation();
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    const answer = (await ask?.(url, init)) ?? Response.error();
    // The pattern has no global flag, so only the first matching link of each body is changed. In
    // the package that costs one reference, hence slice(1); in the mint answer it is the link
    // itself, and the call rejects. Passing the old answer as init keeps its status and headers.
    return new Response((await answer.text()).replace(/"(magnet|https):/, '"intent:'), answer);
  });
  expect((await fetchHandoffPackage(film, true)).references).toEqual(references.slice(1));
  await expect(mintDownloadLink(film)).rejects.toThrow(TypeError);
});

test.each([
  ['getUnavailable', 'unavailable'],
  ['getNone', 'ready'],
] as const)('%s ends %s', async (name, kind) => {
  const links = createHandoffLinks(() => screen);
  await links.refresh('k', { contentItemId: SHOWCASE[name] });
  expect(phaseIn(links.state.get(), 'k').kind).toBe(kind);
  links.leave();
});

test('two links sent at once both go out, and a double press sends one', async () => {
  const outcomes = await Promise.all(
    ['https://a', 'https://b', 'https://b'].map((link) => sendToManager(link)),
  );
  // Three calls succeed but only two intents go out: the repeated link shares the outcome of the
  // first.
  expect(outcomes).toEqual(['manager', 'manager', 'manager']);
  expect(jest.mocked(startActivityAsync).mock.calls.map(([, intent]) => intent?.data)).toEqual([
    'https://a',
    'https://b',
  ]);
});

test('only installed managers are tried, all of them where the phone cannot tell', () => {
  expect(resolveManagers((name) => name.endsWith('.plus')).map(({ kind }) => kind)).toEqual(['1dm']);
  // A single null, meaning that the phone cannot tell, outweighs the false answers of the others,
  // and five managers come back.
  expect(resolveManagers((name) => (name === 'com.dv.adm' ? null : false))).toHaveLength(5);
  expect(componentCandidates('com.dv.adm.pay', 'com.dv.adm.AEditor')).toEqual([
    'com.dv.adm.pay.AEditor',
    'com.dv.adm.AEditor',
  ]);
});

// %20 and + both become spaces. The second row is a broken escape, which has to give null and not
// throw.
test.each([
  ['https://x/f?dl=1&fn=A%20long+way&x=1', 'A long way'],
  ['https://x/f?fn=%E0%A4%A', null],
  ['https://x/f', null],
])('%s names its file %s', (link, name) => expect(filenameFromLink(link)).toBe(name));

// Slashes of both kinds become single spaces and the leading dots go, but dots further in stay, as
// the first row shows. A name with nothing left gives null.
test.each([
  ['../..//a\\b', '.. a b'],
  ['  .hidden  name ', 'hidden name'],
  ['./', null],
])('the file name %j is sent as %j', (name, sent) => expect(sanitiseFilename(name)).toBe(sent));

// The flag is matched by its exact name, so DL stays. Empty pieces go, the question mark goes with
// the last piece, and the fragment is left alone even if it holds "?dl".
test.each([
  ['https://x/f?dl', 'https://x/f'],
  ['https://x/f?a=%20&dl=1&&DL=2#t?dl', 'https://x/f?a=%20&DL=2#t?dl'],
  ['https://x/f#a?dl=1', 'https://x/f#a?dl=1'],
])('the browser gets %s as %s', (url, opened) => expect(withoutDownloadFlag(url)).toBe(opened));

test('the server says how far its clock is ahead', () => {
  // The header says 60,000 ms and the device 20,000, so the server is 40,000 ahead.
  expect(serverClockOffset('Thu, 01 Jan 1970 00:01:00 GMT', 20_000)).toBe(40_000);
});
