import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { SHOWCASE } from '../../../../backend/data/showcase';
import { trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { signIn } from '../../../../tools/jest/session';
import { communityAgeGateStore } from '../../../community/communityStorage';
import { AuthContext, GUEST_STATE, type AuthContextValue } from '../../../core/session/authContext';
import {
  CommunityDiscussionSection,
  discussionTotal,
  type CommunityDiscussionSectionProps,
} from './DiscussionSection';

const section = (
  auth: Partial<AuthContextValue> = {},
  props: Partial<CommunityDiscussionSectionProps> = {},
) => (
  <AuthContext value={{ ...GUEST_STATE, ...auth } as AuthContextValue}>
    <CommunityDiscussionSection
      locale="en"
      contentRef={`${SHOWCASE.film}-metropolis`}
      surface="title"
      guestAgeGate
      subject={{ title: 'Metropolis', year: 1927 }}
      {...props}
    />
  </AuthContext>
);

const path = `/community/titles/${SHOWCASE.film}/discussion`;

test('a guest confirms their age, reads the first posts, and is known after signing in', async () => {
  const onSurface = jest.fn();
  render(section({}, { onSurface }), { wrapper: InApp });
  expect(fetch).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText("I'm 13 or older"));
  await screen.findByText('Watch her hands');
  expect(screen.getByText('4 posts mention it')).toBeTruthy();
  // The fourth post is one click away, not on the page.
  expect(screen.queryByText(/for the first time last night/)).toBeNull();
  await waitFor(() => expect(onSurface).toHaveBeenLastCalledWith(expect.objectContaining({ totalCount: 4 })));

  const member = await signIn();
  await trouble({ kind: 'slow', delayMs: 20, path });
  screen.rerender(section({ status: 'authenticated', user: member }, { onSurface }));
  expect(screen.getByText('Watch her hands')).toBeTruthy();
  const forMembers = { composer: expect.objectContaining({ canPost: true }) };
  await waitFor(() => expect(onSurface).toHaveBeenLastCalledWith(expect.objectContaining(forMembers)));
  const heart = () => screen.getAllByTestId('community-reaction')[0]!;
  fireEvent.press(heart());
  expect(heart()).toBeSelected();
});

test('a failure says what happened and comes back with one press', async () => {
  communityAgeGateStore.markPassed();
  await trouble({ kind: 'limited', retryAfter: 50, path, times: 1 });
  render(section(), { wrapper: InApp });
  await screen.findByText('Too many requests. Try again in 50 seconds.');
  fireEvent.press(screen.getByText('Try again'));
  await screen.findByText('Watch her hands');
});

test('above posts that could not be read anew, "Try again" shows that it does', async () => {
  communityAgeGateStore.markPassed();
  render(section(), { wrapper: InApp });
  await screen.findByText('Watch her hands');
  await trouble({ kind: 'broken', path });
  screen.rerender(section({ status: 'authenticated', user: await signIn() }));
  await screen.findByText('Something broke');
  fireEvent.press(screen.getByText('Try again'));
  expect(screen.queryByText('Something broke')).toBeNull();
  expect(screen.getByText('Watch her hands')).toBeTruthy();
  await screen.findByText('Something broke');
});

test('an odd answer is an empty discussion', async () => {
  jest.mocked(fetch).mockImplementation(async () => Response.json({ items: 'none', totalCount: -3 }));
  render(section(), { wrapper: InApp });
  await screen.findByText('No posts about this title yet.');
  expect([discussionTotal(-3), discussionTotal('7'), discussionTotal(7)]).toEqual([null, null, 7]);
});
