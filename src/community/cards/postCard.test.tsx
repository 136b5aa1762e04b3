/*
 * Renders post cards inside InApp and checks them from two sides: what the screen shows, and what
 * a fresh read of the same thread returns afterwards. Tests that need a member sign in before they
 * read the post, and trouble makes requests to one path fail in a chosen way. The card keeps the
 * post it was given until a test renders it again, so its numbers can differ from the stored ones.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';

import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { NoticeContext, NULL_NOTICE } from '../../design/noticeContext';
import { fetchCommunityThread } from '../model/client/reads';
import type { CommunityPost } from '../model/records/posts';
import { CommunityPostCard, type CommunityPostCardProps } from './PostCard';

/**
 * Each call fetches the thread anew, so a later call shows what a press has changed. The cast
 * leaves out the case of a missing post, so the ids used must exist.
 */
const read = async (id: string) => (await fetchCommunityThread(id)).post as CommunityPost;

/**
 * The given props are spread last, so a test can replace the defaults, such as canReact.
 */
const show = (post: CommunityPost, props: Partial<CommunityPostCardProps> = {}) => (
  <CommunityPostCard locale="en" post={post} canReact isOwn={post.viewerIsAuthor} {...props} />
);

const heart = () => screen.getByTestId('community-reaction');

test('a cover hides what it should until somebody asks for it', async () => {
  const post = await read('the-last-morning');
  const onOpen = jest.fn();
  render(show(post, { onOpen }), { wrapper: InApp });
  const secret = /sun does the rest/;
  expect(screen.getByText('The last morning')).toBeTruthy();
  expect(screen.queryByText(secret)).toBeNull();

  // The first press only brings up the question; the text must still be missing after it.
  fireEvent.press(screen.getByRole('button', { name: 'Sensitive content, Show' }));
  expect(screen.queryByText(secret)).toBeNull();
  // A press on the question itself must stay inside the cover and not open the card around it.
  fireEvent.press(screen.getByText(/Only continue if you are an adult/));
  expect(onOpen).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('Keep hidden'));
  fireEvent.press(screen.getByRole('button', { name: 'Sensitive content, Show' }));
  fireEvent.press(screen.getByText('Show adult content'));
  expect(screen.getByText(secret)).toBeTruthy();

  // The row is given another covered post.
  const other = await read('heart-machine');
  // Rendering again keeps the same card mounted, so the answer given for the first post would
  // still count if the cover weren't tied to the item.
  screen.rerender(show(other));
  expect(screen.getByRole('button', { name: 'Spoiler, Show' })).toBeTruthy();
  expect(screen.queryByText(/leave the children behind/)).toBeNull();
});

test('a translated post can be read as it was written', async () => {
  render(show(await read('shadow-on-the-stairs')), { wrapper: InApp });
  expect(screen.getByText('Translated from German')).toBeTruthy();
  fireEvent.press(screen.getByText('Show original'));
  expect(screen.getByText('Der Schatten auf der Treppe')).toBeTruthy();
});

describe('a heart', () => {
  test('fills at once, and its number follows the post', async () => {
    await signIn();
    const post = await read('robot-hands');
    const onReconcile = jest.fn();
    render(show(post, { onReconcile }), { wrapper: InApp });
    fireEvent.press(heart());
    // The second press comes before the first is answered. The heart stays filled, and the check
    // below for 49 shows that it was stored as one reaction.
    fireEvent.press(heart());
    expect(heart()).toBeSelected();
    // Still the number of the post as it was read; the card has not been given a newer one.
    expect(screen.getByText('48')).toBeTruthy();

    await waitFor(() => expect(onReconcile).toHaveBeenCalledTimes(1));
    const fresh = await read('robot-hands');
    expect([fresh.reactionCount, fresh.viewerReacted]).toEqual([49, true]);
  });

  test('is taken back when it fails, and says why', async () => {
    await signIn();
    await trouble({ kind: 'error', status: 409, path: '/community/posts/first-time/reaction' });
    render(show(await read('first-time')), { wrapper: InApp });
    fireEvent.press(heart());
    // Checked without waiting, to show that the heart fills before the failure arrives. It is
    // empty again once the message is there.
    expect(heart()).toBeSelected();
    await screen.findByText("We couldn't register that. Try again.");
    expect(heart()).not.toBeSelected();
  });

  test('waits for the end of a limit', async () => {
    await signIn();
    await trouble({ kind: 'limited', retryAfter: 90, path: '/community/posts/first-time/reaction' });
    render(show(await read('first-time')), { wrapper: InApp });
    fireEvent.press(heart());
    // The number of seconds comes from the retryAfter of 90 set above. The heart is empty again as
    // well as disabled, since the press didn't count.
    await screen.findByText(/Try again in 90 seconds/);
    expect(heart()).not.toBeSelected();
    expect(heart()).toBeDisabled();
  });

  test('is pressed again once the member is back, without a word about it', async () => {
    await signIn();
    const post = await read('first-time');
    // Collects the actions that the card parks when the session has ended, so that the test can
    // run them at a moment of its choice.
    const parked: (() => void)[] = [];
    const notice = { ...NULL_NOTICE, parkAction: (action: () => void) => void parked.push(action) };
    // Fails once only, so the same request goes through when the parked action repeats it.
    await trouble({ kind: 'error', status: 401, path: `/community/posts/${post.id}/reaction`, times: 1 });
    render(<NoticeContext value={notice}>{show(post)}</NoticeContext>, { wrapper: InApp });
    fireEvent.press(heart());
    await waitFor(() => expect(parked).toHaveLength(1));
    expect(heart()).not.toBeSelected();

    // Meanwhile the row shows another post, which stays as it is.
    const other = await read('robot-hands');
    screen.rerender(<NoticeContext value={notice}>{show(other)}</NoticeContext>);
    await signIn();
    // The parked action still belongs to the first post, although the row now shows another. It
    // must reach the stored reaction of the first and leave the heart on screen empty.
    act(() => parked[0]?.());
    await waitFor(async () => expect((await read('first-time')).viewerReacted).toBe(true));
    expect(heart()).not.toBeSelected();
  });
});

describe('a request', () => {
  test('is backed at once', async () => {
    await signIn();
    const onReconcile = jest.fn();
    render(show(await read('wanted-village'), { onReconcile }), { wrapper: InApp });
    fireEvent.press(screen.getByRole('button', { name: 'Me too · 27' }));
    // The label changes at once but keeps 27, because the post in the props is the old one. The
    // stored count checked below is 28.
    expect(screen.getByRole('button', { name: 'Wanted · 27' })).toBeTruthy();
    await screen.findByText(/Added your \+1/);
    expect((await read('wanted-village')).joinCount).toBe(28);
  });

  test('that stands in two places is backed, and no longer backed, in both', async () => {
    await signIn();
    const post = await read('wanted-village');
    render(
      <>
        {show(post)}
        {show(post)}
      </>,
      { wrapper: InApp },
    );
    // Presses the second card and expects both to change, so the two can't each keep a state of
    // their own.
    fireEvent.press(screen.getAllByRole('button', { name: 'Me too · 27' })[1]!);
    await waitFor(() => expect(screen.getAllByRole('button', { name: 'Wanted · 27' })).toHaveLength(2));
    // Answers the confirmation at once by pressing the last button of the alert; without this
    // nothing would press it and the request would stay backed.
    jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
    fireEvent.press(screen.getAllByRole('button', { name: 'Wanted · 27' })[0]!);
    await waitFor(() => expect(screen.getAllByRole('button', { name: 'Me too · 27' })).toHaveLength(2));
  });

  test('asks for a username first, and is backed once there is one', async () => {
    const member = await signIn('nameless@lumora.example');
    const post = await read('wanted-village');
    const asked = jest.fn();
    render(show(post, { onRequireHandle: asked }), { wrapper: InApp });
    fireEvent.press(screen.getByTestId('community-me-too'));
    await waitFor(() => expect(asked).toHaveBeenCalledTimes(1));
    // The card hands over a way to go on, the words to show and a way to give up.
    const [retry, reason, cancel] = asked.mock.calls[0];
    expect(reason).toBe('Choose a username to post in the community.');

    // Giving up leaves the request as it was, with the same label and number.
    act(() => cancel());
    expect(screen.getByText('Me too · 27')).toBeTruthy();
    // Changes the signed-in account itself, so that the retry finds a username and is no longer
    // held back.
    member.username = 'third-seat';
    act(() => retry());
    await waitFor(async () => expect((await read('wanted-village')).viewerJoined).toBe(true));
    expect(screen.getByText('Wanted · 27')).toBeTruthy();
  });

  test('shows what it brought', async () => {
    const onOpenRecord = jest.fn();
    render(show(await read('wanted-double-bill'), { onOpenRecord }), { wrapper: InApp });
    expect(screen.getByText('Added · 3')).toBeTruthy();
    // A request that has been fulfilled no longer offers the button to back it.
    expect(screen.queryByTestId('community-me-too')).toBeNull();
    // One title is folded away at first, so the list has to be opened before that title can be
    // pressed.
    fireEvent.press(screen.getByText('See 1 more'));
    fireEvent.press(screen.getByText('Les Vampires Season 1'));
    expect(onOpenRecord).toHaveBeenCalledWith(expect.stringMatching(/^sn_/));
  });
});
