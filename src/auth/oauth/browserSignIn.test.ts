/*
 * Takes a browser sign-in from the authorize page to the exchanged session, and checks how a
 * pending flow is stored and expires. Only the opening of the browser is played here:
 * `pressInBrowser` fetches the real URL of the flow and answers with a link from that page.
 */
import { openAuthSessionAsync } from 'expo-web-browser';

import { secureStore } from '../../device/secureStore';
import { exchangeNativeSession } from '../authApi';
import { startNativeOAuth } from './browserFlow';
import { clearPendingFlow, PENDING_TTL_MS, readPendingFlow, savePendingFlow } from './pendingFlow';
import { claimRedeem, releaseRedeem } from './redeemClaim';
import { hasNativeRedirectUri, setNativeRedirectUri } from './redirectUri';

const CALLBACK = 'com.example.lumora://auth/callback';

/** Opens the provider's page as a browser does and presses one of its links. */
function pressInBrowser(label: string, change = (address: string) => address) {
  // Holds for one opening only, so each sign-in that should succeed needs its own press.
  jest.mocked(openAuthSessionAsync).mockImplementationOnce(async (url) => {
    const page = await (await fetch(url)).text();
    const address = new RegExp(`href="([^"]*)">${label}`).exec(page)?.[1] ?? '';
    return { type: 'success', url: change(address.replaceAll('&amp;', '&')) };
  });
}

test('who picks an account in the browser is signed in by a code that works once', async () => {
  // Without a registered redirect URI the flow fails before it opens a browser, so no press is set
  // up yet.
  await expect(startNativeOAuth({ provider: 'google' })).rejects.toThrow(/not registered/);
  expect(hasNativeRedirectUri()).toBe(false);
  setNativeRedirectUri(CALLBACK);

  pressInBrowser('member@');
  const outcome = await startNativeOAuth({ provider: 'google' });
  if (outcome.kind !== 'success') throw new Error(outcome.kind);
  // The second claim of the same code fails, and so does another code while the first claim is
  // held. After the release below, the used code stays refused and the other one gets through.
  expect([claimRedeem(outcome.code), claimRedeem(outcome.code), claimRedeem('another')]).toEqual([
    true,
    false,
    false,
  ]);

  const flow = await readPendingFlow();
  const answer = await exchangeNativeSession(outcome.code, flow?.verifier ?? '');
  expect(answer.data?.userId).toBeTruthy();
  releaseRedeem();
  expect([claimRedeem(outcome.code), claimRedeem('another')]).toEqual([false, true]);
  releaseRedeem();
});

test('an answer to another question is refused, and a browser that was left is no failure', async () => {
  setNativeRedirectUri(CALLBACK);
  // Overwrites the first two characters of the state, so the answer no longer fits the flow that
  // asked.
  pressInBrowser('member@', (address) => address.replace(/state=../, 'state=__'));
  expect(await startNativeOAuth({ provider: 'google' })).toMatchObject({
    kind: 'error',
    code: 'OAUTH_INVALID_REQUEST',
  });
  // No press is set up this time, which stands for a browser closed without an answer.
  expect(await startNativeOAuth({ provider: 'google' })).toEqual({ kind: 'cancelled' });
  expect(await readPendingFlow()).not.toBeNull();
});

test('a flow waits a quarter of an hour for its answer, also in a new run of the app', async () => {
  await savePendingFlow('verifier', 'state', 'google', 1000);
  // An age of exactly the limit still counts; one millisecond more, and the flow is gone from the
  // store too.
  expect(await readPendingFlow(1000 + PENDING_TTL_MS)).toMatchObject({ verifier: 'verifier' });
  const stored = await secureStore.getItem('tavorin.oauth.pending');
  expect(await readPendingFlow(1001 + PENDING_TTL_MS)).toBeNull();
  expect(await secureStore.getItem('tavorin.oauth.pending')).toBeNull();

  // The expired read also dropped the copy in memory, so the flow put back here can come only from
  // the store, as after a restart.
  await secureStore.setItem('tavorin.oauth.pending', stored ?? '', 'whileUnlocked');
  expect(await readPendingFlow(2000)).toMatchObject({ verifier: 'verifier' });
});

test('a flow that the phone refuses to store is not mixed up with an older one that it still has', async () => {
  await savePendingFlow('old', 'state 1', 'google', 1000);
  // The store now keeps 'state 1' while memory has 'state 2', and the read must prefer memory.
  jest.spyOn(secureStore, 'setItem').mockRejectedValueOnce(new Error('locked'));
  await savePendingFlow('new', 'state 2', 'google', 2000);
  expect(await readPendingFlow(3000)).toMatchObject({ verifier: 'new', state: 'state 2' });
  await clearPendingFlow();
  expect(await readPendingFlow(3000)).toBeNull();
});
