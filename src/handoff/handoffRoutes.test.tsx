/*
 * Walks through the hand-off pages in an in-memory router, from the policy to the download
 * manager, and checks what is shown and how often the backend is asked. Delays and failures are
 * planted for a backend path before the request they are meant for goes out. The request counts
 * come from the calls that the mocked fetch has recorded.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react-native';
import { startActivityAsync } from 'expo-intent-launcher';
import { router, Stack } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';

import { SHOWCASE } from '../../backend/data/showcase';
import { trouble } from '../../tools/jest/control';
import { InApp } from '../../tools/jest/inApp';
import { discardDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { AuthContext, useAuth, type AuthStatus } from '../core/session/authContext';
import { ContentPolicyScreen } from './ContentPolicyScreen';
import { HandoffAcceptRoute } from './getRoutes';
import { HandoffRoute } from './HandoffRoute';
import { HandoffScreen } from './HandoffScreen';

const film = SHOWCASE.getSeveral;

/**
 * Mounts the app at a title's page. The sign-in route renders nothing; it is there so that a move
 * to it has somewhere to land.
 */
const open = (ref: string) =>
  renderRouter(
    {
      _layout: () => <Stack />,
      '[locale]/auth': () => null,
      '[locale]/get/[ref]': HandoffRoute,
      '[locale]/get/accept/[ref]': HandoffAcceptRoute,
    },
    { initialUrl: `/en/get/${ref}`, wrapper: InApp },
  );

/**
 * Matches the end of the path name, so a query such as "?allQualities=true" makes no difference to
 * the count.
 */
const requests = (path: string) =>
  jest.mocked(fetch).mock.calls.filter(([url]) => new URL(String(url)).pathname.endsWith(path)).length;

test('the policy is agreed to once, and then the film goes to the download manager', async () => {
  const app = open(film);
  const agree = await screen.findByRole('button', { name: 'Agree & continue' });
  expect(app.getPathname()).toBe(`/en/get/accept/${film}`);
  fireEvent.press(agree);
  // The second press comes before the first is answered and must not send a second acceptance,
  // which the count of 1 below confirms.
  fireEvent.press(agree);

  fireEvent.press(await screen.findByRole('button', { name: /^Send to ADM/ }));
  expect(app.getPathname()).toBe(`/en/get/${film}`);
  expect(requests('/handoff/accept')).toBe(1);
  await waitFor(() => expect(startActivityAsync).toHaveBeenCalledTimes(1));
  await screen.findByText('Night of the Living Dead (1968)');
});

test('the policy can be read while the backend names no devices', async () => {
  // Dropping the kept token forces a new request for one, and that request fails. The policy must
  // appear all the same, after one attempt.
  await discardDownloadDeviceToken();
  await trouble({ kind: 'broken', path: '/library/downloads/device-token' });
  render(<ContentPolicyScreen locale="en" />, { wrapper: InApp });
  await screen.findByText('What you may get');
  expect(requests('/device-token')).toBe(1);
});

test('what falls due behind another page waits for the way back', async () => {
  // Both the title's answer and the acceptance take 50 ms, long enough to open another page before
  // either arrives.
  for (const path of [`/library/handoff/${film}`, '/library/handoff/accept']) {
    await trouble({ kind: 'slow', delayMs: 50, path, times: 1 });
  }
  const app = open(film);
  const lookElsewhere = async () => {
    act(() => router.push('/en/auth'));
    // 1000 ms is far beyond the delay, so the answer has come while the page is covered. The path
    // must still be the sign-in page's: the move that fell due may happen only after the way back.
    await act(() => jest.advanceTimersByTimeAsync(1000));
    expect(app.getPathname()).toBe('/en/auth');
    act(() => router.back());
  };
  await lookElsewhere();
  fireEvent.press(await screen.findByRole('button', { name: 'Agree & continue' }));
  await lookElsewhere();
  await screen.findByRole('button', { name: /^Send to ADM/ });
  // The pages replaced each other, so two moves have left no history behind.
  expect(router.canGoBack()).toBe(false);
});

test('a busy backend is asked again by itself, a broken one on request', async () => {
  const path = `/library/handoff/${film}`;
  await trouble({ kind: 'broken', path, times: 1 });
  // The trouble planted last is met first: the limit shows before the breakage. A retryAfter of 0
  // is still shown as 1 second.
  await trouble({ kind: 'limited', path, retryAfter: 0, times: 1 });
  open(film);

  await screen.findByText('Too many requests. Try again in 1 second.');
  // The button is disabled during the wait because the next attempt starts by itself; only the
  // broken answer after it needs a press.
  expect(screen.getByRole('button', { name: 'Try again' })).toBeDisabled();
  await screen.findByText('Something broke');
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByRole('button', { name: 'Agree & continue' });
});

test('a link without a title says so', async () => {
  // A lone comma fills the route's segment but parses to no reference at all.
  open(',');
  await screen.findByText('No links found for this title yet.');
});

test('a refused agreement can be given again', async () => {
  await trouble({ kind: 'broken', path: '/library/handoff/accept', times: 1 });
  open(film);
  const agree = await screen.findByRole('button', { name: 'Agree & continue' });
  fireEvent.press(agree);
  await screen.findByText('Something broke');
  // This is the same button node as before, so the failure must leave the policy page mounted and
  // the button usable. The trouble applies once, and the second attempt gets through.
  fireEvent.press(agree);
  await screen.findByRole('button', { name: /^Send to ADM/ });
});

test('a guest who has used up the day is led to sign in', async () => {
  // Status and code belong together: only this pair makes the controller report a used-up day, and
  // any other answer of this kind would end as a plain failure.
  const [status, errorCode] = [409, 'CATALOG_DOWNLOAD_CAP_REACHED'];
  await trouble({ kind: 'error', path: '/library/downloads/link', status, errorCode, message: 'Used up' });
  // The mocked push records the target without leaving the page.
  const push = jest.spyOn(router, 'push').mockReturnValue();
  open(film);
  fireEvent.press(await screen.findByRole('button', { name: 'Agree & continue' }));
  fireEvent.press(await screen.findByRole('button', { name: /^Send to ADM/ }));
  fireEvent.press(await screen.findByRole('link', { name: 'Sign in for more downloads' }));
  expect(push).toHaveBeenCalledWith('/en/auth');
});

test('a film without a file can be asked for, once its title is known', async () => {
  open(SHOWCASE.getNoFile);
  fireEvent.press(await screen.findByRole('button', { name: 'Agree & continue' }));
  fireEvent.press(await screen.findByRole('button', { name: 'Request it' }));
  await screen.findByText('Not available yet');
});

test('a sign-in reads the title anew, the first word on who is there does not', async () => {
  // Overrides only the status and keeps the rest of the surrounding context. Being defined once,
  // outside the rerenders, it keeps the screen mounted while the status changes.
  const Viewed = ({ by }: { by: AuthStatus }) => (
    <AuthContext value={{ ...useAuth(), status: by }}>
      <HandoffScreen locale="en" catalogRefs={[film]} />
    </AuthContext>
  );
  const { rerender } = render(<Viewed by="loading" />, { wrapper: InApp });
  await screen.findByRole('button', { name: 'Agree & continue' });
  rerender(<Viewed by="unauthenticated" />);
  expect(requests(`/library/handoff/${film}`)).toBe(1);
  rerender(<Viewed by="authenticated" />);
  await screen.findByRole('button', { name: 'Agree & continue' });
  // One read on mounting and one for the sign-in. A read set off by the step from loading to
  // unauthenticated would make it 3.
  expect(requests(`/library/handoff/${film}`)).toBe(2);
});
