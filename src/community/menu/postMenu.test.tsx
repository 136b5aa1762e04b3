/*
 * Checks the menus on two levels. A table of cases draws CommunityPostMenu alone, with props made
 * for the case, and compares the rows it offers. The other tests sign in, show a post inside
 * CommunityPostMenuHost and go through editing, reporting, blocking and staff work, some of them
 * reading or changing the backend's store directly. Timers are fake, so the tests wait by moving
 * the clock on.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { Alert, Text, View } from 'react-native';

import { postById } from '../../../backend/community/store';
import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { useRead } from '../../core/state/useRead';
import { fetchCommunityThread } from '../model/client/reads';
import { CommunityStaffShellProvider } from '../CommunityStaffShellProvider';
import { CommunityPostMenu, type CommunityPostMenuProps } from './CommunityPostMenu';
import { CommunityPostMenuHost } from './CommunityPostMenuHost';

beforeEach(() => jest.useFakeTimers());

/** A message makes room for the next one. */
const settle = () => act(() => jest.advanceTimersByTimeAsync(10_000));

/**
 * getByRole fails when it finds more than one match, so this needs a screen with a single menu.
 */
const openMenu = () => fireEvent.press(screen.getByRole('button', { name: 'More actions' }));
const press = (label: string | RegExp) => fireEvent.press(screen.getByText(label));

/** Answers every question with its last button, which agrees. */
const agree = () =>
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());

describe('the rows', () => {
  const nothing = () => {};
  // What a case leaves out comes from here and from actions: somebody else's item, seen by a known
  // member who is signed in.
  const base = { locale: 'en', isMine: false, viewerKnown: true, viewerSignedIn: true } as const;
  const actions = {
    onEdit: nothing,
    onWithdraw: nothing,
    onReport: nothing,
    relationship: { blocked: false, busy: false, onToggle: nothing },
  };
  const staff = { requestsEnabled: true, profilesEnabled: true, onAction: nothing };
  // Without editableUntil an own post counts as too old to edit, which the table uses.
  const post = { id: 'p', flair: 'DISCUSSION', author: { handle: 'late-show' } };
  const reply = { id: 'r', author: { handle: 'late-show' } };
  // A minute ahead is enough for the cases to run. The body of describe runs before beforeEach, so
  // this is read from the real clock, from which Jest's fake one starts by default.
  const editable = { ...post, editableUntil: new Date(Date.now() + 60_000).toISOString() };
  const event = { kind: 'STATE_CHANGED' };

  // A case has a name, the props laid over the defaults, and the rows in the order they appear.
  // Brackets stand for a disabled row, capitals for a staff item, and an empty string for no menu
  // at all.
  test.each<[string, object, string]>([
    ['of another member’s post', { post }, 'report share block'],
    ['of a removed post', { post: { ...post, removed: true } }, 'report block'],
    ['of a removed reply', { target: 'REPLY', reply: { ...reply, removed: true } }, ''],
    ['of an announcement', { post: { ...post, flair: 'ANNOUNCEMENT' } }, 'report share'],
    ['of somebody without a name', { post: { ...post, author: null } }, 'report share'],
    ['of an own post', { isMine: true, post: editable }, 'edit withdraw share'],
    ['of an own post that is too old', { isMine: true, post }, '(edit) withdraw share'],
    ['in a locked thread', { isMine: true, post: editable, threadLocked: true }, '(edit) withdraw share'],
    ['for who may not write', { isMine: true, post: editable, editBlocked: true }, 'withdraw share'],
    [
      'of an own answer to a request',
      { isMine: true, target: 'REPLY', reply: { ...reply, status: event } },
      '(edit)',
    ],
    [
      'for a guest who can sign in',
      { post, viewerSignedIn: false, onRequireSignIn: nothing },
      'report share block',
    ],
    ['for a guest who can’t', { post, viewerSignedIn: false }, ''],
    ['while nobody knows who looks', { post, viewerKnown: false }, ''],
    [
      'for staff',
      { post, staff },
      'report share block PIN LOCK MARK_SPOILER MARK_NSFW CHANGE_TO_REQUEST VIEW_PROFILE DELETE',
    ],
    ['for staff, of a reply', { target: 'REPLY', reply, staff }, 'report block VIEW_PROFILE DELETE'],
  ])('%s', (_, props, expected) => {
    // The case's props are spread last, so they win over base and actions. The cast lets posts
    // with a few fields pass as whole ones.
    render(
      <CommunityPostMenu {...({ ...base, ...actions, ...props } as unknown as CommunityPostMenuProps)} />,
      {
        wrapper: InApp,
      },
    );
    // With nothing to offer the menu doesn't draw its trigger either, so there is no button to
    // press.
    if (expected === '') return expect(screen.queryByRole('button')).toBeNull();
    openMenu();
    // The trigger, the sheet, the reason under a disabled edit and the staff group share the
    // prefix and aren't rows. The $ leaves out the group alone: community-post-menu-staff is
    // skipped, community-post-menu-staff-PIN is kept.
    const rows = screen.getAllByTestId(/^community-post-menu-(?!trigger|sheet|edit-reason|staff$)/);
    const names = rows.map(({ props: { testID, accessibilityState } }) => {
      // community-post-menu-staff-PIN becomes PIN, and a disabled community-post-menu-edit becomes
      // (edit).
      const name = testID.replace(/^community-post-menu-(staff-)?/, '');
      return accessibilityState.disabled ? `(${name})` : name;
    });
    expect(names.join(' ')).toBe(expected);
  });
});

/** A list that shows one post after the other in the same row. */
function List({ postId }: { postId: string }) {
  // The post's id is the key of the read, so a new postId brings another post into the same row.
  // pull is handed to the menu as reload, which is how a saved edit gets onto the screen.
  const { value, pull } = useRead(postId, () => fetchCommunityThread(postId));
  const post = value?.post;
  return (
    <CommunityStaffShellProvider value={{ requestsEnabled: true }}>
      <CommunityPostMenuHost locale="en" viewerSignedIn>
        {(menuForPost) =>
          post && (
            <View>
              <Text testID="post">
                {[post.headline, post.body, post.requestState, post.pinned && 'pinned']
                  .filter(Boolean)
                  .join(' / ')}
              </Text>
              {menuForPost({
                post,
                isMine: post.viewerIsAuthor === true,
                viewerKnown: true,
                reload: pull,
              })}
            </View>
          )
        }
      </CommunityPostMenuHost>
    </CommunityStaffShellProvider>
  );
}

/**
 * Waits until the post has been read, because List draws neither the text nor the menu before
 * that.
 */
const open = async (postId: string, account?: string) => {
  render(<List postId={postId} />, { wrapper: asMember(await signIn(account)) });
  await screen.findByTestId('post');
};

test('an edit that was left is there again, and the post shows it once it is saved', async () => {
  await open('my-clock');
  openMenu();
  press('Edit post');
  fireEvent.changeText(screen.getByTestId('community-post-edit-body'), 'There was a net.');
  // React Native's Modal sends requestClose for the back button, among others. It closes the sheet
  // without Cancel, so the draft has to survive.
  fireEvent(screen.getByTestId('community-post-edit-sheet-modal'), 'requestClose');
  await settle();

  openMenu();
  press('Edit post');
  expect(screen.getByTestId('community-post-edit-body').props.value).toBe('There was a net.');

  // Makes the post an hour older in the store only. The screen keeps what it read before, so the
  // form still lets Save through and the refusal comes from the backend. The hour is given back
  // below, and the same text then goes out from the same form.
  postById('my-clock').createdAt -= 3_600_000;
  press('Save');
  await screen.findByText("It's too late to edit this.");
  postById('my-clock').createdAt += 3_600_000;
  press('Save');
  await screen.findByText('He does not fall / There was a net.');

  openMenu();
  press('Edit post');
  fireEvent.changeText(screen.getByTestId('community-post-edit-body'), 'Never mind');
  // Cancel drops the draft, so the next opening shows the saved text and not 'Never mind'.
  press('Cancel');
  openMenu();
  press('Edit post');
  expect(screen.getByTestId('community-post-edit-body').props.value).toBe('There was a net.');
});

test('a report needs a reason, and words where no reason fits', async () => {
  await open('robot-hands');
  openMenu();
  press('Report');
  press('Other');
  const submit = () => screen.getByTestId('community-report-submit');
  // Dots, a space and an exclamation mark don't count as words, so the report can't be sent yet.
  fireEvent.changeText(screen.getByLabelText("What's the problem?"), '... !');
  expect(submit()).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText("What's the problem?"), 'Ads in it');
  // Only the next request is refused. The button must then stay disabled for the 40 seconds named
  // in the answer, and 41 seconds later the second press goes through.
  await trouble({ kind: 'limited', retryAfter: 40, path: '/community/reports', times: 1 });
  fireEvent.press(submit());
  await screen.findByText(/Try again in 40 seconds/);
  expect(submit()).toBeDisabled();
  await act(() => jest.advanceTimersByTimeAsync(41_000));
  fireEvent.press(submit());
  await screen.findByText('Your reference: COM-3001');
  expect(screen.getByText('Reported as: Other')).toBeTruthy();
});

test('a block belongs to its author, not to the row', async () => {
  agree();
  await open('robot-hands');
  // The first block fails once with a 503. The menu must offer Block again afterwards, which shows
  // that the state set at the press was taken back.
  await trouble({
    kind: 'error',
    status: 503,
    message: 'Not now',
    path: '/user/blocks/saturday-matinee',
    times: 1,
  });
  openMenu();
  press('Block');
  await screen.findByText('Not now');
  await settle();

  openMenu();
  press('Block');
  await screen.findByText('That account is blocked.');
  // The same list now shows another post in the same place. Had the blocked state stayed with the
  // row, its menu would not offer Block for the new author.
  screen.rerender(<List postId="heart-machine" />);
  await screen.findByText(/About the flood/);
  openMenu();
  expect(screen.getByText('Block')).toBeTruthy();
});

test('staff pin a post, give a reason to delete it, and answer a request', async () => {
  await open('wanted-village', 'moderator@lumora.example');
  openMenu();
  press('Pin');
  press('6 hours');
  await screen.findByText(/pinned/);

  openMenu();
  press('Answer this request');
  const sheet = () => within(screen.getByTestId('staff-resolve-sheet'));
  const confirm = () => sheet().getByRole('button', { name: 'Answer this request' });
  expect(confirm()).toBeDisabled();
  fireEvent.press(sheet().getByText('Added'));
  const note = () => sheet().getByLabelText('Note').props.value;
  // Choosing an outcome fills the note with a text to start from.
  expect(note()).toMatch(/^Good news/);
  // An invalid id under another outcome doesn't stay in the way.
  fireEvent.press(sheet().getByText("Couldn't find it"));
  // Too short for an id, so the hint shows and the answer can't be confirmed. The next input has
  // spaces around it and capitals, and is accepted all the same.
  fireEvent.changeText(sheet().getByPlaceholderText('tt0000000'), 'tt12');
  expect(sheet().getByText('An IMDb id looks like tt0000000.')).toBeTruthy();
  expect(confirm()).toBeDisabled();
  fireEvent.changeText(sheet().getByPlaceholderText('tt0000000'), ' TT0012345 ');
  fireEvent.press(confirm());
  await screen.findByText(/COULD_NOT_FIND/);

  openMenu();
  press('Delete');
  press('Spam');
  const remove = () =>
    within(screen.getByTestId('staff-reason-sheet')).getByRole('button', { name: 'Delete' });
  // Spaces alone don't count as a note, so the button stays disabled until there are words, even
  // with a reason chosen.
  fireEvent.changeText(screen.getByLabelText('Note for the team'), '  ');
  expect(remove()).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText('Note for the team'), 'Same text in ten threads');
  fireEvent.press(remove());
  // Looks into the store instead of at the screen: the reason has to arrive there as SPAM, which
  // happens some time after the press.
  await waitFor(() => expect(postById('wanted-village').removed).toBe('SPAM'));
});
