/*
 * Checks what a page says when the server has carried out a write but its answer never arrives.
 * Each row of `WRITES` names a page, the steps up to the last press, the request whose answer gets
 * lost, and what has to be on the screen afterwards. One test body runs all rows: it signs in,
 * starts on the help page, pushes the page of the row, prepares it, and only then arranges the
 * loss and sends. The app is rendered with its real routes, and the helpers below find things as a
 * person would, by role, label or text.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { getMockConfig, renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';

import { collectionId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { WELL_INFORMED } from '../../backend/notifications/entries';
import { lastMessage, trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { communityAgeGateStore, communityPushAskStore } from '../community/communityStorage';
import { fetchMyCollections } from '../collections/collectionsApi';

/**
 * Waits until a button of that name can be pressed, then takes the last one. Several may match, as
 * when a page and the form it has opened both have a 'Turn on'; what was opened later usually
 * comes later in the tree.
 */
const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name, disabled: false })).at(-1)!);
const tap = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!);
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const typeCode = async (field: string) => {
  const input = await screen.findByTestId(field);
  // Read only after the field has appeared: an earlier look could find a message from before this
  // step.
  fireEvent.changeText(input, (await lastMessage()).code);
};
/**
 * Gives back a function, so that a row can hold the check without running it. Within a step it
 * therefore needs a second pair of brackets.
 */
const shows = (text: string | RegExp) => async () => void (await screen.findAllByText(text));
/**
 * Also content if the text was never there, so a row has to see the text before it sends.
 */
const hides = (text: string | RegExp) => () => waitFor(() => expect(screen.queryAllByText(text)).toEqual([]));

/** A write whose answer gets lost although it has arrived, and what its page says then. */
type Write = {
  /**
   * Without the language; the test puts `/en` in front.
   */
  path: string;
  as?: string;
  /** Up to the last press, which sends it. */
  open?: () => Promise<void>;
  /**
   * Runs twice in a row with `again`, so it may rely only on what still stands on the page after
   * the first loss.
   */
  send: () => Promise<void>;
  /**
   * A method and a path with one space between them, or a method alone where the row doesn't name
   * the path.
   */
  to: string;
  /** The person tries once more. */
  again?: true;
  then: () => Promise<void>;
};

const copied = collectionId('Three is enough');
const unloved = collectionId('Hats');
const COLLECTOR = 'collector@lumora.example';

const WRITES: Record<string, Write> = {
  'two-factor is on, and new codes replace those that never came': {
    path: '/settings/security/2fa',
    // The first 'Turn on' begins the setup and the second, in `send`, confirms it with the code.
    async open() {
      await press('Turn on');
      await typeCode('two-factor-code');
    },
    send: () => press('Turn on'),
    to: 'POST /auth/2fa/verify-setup',
    then: shows('Get new backup codes'),
  },
  'two-factor is off': {
    path: '/settings/security/2fa',
    as: 'two-factor@lumora.example',
    async open() {
      await press('Turn off');
      await type('Password', 'any');
    },
    send: () => press('Turn off'),
    to: 'POST /auth/2fa/disable',
    // The page offers to turn it on again, so it has understood that two-factor is off.
    then: async () => void (await screen.findByRole('button', { name: 'Turn on' })),
  },
  'an address is there, and its form gone': {
    path: '/settings/account/emails',
    async open() {
      await press('Add email address');
      await type('Email address', 'new@lumora.example');
      await press('Send code');
      await screen.findByTestId('contact-add-code');
      await typeCode('contact-add-code');
    },
    send: () => press('Verify'),
    to: 'POST /auth/email/add/verify-code',
    // The page shows the address masked: of `new` only `ne` remains. The form has to go as well,
    // or the person would be asked for a code that is already used.
    async then() {
      await screen.findByText('ne***@lumora.example');
      await waitFor(() => expect(screen.queryByTestId('contact-add')).toBeNull());
    },
  },
  'a username is the new one': {
    path: '/settings/account/profile',
    async open() {
      await press('Change username');
      await type('Username', 'front_row');
    },
    send: () => press('Change username'),
    to: 'PATCH /user/username',
    then: shows('Your username: @front_row'),
  },
  'Google is gone': {
    path: '/settings/security/connected-accounts',
    send: () => press('Disconnect'),
    to: 'DELETE /auth/oauth2/connect/google',
    then: shows('No accounts connected yet.'),
  },
  'a first password is set': {
    path: '/settings/security/password',
    async open() {
      await type('Password', 'Lumora-12');
      await type('Confirm password', 'Lumora-12');
    },
    send: () => press('Set password'),
    to: 'POST /auth/password/set',
    // Only someone who has a password is asked for the current one, so this field shows that the
    // page knows of the new password.
    then: async () => void (await screen.findByLabelText('Current Password')),
  },
  'a changed password isn’t called wrong': {
    path: '/settings/security/password',
    as: 'taken@lumora.example',
    // The second sending carries `Lumora-1` again, which by then is no longer the password. The
    // page must still say that the change has worked, instead of calling the current password
    // wrong.
    async open() {
      await type('Current Password', 'Lumora-1');
      await type('New Password', 'Lumora-12');
      await type('Confirm New Password', 'Lumora-12');
    },
    send: () => press('Change Password'),
    to: 'POST /auth/password/change',
    again: true,
    then: shows('Your password is changed'),
  },
  'a deleted account says when it goes': {
    path: '/settings/account/delete-account',
    async open() {
      await press('Continue');
      await press('Send me a code');
      await typeCode('delete-code-input');
      await press('Continue');
    },
    send: () => press('Delete my account'),
    to: 'POST /user/account/delete/confirm',
    // The first line waits for the page; the other two then look at it at once. The notice about
    // being signed out would hide from the person that the deletion is under way.
    async then() {
      await screen.findByTestId('account-deletion-scheduled');
      expect(screen.getByText('30 days remaining')).toBeTruthy();
      expect(screen.queryByText("You've been signed out")).toBeNull();
    },
  },
  'a copy is made once': {
    path: `/collections/${copied}`,
    send: () => press('Save a copy'),
    to: `POST /library/collections/${copied}/fork`,
    again: true,
    // Pressed twice, yet one copy: the count comes from the server and not from the page, which
    // could show a single copy even if there were two.
    async then() {
      await screen.findByText(/^Saved a private copy/);
      expect((await fetchMyCollections()).items).toHaveLength(1);
    },
  },
  'a deleted collection is left': {
    path: `/library/collections/${unloved}/edit`,
    as: COLLECTOR,
    async open() {
      // Goes through the steps of the form with whichever button leads on, so the number of steps
      // may change without changing this row.
      while (!screen.queryByText('Delete collection')) await press(/^(Next|Review)$/);
    },
    send: () => press('Delete collection'),
    to: `DELETE /library/collections/${copied}`,
    then: shows('Popular questions'),
  },
  'added titles are there, and their sheet lets go of them': {
    path: `/collections/${copied}`,
    as: COLLECTOR,
    async open() {
      await shows('Animal Crackers')();
      await press('Add titles');
      await type('Search films and shows', 'Nosferatu');
      await press(/^Nosferatu \(/);
    },
    send: () => press('Done'),
    to: `POST /library/collections/${copied}/members/bulk`,
    // Nothing is pressed until the message about the loss is gone. 'Done' then closes the sheet,
    // and the title has to stand in the collection itself.
    async then() {
      await hides('The answer got lost')();
      await press('Done');
      await shows('Nosferatu')();
    },
  },
  'a retired quick reply is gone': {
    path: '/community/p/wanted-village',
    as: 'moderator@lumora.example',
    async open() {
      await press('Quick replies');
      await press('Manage quick replies');
      await shows(/^4 of/)();
    },
    // Each reply has such a button, and the first will do, because only the count is checked: from
    // 4 to 3.
    send: async () => fireEvent.press((await screen.findAllByRole('button', { name: /^Retire/ }))[0]!),
    to: 'DELETE',
    then: shows(/^3 of/),
  },
  'a thread is left once its author is blocked': {
    path: '/community/p/robot-hands',
    async open() {
      // The first such button and not the last, which is what `press` would take: the thread
      // stands above its replies.
      fireEvent.press((await screen.findAllByRole('button', { name: 'More actions' }))[0]!);
    },
    send: () => tap('Block'),
    to: 'PUT',
    // 'Popular questions' belongs to the help page on which the test began, so seeing it means
    // that the thread was left.
    async then() {
      await shows('That account is blocked.')();
      await shows('Popular questions')();
    },
  },
  'an edited reply is in its place': {
    path: '/community/p/robot-hands',
    // The person first needs a reply of their own to edit. It is the newest, so `press` finds its
    // 'More actions' as the last one.
    async open() {
      await type('Your reply', 'A first thought');
      await press('Send');
      await shows('A first thought')();
      await press('More actions');
      await tap('Edit');
      fireEvent.changeText(await screen.findByTestId('community-post-edit-body'), 'A second thought');
    },
    send: () => press('Save'),
    to: 'PATCH',
    async then() {
      await waitFor(() => expect(screen.queryByRole('button', { name: 'Save' })).toBeNull());
      await shows('A second thought')();
    },
  },
  'a suggestion has been decided on': {
    path: `/library/collections/${copied}/suggestions`,
    as: COLLECTOR,
    open: shows('Les Vampires'),
    send: async () => fireEvent.press((await screen.findAllByRole('button', { name: 'Accept' }))[0]!),
    to: 'POST',
    then: hides('Les Vampires'),
  },
  'a title is among the favorites': {
    path: `/movie/${SHOWCASE.film}`,
    send: () => press('Add to favorites'),
    to: 'PUT',
    // The button keeps its name when the title is added; only `selected` tells the two states
    // apart.
    then: async () => void (await screen.findByRole('button', { name: 'Add to favorites', selected: true })),
  },
  'notifications are read': {
    path: '/notifications',
    as: WELL_INFORMED,
    send: () => tap('Mark all as read'),
    to: 'PATCH /notifications/read-all',
    then: hides('Mark all as read'),
  },
};

// Most of the app loads here, where no time limit runs.
getMockConfig('./src/routes');
// A row goes through several pages and requests, for which Jest's usual five seconds may be too
// short.
jest.setTimeout(60_000);

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  // Answers every system dialog at once with its last button, or does nothing where there is none.
  // A row that leads through a confirmation therefore has no step for it.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  communityAgeGateStore.markPassed();
});
afterEach(() => jest.clearAllTimers());

test.each(Object.entries(WRITES))('after a lost answer: %s', async (_, write) => {
  // The question about push messages is marked as asked for exactly this person, so that it can't
  // lie over a community page. Signing in comes before the rendering, so the app starts with the
  // session in place.
  communityPushAskStore.markAsked((await signIn(write.as)).userId);
  await trouble({ kind: 'silent', path: '/catalog/home' });
  renderRouter('./src/routes', { initialUrl: '/en/help' });
  await screen.findByText('Popular questions');
  // Pushed on top of the help page, so that a page which leaves has somewhere to go back to.
  act(() => router.push(`/en${write.path}`));
  await write.open?.();

  const [method, path] = write.to.split(' ');
  // Arranged only after `open`, whose own requests need their answers. With a path the loss
  // happens once, so a second sending gets through; a method alone leaves `path` undefined and
  // sets no number.
  await trouble({ kind: 'lost', method, path, times: path ? 1 : undefined });
  await write.send();
  if (write.again) {
    // The second press must follow the outcome of the first, or it would come while the first
    // request is still under way.
    await screen.findByText('The answer got lost');
    await write.send();
  }
  await write.then();
});
