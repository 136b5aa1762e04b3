/*
 * Runs the hook against the backend's own app: a helper starts a sign-in and reads the resulting
 * address off the provider's page, and another mounts the hook and plays links into it. The order
 * of the tests matters, because the hook remembers for the whole run that the launch link was
 * seen, so the launch test has to come first.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { backend } from '../../../backend/app';
import { clearSession, hasSession } from '../../core/session/sessionCookie';
import { buildAuthorizeUrl } from './browserFlow';
import { readPendingFlow, savePendingFlow } from './pendingFlow';
import { takeResumableOAuthOutcome } from './resumableOutcome';
import { createPkcePair } from './secrets';
import { useOAuthCallback } from './useOAuthCallback';

const CALLBACK = 'com.example.lumora://auth/callback';
const STATE = 'a-state';

/** The address to which one of the provider's links leads, for a sign-in that this phone began. */
async function answerOf(link: RegExp): Promise<string> {
  const { codeVerifier, codeChallenge } = await createPkcePair();
  await savePendingFlow(codeVerifier, STATE, 'google', Date.now());
  const page = await backend.request(buildAuthorizeUrl('google', CALLBACK, STATE, codeChallenge));
  // Each match holds the whole text, the address and the label, so the link is chosen by its label
  // and the address is taken from place 1.
  const links = [...(await page.text()).matchAll(/href="([^"]*)"[^>]*>([^<]*)/g)];
  const address = links.find(([, , label]) => link.test(label ?? ''))?.[1] ?? '';
  return address.replaceAll('&amp;', '&');
}

function listen() {
  const openPage = jest.fn();
  const { unmount } = renderHook(() => useOAuthCallback({ onNeedsAuthScreen: openPage }));
  const calls = jest.mocked(Linking.addEventListener).mock.calls;
  // The newest registration belongs to the hook just rendered; earlier renders left theirs in the
  // same mock.
  const hear = calls.at(-1)?.[1];
  return { openPage, unmount, arrive: (url: string) => act(async () => hear?.({ url })) };
}

beforeEach(async () => {
  jest.spyOn(Linking, 'addEventListener');
  await clearSession();
});

test('a link that started the app is looked at once, and a refused code is told as a failure', async () => {
  const address = await answerOf(/^member@/);
  // Only the code is spoiled. The state still matches, so the answer gets past that check and
  // fails at the exchange.
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(address.replace(/code=[^&]+/, 'code=unknown'));
  const first = listen();
  await waitFor(() => expect(first.openPage).toHaveBeenCalledTimes(1));
  expect(takeResumableOAuthOutcome()).toMatchObject({ callback: { kind: 'error', code: 'OAUTH_FAILED' } });

  first.unmount();
  // The failed exchange cleared the pending flow, so a new one is saved. The silence that follows
  // then comes from the launch link having been seen, not from a missing flow.
  await answerOf(/^member@/);
  const second = listen();
  await act(async () => undefined);
  expect(second.openPage).not.toHaveBeenCalled();
});

test('an answer that comes as a link is redeemed once, and goes on at the sign-in page', async () => {
  const address = await answerOf(/^member@/);
  const { openPage, arrive } = listen();
  await arrive(address.replace(STATE, 'another'));
  // A foreign state must leave the flow in place, or the real answer below could no longer finish.
  expect(await readPendingFlow()).not.toBeNull();

  await arrive(address);
  await waitFor(() => expect(openPage).toHaveBeenCalledTimes(1));
  expect(hasSession()).toBe(true);
  expect(takeResumableOAuthOutcome()).toMatchObject({
    callback: { kind: 'success' },
    response: { data: { userId: expect.any(String) } },
  });
  // The exchange has cleared the pending flow, so the same link now stops before it is redeemed.
  await arrive(address);
  expect(openPage).toHaveBeenCalledTimes(1);
});
