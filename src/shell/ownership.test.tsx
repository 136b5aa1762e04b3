/*
 * Checks what is left of a person on a phone after they go, and who finds it. Each entry of `KEPT`
 * puts something away, looks for it later, and says for whom it should remain. The tests draw the
 * real auth provider, sign one member in, let them leave in each way and hand the phone to the
 * next holder. Further tests cover a member who replaces another without a departure, a guest who
 * signs in, and a sign-in without a name.
 */
import { act, render, waitFor } from '@testing-library/react-native';
import { useState, type ReactNode } from 'react';

import { SHOWCASE } from '../../backend/data/showcase';
import { control, trouble } from '../../tools/jest/control';
import { InApp } from '../../tools/jest/inApp';
import { signIn } from '../../tools/jest/session';
import { AuthProvider } from '../auth/AuthProvider';
import { useCommunityDraft } from '../community/compose/useCommunityDraft';
import { apiPut } from '../core/api/apiClient';
import { useAuth, type AuthContextValue } from '../core/session/authContext';
import { clearSession } from '../core/session/sessionCookie';
import { notifySessionReset } from '../core/session/sessionReset';
import { usePageMember } from '../core/session/usePageMember';
import { noteRecentSearch, recentSearches } from '../explore/recentSearches';
import { useLetter } from '../forms/useLetter';
import { marksSeen, titleMarked } from '../titles/marks/titleMarked';
import { noteRecordTitle, recordTitleHint } from '../titles/titleHints';
import { useParkedAction } from './notices/useParkedAction';

const FILM = SHOWCASE.film;

/** How somebody leaves the phone. */
const WAYS = ['signs out', 'loses the session', 'loses it, and wants no other'] as const;
type Way = (typeof WAYS)[number];

/** Who holds it then. A guest signs in as somebody else later. */
const NEXT = ['they', 'somebody else', 'a guest'] as const;
type Next = (typeof NEXT)[number];

/**
 * What `openPhone` returns, so the entries below can draw a page and reach the state on top of it.
 */
type Phone = ReturnType<typeof openPhone>;

/** What is kept of a person: how it gets there, whether whoever holds the phone finds it, and who should. */
type Kept = {
  keep: (phone: Phone) => void | Promise<void>;
  isFound: (phone: Phone) => boolean | Promise<boolean>;
  /**
   * The expected result, which `CASES` turns into "finds" or "never finds".
   */
  staysFor: (next: Next, way: Way) => boolean;
};

const onlyTheirs = (next: Next) => next === 'they';
const nobodys = () => false;

const KEPT: Record<string, Kept> = {
  'words in a form': {
    // The form is closed again after the change, so what `isFound` sees must have been kept
    // outside the page.
    keep: ({ open }) => open(useForm, (form) => form.change({ text: 'Mine' })),
    isFound: ({ open }) => open(useForm, (form) => form.words.text === 'Mine'),
    staysFor: onlyTheirs,
  },
  'a draft in the forum': {
    keep: ({ open }) => open(useDraft, (draft) => draft.save({ body: 'Mine' })),
    isFound: ({ open }) => open(useDraft, (draft) => draft.restored === 'Mine'),
    staysFor: onlyTheirs,
  },
  'an action that waits for a sign-in': {
    keep: ({ seen }) => seen.parked.park(action),
    // Parking runs nothing by itself: the sign-in has to be noted and a drawing has to follow.
    // With a guest the status isn't authenticated, so the action stays where it is.
    isFound({ seen, redraw }) {
      seen.parked.noteSignIn();
      redraw();
      return action.mock.calls.length > 0;
    },
    // A lost session leaves the turn open for the same member, while signing out ends it. So
    // "they" find the action after "loses the session" but not after "signs out".
    staysFor: (next, way) => next === 'they' && way !== 'signs out',
  },
  'a write whose answer comes late': {
    keep() {
      // Forgets the calls of the sign-in, or the wait below would end before the write was sent.
      // The implementation stays, and the next line picks it up.
      jest.mocked(fetch).mockClear();
      const backend = jest.mocked(fetch).getMockImplementation()!;
      const isDue = new Promise<void>((resolve) => (answerNow = resolve));
      // Holds back only the next request. The backend has done the write by then; just its answer
      // is late.
      jest.mocked(fetch).mockImplementationOnce(async (...request) => {
        const answer = await backend(...request);
        await isDue;
        return answer;
      });
      // The mark is set only if the write succeeds. A refused one ends quietly, so `isFound` can
      // wait for `late` without throwing.
      late = apiPut(`/library/watchlist/${FILM}`).then(
        () => titleMarked.tell(FILM, { inWatchlist: true }),
        () => undefined,
      );
      return waitFor(() => expect(fetch).toHaveBeenCalled());
    },
    async isFound() {
      answerNow();
      await late;
      return marksSeen(FILM).inWatchlist === true;
    },
    // A guest counts too: when the session was lost and nobody else has come, the late answer
    // still sets the mark.
    staysFor: (next, way) => next !== 'somebody else' && way !== 'signs out',
  },
  'the marks of titles': {
    keep: () => titleMarked.tell(FILM, { inWatchlist: true }),
    isFound: () => marksSeen(FILM).inWatchlist === true,
    staysFor: nobodys,
  },
  'the last searches': {
    keep: () => noteRecentSearch('caligari'),
    isFound: () => recentSearches().includes('caligari'),
    staysFor: nobodys,
  },
  'the name of a page': {
    keep: () => noteRecordTitle('/collections/c-1', 'Films for nobody else'),
    isFound: () => recordTitleHint('c-1') !== null,
    staysFor: nobodys,
  },
};

/**
 * Set by `keep` and used by `isFound` of the late write, which share nothing else.
 */
let late: Promise<unknown>;
let answerNow = () => {};
const action = jest.fn();

function useForm() {
  return useLetter({
    place: 'form',
    start: { text: '' },
    keepsUnsent: true,
    send: async () => undefined,
    failureText: String,
  });
}

/**
 * Keeps what `onRestore` hands over in state, because a draft is given back through that call and
 * not as a return value.
 */
function useDraft() {
  const { id: viewerId } = usePageMember();
  const [restored, setRestored] = useState<string>();
  const draft = useCommunityDraft({
    viewerId,
    surface: 'reply:robot-hands',
    onRestore: ({ body }) => setRestored(body),
  });
  return { save: draft.save, restored };
}

/** The app, with whoever is signed in, and a page that opens and closes again. */
function openPhone() {
  // Changed from outside React, so it takes effect only with `redraw`.
  let page: ReactNode = null;
  // Filled at each drawing, so it holds the values of the latest one; read it anew and don't keep
  // its parts.
  const seen = {} as { auth: AuthContextValue; parked: ReturnType<typeof useParkedAction> };
  const App = () => {
    Object.assign(seen, { auth: useAuth(), parked: useParkedAction() });
    return page;
  };
  // Makes new elements each time: React could skip an element it has drawn already, and `page`
  // would not change. `App` itself stays the same component and keeps its state.
  const app = () => (
    <InApp>
      <AuthProvider locale="en" navigate={() => {}}>
        <App />
      </AuthProvider>
    </InApp>
  );
  const { rerender } = render(app());
  const redraw = () => rerender(app());
  return {
    seen,
    redraw,
    open<Hook, Answer>(usePage: () => Hook, use: (hook: Hook) => Answer): Answer {
      const drawn = {} as { page: Hook };
      // A new component for each opening, so no state is carried over from the last one.
      const Page = () => {
        Object.assign(drawn, { page: usePage() });
        return null;
      };
      page = <Page />;
      redraw();
      let answer: Answer | undefined;
      // Runs on the page as last drawn, after its effects. The answer is taken at that moment,
      // before anything `use` changes is drawn.
      act(() => void (answer = use(drawn.page)));
      page = null;
      redraw();
      return answer as Answer;
    },
  };
}

async function arrive({ seen }: Phone, email: string) {
  const { userId } = await signIn(email);
  await act(() => seen.auth.completeLogin({ userId }));
  await waitFor(() => expect(seen.auth.status).toBe('authenticated'));
}

/**
 * Signing out goes through the app. In the other two ways the sessions end at the backend, and the
 * app learns of it only by asking for the user again.
 */
async function leave({ seen }: Phone, way: Way) {
  if (way === 'signs out') return act(() => seen.auth.signOut());
  await control('/sessions', {}, 'DELETE');
  await act(() => seen.auth.refreshUser());
  await waitFor(() => expect(seen.auth.errorKind).toBe('unauthorized'));
  // Clearing the error is what turns down another sign-in; it is all that sets this way apart from
  // the one before.
  if (way === 'loses it, and wants no other') act(() => seen.auth.clearError());
}

const ADA = 'member@lumora.example';
const BOB = 'collector@lumora.example';

// The stores and `action` live outside the drawn app, so they would carry over from case to case.
beforeEach(async () => {
  action.mockClear();
  await clearSession();
  notifySessionReset();
});

/**
 * Each thing is tried with three ways and three holders: nine cases for each, 63 for the seven
 * entries.
 */
const CASES = Object.entries(KEPT).flatMap(([name, kept]) =>
  WAYS.flatMap((way) =>
    NEXT.map((next) => [name, way, next, kept.staysFor(next, way) ? 'finds' : 'never finds', kept] as const),
  ),
);

test.each(CASES)('%s: after its owner %s, %s %s it', async (_, way, next, finds, kept) => {
  const phone = openPhone();
  await waitFor(() => expect(phone.seen.auth.isInitializing).toBe(false));
  await arrive(phone, ADA);
  await kept.keep(phone);
  await leave(phone, way);
  if (next !== 'a guest') await arrive(phone, next === 'they' ? ADA : BOB);
  expect(await kept.isFound(phone)).toBe(finds === 'finds');
});

test.each(Object.entries(KEPT))(
  '%s: hidden also from somebody who is signed in over its owner',
  async (_, kept) => {
    const phone = openPhone();
    await waitFor(() => expect(phone.seen.auth.isInitializing).toBe(false));
    await arrive(phone, ADA);
    // Nobody leaves in between: the second member comes while the first is still signed in.
    await kept.keep(phone);
    // As by a provider whose answer comes late.
    await arrive(phone, BOB);
    expect(await kept.isFound(phone)).toBe(false);
  },
);

test('what a guest began is theirs when they sign in, and leaves with them', async () => {
  const phone = openPhone();
  await waitFor(() => expect(phone.seen.auth.isInitializing).toBe(false));
  const { keep, isFound } = KEPT['words in a form']!;
  await keep(phone);
  await arrive(phone, ADA);
  expect(await isFound(phone)).toBe(true);
  await leave(phone, 'signs out');
  expect(await isFound(phone)).toBe(false);
  await arrive(phone, BOB);
  expect(await isFound(phone)).toBe(false);
  // Signing out hid the words but didn't delete them: their owner finds them again, even after
  // somebody else was there.
  await arrive(phone, ADA);
  expect(await isFound(phone)).toBe(true);
});

test('a sign-in that doesn’t say who it is lets nobody in as the last member', async () => {
  const phone = openPhone();
  await waitFor(() => expect(phone.seen.auth.isInitializing).toBe(false));
  await arrive(phone, ADA);
  const { keep, isFound } = KEPT['words in a form']!;
  await keep(phone);
  await leave(phone, 'loses the session');
  await signIn(BOB);
  // The first questions about who is signed in fail, which leaves a time in which the app has a
  // session but no member.
  await trouble({ kind: 'broken', path: '/auth/me', times: 2 });
  await act(() => phone.seen.auth.completeLogin({}));
  // Until the member is known, the last one must not be assumed, so the words stay hidden here and
  // also once the answer has come.
  expect(phone.seen.auth).toMatchObject({ status: 'loading', user: null });
  expect(await isFound(phone)).toBe(false);
  await waitFor(() => expect(phone.seen.auth.status).toBe('authenticated'), { timeout: 10_000 });
  expect(await isFound(phone)).toBe(false);
});
