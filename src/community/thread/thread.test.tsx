/*
 * Runs the thread screen against the imported backend and checks reading, replying and the staff
 * tools as a user meets them. Much of it is about replies whose fate is unclear: tests make
 * `fetch` fail before or after the backend has worked, or use `trouble` to slow down or refuse a
 * request. The number of replies, the text left in the field and the keys of the attempts then
 * show whether a reply was lost, doubled or kept.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Fragment } from 'react';
import { RefreshControl } from 'react-native';

import { backend } from '../../../backend/app';
import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { AuthContext, GUEST_STATE, type AuthContextValue } from '../../core/session/authContext';
import { doubtWhatIsShown } from '../../core/state/inDoubt';
import { NoticeContext, type NoticeControls } from '../../design/noticeContext';
import { CommunityStaffShellProvider } from '../CommunityStaffShellProvider';
import { communityStorage } from '../communityStorage';
import { CommunityThreadScreen } from './ThreadScreen';
import type { CommunityThreadScreenProps } from './useThread';

/**
 * Collects parked actions instead of running them, so that a test can play the return from a
 * sign-in itself. It is shared by the whole module and isn't emptied here: the test that expects
 * one entry relies on no earlier test having parked any.
 */
const parked: (() => void)[] = [];
const notices = { parkAction: (run: () => void) => parked.push(run) } as unknown as NoticeControls;

/**
 * The given session is laid over the guest state, so a test names just what differs. Other props
 * come last and can replace the defaults.
 */
const thread = (
  auth: Partial<AuthContextValue> = {},
  { postId = 'robot-hands', ...props }: Partial<CommunityThreadScreenProps> = {},
) => (
  <AuthContext value={{ ...GUEST_STATE, ...auth } as AuthContextValue}>
    <NoticeContext value={notices}>
      <CommunityStaffShellProvider value={{ requestsEnabled: true }}>
        <CommunityThreadScreen
          locale="en"
          postId={postId}
          viewerHandle={auth.user?.username}
          onOpenRecord={() => {}}
          {...props}
        />
      </CommunityStaffShellProvider>
    </NoticeContext>
  </AuthContext>
);

const field = () => screen.getByLabelText('Your reply');
/**
 * Read afresh at each call, as the field's props change with every render.
 */
const typed = () => field().props.value ?? '';
const send = () => fireEvent.press(screen.getByRole('button', { name: 'Send' }));
const asMember = async (email?: string) =>
  ({ status: 'authenticated', user: await signIn(email) }) as Partial<AuthContextValue>;
/**
 * The idempotency keys of all reply attempts, oldest first, including those that failed.
 * `Object(...)` turns missing headers into an empty object, so an attempt without them gives
 * undefined instead of throwing.
 */
const attempts = () =>
  jest
    .mocked(fetch)
    .mock.calls.filter(([url, init]) => init?.method === 'POST' && String(url).endsWith('/replies'))
    .map(([, init]) => Object(init?.headers)['Idempotency-Key']);

// The three replies here are the starting point for the tests that expect four after a send.
test('a guest reads, and is asked to sign in before a reply', async () => {
  render(thread({ status: 'unauthenticated' }), { wrapper: InApp });
  await screen.findByText('Told you!');
  expect(screen.getByText('Replies · 3')).toBeVisible();
  expect(screen.getByText('Sign in to reply.')).toBeVisible();
});

test('a thread that is pulled down says so until it has been read', async () => {
  render(thread({ status: 'unauthenticated' }), { wrapper: InApp });
  await screen.findByText('Told you!');
  // A function, because the props of an earlier render would still hold the old `refreshing`.
  const pulling = () => screen.UNSAFE_getByType(RefreshControl).props;
  act(() => pulling().onRefresh());
  expect(pulling().refreshing).toBe(true);
  await waitFor(() => expect(pulling().refreshing).toBe(false));
});

test('a reply that nobody answered is sent again under its old key, and stands there once', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    // The mock has recorded the call by the time this runs, so a length of 1 means the first
    // attempt. It fails before the backend is asked, so nothing has been written.
    if (init?.method === 'POST' && attempts().length === 1) throw new TypeError('it never left');
    return backend.request(String(url), init);
  });
  fireEvent.changeText(field(), 'Found it!');
  send();
  await screen.findByRole('alert');
  expect(typed()).toBe('Found it!');

  send();
  // Typed on while the second attempt is under way. When it arrives, the sent “Found it!” is taken
  // off the front and “And one more” remains.
  fireEvent.changeText(field(), 'Found it! And one more');
  await screen.findByText('Found it!');
  expect(screen.getByText('Replies · 4')).toBeVisible();
  const [first] = attempts();
  // The same key twice marks both attempts as one reply, which lets a backend recognise a
  // repetition.
  expect(attempts()).toEqual([first, first]);
  await waitFor(() => expect(typed()).toBe('And one more'));
});

test('a reply that arrived while nothing could be read is done as soon as it is found', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  let isDown = true;
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    // The backend works first and the answer is thrown away afterwards: the reply exists, but the
    // screen can't know. Reads fail in the same way, so looking for it is no help yet.
    const answer = await backend.request(String(url), init);
    if (isDown) throw new TypeError('the answer got lost');
    return answer;
  });
  fireEvent.changeText(field(), 'Found it!');
  send();
  await screen.findByRole('alert');
  isDown = false;
  // Makes the screen check what it shows, with nobody pressing Send. The reply is found, the field
  // empties, and the single attempt proves that nothing was sent again.
  act(doubtWhatIsShown);
  await waitFor(() => expect(typed()).toBe(''));
  expect(screen.queryByRole('alert')).toBeNull();
  expect(attempts()).toHaveLength(1);
});

test('a reply goes out again also while nobody can look for the first one', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  let isDown = true;
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    // After the first failure only POST requests get through. The search for the earlier reply
    // still fails, and that mustn't keep the second attempt from going out.
    if (isDown || init?.method !== 'POST') throw new TypeError('no way through');
    return backend.request(String(url), init);
  });
  fireEvent.changeText(field(), 'Found it!');
  send();
  await screen.findByRole('alert');
  isDown = false;
  send();
  await screen.findByText('Found it!');
  expect(attempts()).toHaveLength(2);
});

// The first “Thanks!” is really there, and the second never reaches the backend. Reads work, so a
// search by words alone would find the first and wrongly clear the field.
test('a reply that never left isn’t taken for the same words of a moment ago', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  fireEvent.changeText(field(), 'Thanks!');
  send();
  await screen.findByText('Thanks!');
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    if (init?.method === 'POST') throw new TypeError('it never left');
    return backend.request(String(url), init);
  });
  fireEvent.changeText(field(), 'Thanks!');
  send();
  await screen.findByRole('alert');
  expect(typed()).toBe('Thanks!');
});

test('a half of a reply that was finished and sent in front of its own page is gone there, too', async () => {
  const member = await asMember();
  // The key lets React keep this screen mounted, with its half-written text, when another one is
  // put in front of it.
  const below = <Fragment key="below">{thread(member)}</Fragment>;
  const { rerender } = render(<>{[below]}</>, { wrapper: InApp });
  await screen.findByText('Told you!');
  fireEvent.changeText(field(), 'Half');
  // In a tab that is drawn before the other one.
  rerender(<>{[<Fragment key="above">{thread(member)}</Fragment>, below]}</>);
  await waitFor(() => expect(screen.getAllByLabelText('Your reply')).toHaveLength(2));
  // Index 0 is the screen that was added above, as queries answer in the order of the tree.
  fireEvent.changeText(screen.getAllByLabelText('Your reply')[0]!, 'Half and more');
  fireEvent.press(screen.getAllByRole('button', { name: 'Send' })[0]!);
  await waitFor(() => expect(screen.getAllByText('Half and more')).toHaveLength(2));
  // Opening the thread anew shows that the old half isn't brought back as a draft, either.
  screen.unmount();
  render(thread(member), { wrapper: InApp });
  await screen.findByText('Told you!');
  expect(typed()).toBe('');
});

test('a thread that was left during a send and opened again waits for the reply, and doesn’t offer it twice', async () => {
  const member = await asMember();
  const { unmount } = render(thread(member), { wrapper: InApp });
  await screen.findByText('Told you!');
  // Long enough for the screen to be left and opened again before the answer comes.
  await trouble({ kind: 'slow', delayMs: 1500, path: '/community/posts/robot-hands/replies', times: 1 });
  fireEvent.changeText(field(), 'On my way');
  send();
  unmount();

  render(thread(member), { wrapper: InApp });
  await screen.findByText('Told you!');
  // The words are still in the field, but can't be sent a second time while the first send is
  // open. Once the reply stands in the thread, the field is emptied.
  expect(typed()).toBe('On my way');
  expect(screen.getByRole('button', { name: 'Send' })).toBeDisabled();
  await screen.findByText('On my way');
  expect(typed()).toBe('');
  expect(screen.getByText('Replies · 4')).toBeVisible();
});

test('whoever types on during a send and leaves finds only what wasn’t sent', async () => {
  const member = await asMember();
  const { unmount } = render(thread(member), { wrapper: InApp });
  await screen.findByText('Told you!');
  await trouble({ kind: 'slow', delayMs: 300, path: '/community/posts/robot-hands/replies', times: 1 });
  fireEvent.changeText(field(), 'On my way');
  send();
  fireEvent.changeText(field(), 'On my way, and then some');
  unmount();
  // Waits twice the delay of 300 ms, so the answer arrives while no thread is on screen.
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  render(thread(member), { wrapper: InApp });
  await screen.findByText('On my way');
  // “On my way, and then some” without the sent “On my way” leaves this, comma included.
  expect(typed()).toBe(', and then some');
});

test('whoever left the thread hears of a reply that didn’t arrive', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  await trouble({ kind: 'broken', path: '/community/posts/robot-hands/replies', times: 1 });
  fireEvent.changeText(field(), 'Bye');
  send();
  // Empties the screen but keeps the app around it, which has to be there to show the message.
  screen.rerender(<></>);
  await screen.findByText('Not sent: “Bye”. Something broke');
});

test('a reply action mentions whom it answers, once', async () => {
  render(thread(await asMember()), { wrapper: InApp });
  await screen.findByText('Told you!');
  // The third of the reply buttons, looked up again for each press.
  const reply = () => screen.getAllByRole('button', { name: 'Reply' })[2]!;
  fireEvent.changeText(field(), 'indeed');
  fireEvent.press(reply());
  // The second press must not add the mention again, nor touch the words that were already there.
  fireEvent.press(reply());
  expect(typed()).toBe('@late-show indeed');
});

test('a text that was being sent when the session ended waits for its member, and for nobody else', async () => {
  const member = await asMember();
  render(thread(member), { wrapper: InApp });
  await screen.findByText('Told you!');
  fireEvent.changeText(field(), 'Still here');
  await trouble({ kind: 'error', status: 401, path: '/community/posts/robot-hands/replies', times: 1 });
  send();
  // The refused send is parked for after the sign-in and isn't shown as an error.
  await waitFor(() => expect(parked).toHaveLength(1));
  expect(screen.queryByRole('alert')).toBeNull();

  // The same screen passes from member to guest and back. A guest mustn't see the member's text,
  // and the member must find it again.
  screen.rerender(thread({ status: 'unauthenticated' }));
  expect(typed()).toBe('');
  screen.rerender(thread(member));
  expect(typed()).toBe('Still here');
  // Stands for the finished sign-in: the parked send runs and now gets through, since the 401 was
  // set for one request.
  await act(async () => parked[0]?.());
  await screen.findByText('Still here');
  expect(typed()).toBe('');
  // The draft is stored under the member's id and the thread's, and has to be gone once the reply
  // has arrived.
  expect(
    communityStorage.read(`tavorin_community_draft:${member.user?.userId}:reply:robot-hands`),
  ).toBeNull();
});

test('staff answer a request with its title', async () => {
  render(thread(await asMember('moderator@lumora.example'), { postId: 'wanted-village' }), {
    wrapper: InApp,
  });
  await screen.findByText('Open');
  fireEvent.changeText(field(), 'Here is @cursed');
  fireEvent.press(await screen.findByText('The Cursed Village'));
  // Nobody has ticked it: the title that was mentioned is attached by default.
  expect(screen.getByRole('checkbox', { name: /Attach The Cursed Village/ })).toBeChecked();
  send();
  await screen.findByText('Title attached');
  expect(await screen.findAllByText('Added')).toHaveLength(2);
  expect(screen.getAllByText('The Cursed Village')).toHaveLength(2);
  // Matches a text of exactly these words, so the mention no longer stands behind them in it.
  expect(screen.getByText('Here is')).toBeVisible();
});

test('staff fill in a quick reply, and keep the desk in order', async () => {
  render(thread(await asMember('moderator@lumora.example'), { postId: 'wanted-village' }), {
    wrapper: InApp,
  });
  fireEvent.press(await screen.findByText('Quick replies'));
  fireEvent.press(await screen.findByText('We are looking for it'));
  // The wording arrives with its slot filled in, ready to be edited in the reply field.
  await waitFor(() => expect(typed()).toMatch(/^Hello Saturday Matinee, we are looking/));

  fireEvent.press(screen.getByText('Quick replies'));
  fireEvent.press(await screen.findByText('Manage quick replies'));
  // Waiting for the count makes sure that the list has been read before something is added.
  await screen.findByText('4 of 20 quick replies');
  fireEvent.changeText(screen.getByLabelText('Name'), 'Patience');
  fireEvent.changeText(screen.getByLabelText('Text'), 'Soon.\n\nVery soon.');
  fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  // The count comes from a new read, so it shows that the entry was stored and not merely drawn.
  await screen.findByText('5 of 20 quick replies');
  fireEvent.press(screen.getByRole('button', { name: 'Move “Patience” up' }));
  // The buttons are found in the order of the rows, so the last one names the last entry.
  // “Patience” had been added at the end; one step up leaves “Report checked” there.
  await waitFor(() =>
    expect(screen.getAllByRole('button', { name: /^Move .* down$/ }).at(-1)).toHaveAccessibleName(
      'Move “Report checked” down',
    ),
  );
});
