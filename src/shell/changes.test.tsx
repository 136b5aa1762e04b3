/*
 * Checks that lists, counts and pages which are already drawn follow a change made elsewhere: a
 * block, a mute, a deletion, a new post, or a save that is still under way. Nearly all tests draw
 * their screens through openBehind, make the change with the client functions and then look at
 * what is left. Where comeBack is called matters: what is expected before it has to happen without
 * the screen being focused again. The last test draws one page twice instead.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { ReactNode } from 'react';
import { Alert } from 'react-native';

import { collectionId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { asMember } from '../../tools/jest/asMember';
import { trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { CommunityDiscussionSection } from '../catalogue/record/discussion/DiscussionSection';
import { AppearsInCollections } from '../catalogue/record/sections/AppearsInCollections';
import { ScreenRoleProvider } from '../chrome/screen/screenRoles';
import { CollectionsBrowseScreen } from '../collections/browse/CollectionsBrowseScreen';
import { deleteCollection } from '../collections/collectionsApi';
import { CollectionDetailScreen } from '../collections/detail/CollectionDetailScreen';
import { MyCollectionsPane } from '../collections/mine/MyCollectionsPane';
import { CommunityStaffShellProvider } from '../community/CommunityStaffShellProvider';
import { CommunityFeedScreen } from '../community/feed/CommunityFeedScreen';
import { CommunityPostMenuHost } from '../community/menu/CommunityPostMenuHost';
import { createRelationship, removeRelationship } from '../community/model/client/relationships';
import {
  createCommunityPost,
  replyToCommunityPost,
  withdrawCommunityPost,
} from '../community/model/client/writes';
import { checkPost } from '../community/postChanges';
import { CommunitySearchScreen } from '../community/search/CommunitySearchScreen';
import { CommunityThreadScreen } from '../community/thread/ThreadScreen';
import { MyListScreen } from '../library/hub/MyListScreen';
import { MyPostsPane } from '../library/profile/MyPostsPane';
import { ProfileRepliesPane } from '../library/profile/ProfileRepliesPane';
import { ProfilePostsPane } from '../members/ProfilePostsPane';
import { NotificationCenterScreen } from '../notifications/NotificationCenterScreen';
import { EmailsScreen } from '../settings/account/contacts/ContactsScreen';
import { RelationshipsScreen } from '../settings/member/RelationshipsScreen';
import { SessionsScreen } from '../settings/security/SessionsScreen';

/** The screens stand behind another page until the answered function is called. */
async function openBehind(account: string, screens: ReactNode) {
  // Holds the focus listeners that are subscribed right now; one that unsubscribes is no longer
  // called by comeBack.
  const returns = new Set<() => void>();
  let isFocused = false;
  // Stands in for the navigation object. Listeners for events other than focus are accepted but
  // never called.
  const handle = {
    setOptions: () => {},
    // Reads the variable at the time of the call, so the same handle says false at first and true
    // after comeBack.
    isFocused: () => isFocused,
    addListener(event: string, listener: () => void) {
      if (event === 'focus') returns.add(listener);
      return () => void returns.delete(listener);
    },
  };
  const Screens = () => (
    <ScreenRoleProvider role="pushed" header={handle}>
      <CommunityStaffShellProvider value={{ requestsEnabled: true }}>{screens}</CommunityStaffShellProvider>
    </ScreenRoleProvider>
  );
  // The sign-in has to be over before the first drawing, because its result makes the wrapper that
  // the screens are drawn in.
  renderRouter({ index: Screens }, { wrapper: asMember(await signIn(account)) });
  return () => {
    // Set before the listeners run, so that one which asks isFocused already hears true. The act
    // around them lets the state they change be drawn before the test goes on.
    isFocused = true;
    act(() => returns.forEach((comeBack) => comeBack()));
  };
}

test('a blocked member’s posts go from every open list at once, and come back with the end of the block', async () => {
  const comeBack = await openBehind(
    'member@lumora.example',
    <>
      <CommunityFeedScreen locale="en" filterParams={{}} onOpenThread={() => {}} onOpenRecord={() => {}} />
      <CommunitySearchScreen locale="en" initialQuery="shadow" />
      <CommunityDiscussionSection
        locale="en"
        contentRef={SHOWCASE.film}
        surface="title"
        subject={{ title: 'Metropolis', year: 1927 }}
      />
    </>,
  );
  // Three is the count over the feed, the search and the discussion together; waiting for it makes
  // sure that all have loaded before the block.
  await waitFor(() => expect(screen.getAllByText('Balkon, links')).toHaveLength(3));
  // Taken after the lists have loaded, so that only requests caused by the block count from here.
  const asked = jest.mocked(fetch).mock.calls.length;
  // The handle is written with an @ and a capital, and must still match the author of the posts.
  await act(() => createRelationship('block', '@Balcony'));
  // Looked at once, without waiting and before comeBack: the posts have to be gone by the time the
  // block is made.
  expect(screen.queryAllByText('Balkon, links')).toEqual([]);
  // Another post stays, which shows that the lists were filtered and not just emptied.
  expect(screen.getAllByText('Watch her hands')).toHaveLength(2);
  // One request more is the room for the block itself. A list that loaded again to lose the posts
  // would make it two or more.
  expect(fetch).toHaveBeenCalledTimes(asked + 1);
  await act(() => removeRelationship('block', '@Balcony'));
  // Filtered posts can't be relied on to return by themselves, so they are expected only after the
  // screens have the focus again.
  comeBack();
  await waitFor(() => expect(screen.getAllByText('Balkon, links')).toHaveLength(3));
});

test('the page of a blocked member fills with the end of the block', async () => {
  await signIn();
  // Made before the pane is drawn, so that its first load already meets the block.
  await createRelationship('block', 'balcony');
  const comeBack = await openBehind(
    'member@lumora.example',
    <ProfilePostsPane locale="en" handle="balcony" onOpenThread={() => {}} />,
  );
  // Without this wait the block could end before the pane was ever empty, and the test would pass
  // without a refill.
  await screen.findByTestId('profile-posts-empty');
  await act(() => removeRelationship('block', 'balcony'));
  comeBack();
  await screen.findByText('The shadow on the stairs');
});

test('whom a member muted on a page above stands among the muted on return', async () => {
  const comeBack = await openBehind('member@lumora.example', <RelationshipsScreen locale="en" />);
  // The screen has to be drawn before the mute is made; otherwise its first load could already
  // contain the new entry.
  await screen.findByTestId('relationships-mute-handle');
  await act(() => createRelationship('mute', 'balcony'));
  comeBack();
  await screen.findByRole('button', { name: 'Unmute' });
});

test('a deleted reply is gone from where lists quote it', async () => {
  // Answers each alert at once by pressing its last button, so the confirming button has to stand
  // last.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  const member = await signIn();
  // Only the id and the author are given, since the menu is drawn here apart from the lists that
  // show the reply.
  const reply = { id: 'left-behind-1', author: { handle: member.username } };
  await openBehind(
    'member@lumora.example',
    <>
      <CommunityDiscussionSection
        locale="en"
        contentRef={SHOWCASE.getNone}
        surface="title"
        subject={{ title: 'Sunrise', year: 1927 }}
      />
      <ProfileRepliesPane locale="en" handle={member.username ?? ''} isOwner onOpenReply={() => {}} />
      <CommunityPostMenuHost locale="en" viewerSignedIn>
        {(_, menuForReply) => menuForReply({ reply, isMine: true, viewerKnown: true, reload: () => {} })}
      </CommunityPostMenuHost>
    </>,
  );
  const words = 'We danced in the aisle.';
  // Once in the discussion and once among the member's replies: two lists that don't know of each
  // other.
  await waitFor(() => expect(screen.getAllByText(words)).toHaveLength(2));
  // The menu host is drawn last, so the last button of that name is its own and not one of a post
  // above.
  fireEvent.press(screen.getAllByRole('button', { name: 'More actions' }).at(-1)!);
  fireEvent.press(screen.getByText('Delete'));
  // comeBack is never called here, so both lists must drop the reply while they are still behind.
  await waitFor(() => expect(screen.queryAllByText(words)).toEqual([]));
});

test('a deleted post is no longer found', async () => {
  await openBehind('member@lumora.example', <CommunitySearchScreen locale="en" initialQuery="mattress" />);
  await screen.findByText('He does not fall');
  await act(() => withdrawCommunityPost('my-clock'));
  // The check follows the withdrawal, so that it meets a post that is already gone. The search is
  // then expected to have dropped it without a new focus.
  await act(() => checkPost('my-clock', 'Test'));
  expect(screen.queryByText('He does not fall')).toBeNull();
});

test('a deleted collection is gone from every page below, also where nobody has been before', async () => {
  // The pane of the member's own collections is drawn twice, so that two copies of one list have
  // to follow the same deletion.
  const comeBack = await openBehind(
    'collector@lumora.example',
    <>
      <MyListScreen locale="en" />
      <MyCollectionsPane locale="en" enabled />
      <MyCollectionsPane locale="en" enabled />
      <CollectionsBrowseScreen locale="en" />
      <AppearsInCollections
        locale="en"
        catalogRef={SHOWCASE.muchCollected}
        previewLimit={9}
        allCollectionsHref="/"
      />
    </>,
  );
  const title = 'Three is enough';
  // Five components are drawn and five titles awaited, so the deletion starts only when the
  // collection shows throughout.
  await waitFor(() => expect(screen.getAllByText(title)).toHaveLength(5));
  await act(() => deleteCollection(collectionId(title)));
  comeBack();
  await waitFor(() => expect(screen.queryAllByText(title)).toEqual([]));
  // The number on the button has to follow as well; rows that vanish above an old count would not
  // be enough.
  await screen.findByRole('button', { name: 'Collections, 12' });
});

test('what a member writes is listed and counted where they are by the time it is saved', async () => {
  const { username } = await signIn();
  const comeBack = await openBehind(
    'member@lumora.example',
    <>
      <MyListScreen locale="en" />
      <MyPostsPane locale="en" enabled onOpenThread={() => {}} />
      <ProfileRepliesPane locale="en" handle={username ?? ''} isOwner onOpenReply={() => {}} />
    </>,
  );
  await screen.findByText('He does not fall');
  await screen.findByText('We danced in the aisle.');
  // Called before anything is written: the screens are in front from here on, and no later focus
  // event can bring the new entries in.
  comeBack();
  // Three posts are the starting point; the one written below has to make it four.
  await screen.findByRole('button', { name: 'Posts, 3' });
  const post = { flair: 'DISCUSSION', headline: null, spoiler: false, references: null };
  const body = 'The pianist never looked up.';
  // Post and reply carry different idempotency keys, so that the second can't be taken for a
  // repeat of the first.
  await act(() => createCommunityPost({ ...post, body, idempotencyKey: 'post' }));
  await act(() => replyToCommunityPost('robot-hands', { body: 'And her eyes.', idempotencyKey: 'reply' }));
  await screen.findByText(body);
  await screen.findByText('And her eyes.');
  await screen.findByRole('button', { name: 'Posts, 4' });
  await screen.findByRole('button', { name: 'Replies, 3' });
});

test('a thread follows a block from the page above it, also one that lands after the way back', async () => {
  const onLeave = jest.fn();
  const comeBack = await openBehind(
    'member@lumora.example',
    <CommunityThreadScreen locale="en" postId="robot-hands" onOpenRecord={() => {}} onLeave={onLeave} />,
  );
  await screen.findByText('Told you!');
  // The thread has the focus again before the first block is made, so it can't learn of the block
  // by being returned to.
  comeBack();
  await act(() => createRelationship('block', 'late-show'));
  expect(screen.queryByText('Told you!')).toBeNull();
  // The reply leaves the count as well as the page, and the thread itself stays open.
  expect(screen.getByText('Replies · 2')).toBeOnTheScreen();
  // This second block closes the thread. One call is expected over both blocks, so the first must
  // not have asked to leave.
  await act(() => createRelationship('block', 'saturday-matinee'));
  expect(onLeave).toHaveBeenCalledTimes(1);
});

// Each row names a text that has to vanish, the button that causes it, and the page. In the last
// row they are the same, because the button itself goes away.
test.each([
  ['5 of 5 email addresses', 'Remove', <EmailsScreen key="emails" locale="en" topInset={0} />],
  ['4 active sessions', 'Sign out', <SessionsScreen key="sessions" locale="en" topInset={0} />],
  [
    '412 saves',
    'Save',
    <CollectionDetailScreen
      key="collection"
      locale="en"
      collectionId={collectionId('shadows-on-the-wall')}
    />,
  ],
  ['Mark all as read', 'Mark all as read', <NotificationCenterScreen key="notifications" locale="en" />],
])('a page that is opened again before its change is saved follows it: no %s', async (before, name, page) => {
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  // Only the notifications row has equal texts and takes the first account. For the emails,
  // 'Remove' differs from '5 of 5 email addresses', so the second is used.
  const account = name === before ? 'regular@lumora.example' : 'five@lumora.example';
  const wrapper = asMember(await signIn(account));
  const visit = render(page, { wrapper });
  const [button] = await screen.findAllByRole('button', { name });
  // Slows the writing methods by 200 ms and names no GET, so the second visit can read the old
  // state while the save is still on its way.
  for (const method of ['DELETE', 'PATCH', 'PUT']) await trouble({ kind: 'slow', method, delayMs: 200 });
  await act(async () => fireEvent.press(button!));
  // Goes away with the save unfinished, so its result can't reach the page through the component
  // that started it.
  visit.unmount();
  render(page, { wrapper });
  // The old text must be seen first. Without this line the next one would pass at once on a page
  // that is still loading.
  await screen.findByText(before);
  await waitFor(() => expect(screen.queryByText(before)).toBeNull());
});
