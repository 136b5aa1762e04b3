/*
 * Walks the app's writing forms through the ways a send can fail and checks that the typed words
 * stay with their writer or arrive exactly once. `FORMS` describes how to reach, fill in and send
 * each form, and a single test body runs the same stages over every entry. Failures are arranged
 * through `trouble` and `control` before a send, then the real screens are operated by label, text
 * and test id. The stages share one signed-in account and one rendered router, so their order
 * matters. Each stage writes a sentence of its own, which keeps its words apart from those that an
 * earlier stage has saved.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { getMockConfig, renderRouter, screen } from 'expo-router/testing-library';

import { collectionId, publicId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { FREQUENT_WRITER } from '../../backend/data/supportRequests';
import { control, lastMessage, trouble, type Trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { communityAgeGateStore, communityPushAskStore } from '../community/communityStorage';
import { listCommunityQuickReplies } from '../community/thread/dock/quickReplies/quickRepliesApi';
import { apiGet } from '../core/api/apiClient';

/**
 * Waits for at least one match, then takes the last, because several buttons on the screen can
 * carry the same name.
 */
const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1)!);

/** A form in which people write. A new one gets its line here. */
type Form = {
  path: string;
  as?: string;
  /** From the page to the field. */
  open?: () => Promise<void>;
  /**
   * The label by which the input is found.
   */
  field: string;
  /** The button, or the way to it. */
  send: string | (() => Promise<void>);
  /** The method and the path. */
  to: string;
  /** Reads where it stands once it has arrived. */
  read?: () => Promise<unknown>;
  /** An ended session closes the form until somebody signs in, or means nothing to it. */
  whenExpired?: 'closed' | 'nothing';
  /** Learns by itself that its words have arrived although the answer was lost. */
  looksThemUp?: true;
};

/**
 * Shared by the paths and addresses of two forms, so that what they open, change and read back is
 * the same collection.
 */
const edited = collectionId('Three is enough');
/**
 * Gives back a function, not an answer: `arrives` calls it again on each try and needs a fresh
 * read every time.
 */
const from = (path: string) => () => apiGet(path);

/**
 * Opens the tickets themselves, since an appeal's words are looked for in the whole ticket. Only
 * the first five of the list are read, so a new one has to be among them.
 */
async function allTickets() {
  const { data } = (await apiGet('/support/tickets')) as { data: { content: { ticketId: string }[] } };
  return Promise.all(data.content.slice(0, 5).map(({ ticketId }) => apiGet(`/support/tickets/${ticketId}`)));
}

/** What couldn't be saved opens where its writer left it. */
async function firstStep() {
  // Either button shows that the steps have been drawn. With "Next" the name's step is already
  // open; with "Edit Name" the draft opened further on and has to go back first.
  const [edit] = await screen.findAllByRole('button', { name: /^(Next|Edit Name)$/ });
  if (edit?.props.accessibilityLabel === 'Edit Name') fireEvent.press(edit);
}

/** Through the steps of a collection. */
const throughTo = (last: string) => async () => {
  // The number of steps isn't fixed here: after each press it looks again whether the last button
  // is there. `press` waits for its button, while `queryByRole` only looks.
  while (!screen.queryByRole('button', { name: last })) await press(/^(Next|Review)$/);
  await press(last);
};

/**
 * Goes by the visible text instead of a button's name. The press climbs from the text to the
 * nearest parent that handles it.
 */
const tap = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!);

/**
 * The keys become the names of the tests. Without `as` a form is walked by `FREQUENT_WRITER`;
 * without `read` nothing is looked up at the backend, and the screen alone has to show the
 * outcome.
 */
const FORMS: Record<string, Form> = {
  'a message to support': {
    path: '/support/new',
    field: 'How can we help?',
    send: 'Send message',
    to: 'POST /support/tickets',
    read: from('/support/tickets'),
    looksThemUp: true,
  },
  'a reply to support': {
    path: '/support/tickets/ticket-1',
    field: 'Write a reply',
    send: 'Send',
    to: 'POST /support/tickets/ticket-1/messages',
    read: from('/support/tickets/ticket-1'),
    looksThemUp: true,
  },
  'an appeal': {
    path: '/community/statements',
    as: 'banned@lumora.example',
    // Takes the first appeal on the page, where `press` would take the last.
    open: async () => fireEvent.press((await screen.findAllByRole('button', { name: 'Appeal' }))[0]!),
    field: 'Why should we look at this again?',
    send: 'Send appeal',
    to: 'POST /support/tickets',
    read: allTickets,
    looksThemUp: true,
  },
  'a report about a title': {
    path: `/report?ref=${SHOWCASE.getOne}`,
    field: "What's the problem?",
    send: 'Send report',
    to: 'POST /reports',
    whenExpired: 'nothing',
  },
  'a report about a link': {
    path: `/report?ref=${SHOWCASE.getSeveral}&reference=${SHOWCASE.getSeveral}-source-0`,
    field: "What's wrong with this link?",
    send: 'Send report',
    to: `POST /library/handoff/${SHOWCASE.getSeveral}-source-0/report`,
    whenExpired: 'nothing',
  },
  'a name': {
    path: '/settings/account/profile',
    field: 'Display name',
    send: 'Save',
    to: 'PATCH /user/profile',
    read: from('/user/profile'),
    looksThemUp: true,
  },
  'a post': {
    path: '/community',
    open: () => press('Write a post'),
    field: 'Your post',
    send: 'Post',
    to: 'POST /community/posts',
    read: from('/community/posts?author=me'),
    whenExpired: 'closed',
    looksThemUp: true,
  },
  'a reply': {
    path: '/community/p/robot-hands',
    field: 'Your reply',
    send: 'Send',
    to: 'POST /community/posts/robot-hands/replies',
    read: from('/community/posts/robot-hands'),
    looksThemUp: true,
  },
  'an edited post': {
    path: '/community/p/my-clock',
    as: 'member@lumora.example',
    async open() {
      await press('More actions');
      await tap('Edit post');
    },
    field: 'Your post',
    send: 'Save',
    to: 'PATCH /community/posts/my-clock',
    read: from('/community/posts/my-clock'),
    looksThemUp: true,
  },
  'a request for a title': {
    path: '/community',
    async open() {
      await press('Write a post');
      await tap('Request');
    },
    field: 'Your post',
    send: 'Send request',
    to: 'POST /community/requests',
    read: from('/community/posts?author=me'),
    looksThemUp: true,
  },
  'a quick reply': {
    path: '/community/p/wanted-village',
    as: 'moderator@lumora.example',
    // The test body fills in only `field`, so the other input of this form gets its value here.
    async open() {
      await press('Quick replies');
      await press('Manage quick replies');
      fireEvent.changeText(await screen.findByLabelText('Name'), 'Pianos');
    },
    field: 'Text',
    send: 'Save',
    to: 'POST /community/staff/macros',
    // Its preview says the same once more.
    read: async () =>
      (await listCommunityQuickReplies('REQUEST', { locale: 'en' })).macros.map(({ phrasings }) => phrasings),
    looksThemUp: true,
  },
  'a report about a post': {
    path: '/community/p/robot-hands',
    async open() {
      await press('More actions');
      await tap('Report');
      await tap('Other');
    },
    field: "What's the problem?",
    send: 'Send report',
    to: 'POST /community/reports',
  },
  'a reason to delete a post': {
    path: '/community/p/my-clock',
    as: 'moderator@lumora.example',
    async open() {
      await press('More actions');
      await tap('Delete');
      await tap('Spam');
    },
    field: 'Note for the team',
    send: 'Delete',
    to: 'POST /community/staff/content/POST/my-clock/hide',
    // The post would be gone after it.
    whenExpired: 'nothing',
  },
  'a bio': {
    path: '/settings/account/profile',
    // Both names are needed: the stage with the ended session saves a bio, so the next one opens
    // the field with a bio in place.
    open: () => press(/^(Add a|Edit) bio$/),
    field: 'Bio',
    send: 'Save',
    to: 'PUT /community/me/bio',
    read: from('/community/me'),
  },
  'a note on a title': {
    path: `/collections/${edited}`,
    as: 'collector@lumora.example',
    async open() {
      await press('More actions');
      await tap('Edit note');
    },
    field: 'Note',
    send: 'Save note',
    to: `PATCH /library/collections/${edited}/members/${publicId('movie', 'the-lost-world')}`,
    read: from(`/library/collections/${edited}`),
  },
  'a new collection': {
    path: `/movie/${SHOWCASE.film}`,
    async open() {
      fireEvent.press((await screen.findAllByRole('button', { name: 'More actions' }))[0]!);
      await tap('Add to a collection');
      await press('New collection with this title');
      await firstStep();
    },
    field: 'Collection name',
    send: throughTo('Create collection'),
    to: 'POST /library/collections',
    read: from('/library/collections/mine'),
    looksThemUp: true,
  },
  'the name of a collection': {
    path: `/library/collections/${edited}/edit`,
    as: 'collector@lumora.example',
    open: firstStep,
    field: 'Collection name',
    send: throughTo('Save'),
    to: `PATCH /library/collections/${edited}`,
    read: from(`/library/collections/${edited}`),
  },
};

// Most of the app loads here, where no time limit runs.
getMockConfig('./src/routes');
// Each case is a whole walk.
jest.setTimeout(120_000);

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  communityAgeGateStore.markPassed();
});
// Timers still pending after one walk must not fire during the next.
afterEach(() => jest.clearAllTimers());

// The stages are a refusal, an ended session, a broken connection and a lost answer. All but the
// second run for every form.
test.each(Object.entries(FORMS))('%s is never lost, and arrives once', async (_, form) => {
  const account = form.as ?? FREQUENT_WRITER;
  // The mark is kept per user, so signing in has to come first: its answer holds the id.
  communityPushAskStore.markAsked((await signIn(account)).userId);
  // Home stands behind every page: drawing its rows would take longer than all the rest.
  await trouble({ kind: 'silent', path: '/catalog/home' });
  // The help page is the floor of the stack. `enter` pushes a form above it and `leave` comes back
  // down to it, so it has to be drawn before the first walk.
  renderRouter('./src/routes', { initialUrl: '/en/help' });
  await screen.findByText('Popular questions');

  const send = () => (typeof form.send === 'string' ? press(form.send) : form.send());
  // Counts words in a field as well as words shown as text; one place is enough.
  const isThere = (words: string) =>
    waitFor(() =>
      expect([...screen.queryAllByDisplayValue(words), ...screen.queryAllByText(words)]).not.toEqual([]),
    );
  const enter = async () => {
    act(() => router.push(`/en${form.path}`));
    await form.open?.();
  };
  // Takes away whatever was opened above the help page, so the next `enter` builds the form anew
  // and can't lean on what the old one held in memory.
  const leave = () => act(() => router.dismissTo('/en/help'));
  const write = async (words: string) => {
    leave();
    await enter();
    fireEvent.changeText(await screen.findByLabelText(form.field), words);
  };
  // "POST /support/tickets" becomes "POST" and "/support/tickets", so that a trouble hits this
  // form's own request and no other.
  const [method, to] = form.to.split(' ');
  // `times: 1` spends the trouble on one request, so the next attempt gets through.
  const meet = (kind: Trouble['kind'], details: object = {}) =>
    trouble({ kind, method, path: to, times: 1, ...details });
  // Cutting the answer at the words gives one part more than they occur: absent makes 1, once
  // makes 2, twice makes 3. Only 2 passes, so a duplicate fails like a loss. The sentences hold no
  // character that JSON would escape.
  const arrives = (words: string) =>
    waitFor(async () => {
      if (form.read) expect(JSON.stringify(await form.read()).split(words)).toHaveLength(2);
    });

  const refused = 'The first piano stops after ten minutes';
  await write(refused);
  // Has to be set before the send, or the request would pass untroubled.
  await meet('error', { status: 400, message: 'Not like this' });
  await send();
  await screen.findByText('Not like this');
  await isThere(refused);

  if (form.whenExpired !== 'nothing') {
    const expired = 'The second piano stops after ten minutes';
    await write(expired);
    // Ended only after the words are typed, so it is the send that runs into it.
    await control('/sessions', {}, 'DELETE');
    await send();
    // Over a sheet the sign-in opens at once; elsewhere a notice asks first.
    const isAsked = () => screen.queryByRole('button', { name: 'Not now' }) !== null;
    await waitFor(() => expect(isAsked() || screen.queryByTestId('auth-identifier')).toBeTruthy());
    if (isAsked()) {
      // A form that stays open must survive a "Not now" with its words, and sending again brings
      // the notice back for the "Sign in" below. A closed form has no field to look at until then.
      if (form.whenExpired !== 'closed') {
        await press('Not now');
        await isThere(expired);
        await send();
      }
      await press('Sign in');
    }
    fireEvent.changeText(await screen.findByTestId('auth-identifier'), account);
    fireEvent.press(screen.getByTestId('auth-continue'));
    // The arguments are evaluated in order: the message is fetched only when the input is there,
    // and so after the code was asked for.
    fireEvent.changeText(await screen.findByTestId('otp-input'), (await lastMessage()).code);
    fireEvent.press(await screen.findByTestId('auth-done'));
    // Nothing is sent again here: after the sign-in the interrupted words have to go out by
    // themselves.
    await arrives(expired);
  }

  const left = 'The third piano stops after ten minutes';
  await write(left);
  await meet('broken');
  await send();
  // Leaves without waiting for the outcome, so the failure has to be told on the help page.
  leave();
  await screen.findByText(/Something broke/);
  // Uses `enter`, not `write`: typing the words again would prove nothing about the kept draft.
  await enter();
  await isThere(left);

  await meet('lost');
  await send();
  // These forms get no second send, which could make a duplicate; they have to find their words
  // and take the notice away themselves.
  if (form.looksThemUp) {
    await arrives(left);
    return waitFor(() => expect(screen.queryByText('The answer got lost')).toBeNull());
  }
  await screen.findByText('The answer got lost');
  await isThere(left);
  await send();
  // The form lets go of its words only when a second request, if there was one, has been answered.
  if (method === 'POST') await waitFor(() => expect(screen.queryAllByDisplayValue(left)).toEqual([]));
  // Of the forms that come this far, those with a `read` use PUT or PATCH, where the same words
  // sent twice still stand there once. The POST forms have none, so for them the emptied field is
  // the proof.
  await arrives(left);
});
