import { fireEvent, render, screen } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { MyPostsScreen } from '../paneScreens';
import { ProfileRepliesPane } from './ProfileRepliesPane';
import { spokenReply } from './ProfileReplyRow';

test('a page that brings nothing is followed by the next', async () => {
  const wrapper = asMember(await signIn());
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ items: [], nextCursor: 'YWZ0ZXI6MA' }));
  render(<MyPostsScreen locale="en" />, { wrapper });
  await screen.findByText('He does not fall');
});

test('a failed page of one’s own posts comes back with one press', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const wrapper = asMember(await signIn());
  jest.mocked(fetch).mockResolvedValueOnce(Response.json(null));
  render(<MyPostsScreen locale="en" />, { wrapper });
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByText('He does not fall');
});

const openReplies = (props: Partial<Parameters<typeof ProfileRepliesPane>[0]> = {}) => {
  const onOpenReply = jest.fn();
  render(
    <ProfileRepliesPane
      locale="en"
      handle="saturday-matinee"
      isOwner={false}
      onOpenReply={onOpenReply}
      {...props}
    />,
    { wrapper: InApp },
  );
  return onOpenReply;
};

test('a reply to a covered post is covered, and pressing the cover opens no thread', async () => {
  const onOpenReply = openReplies();
  const target = await screen.findByRole('link', { name: /^Replying to About the flood/ });
  expect(target).not.toHaveAccessibleName(/cold water/);
  expect(screen.queryByText(/cold water/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /^Show/ }));
  screen.getByText(/cold water/);
  expect(onOpenReply).not.toHaveBeenCalled();
  fireEvent.press(target);
  expect(onOpenReply).toHaveBeenCalledWith('heart-machine', 'heart-machine-1');
});

test.each([
  [false, 'No replies yet.', 0],
  [true, "You haven't replied yet", 1],
])('without replies, the owner (%s) reads %j', async (isOwner, words, invitations) => {
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ items: [], nextCursor: null }));
  openReplies({ isOwner });
  await screen.findByText(words);
  expect(screen.queryAllByRole('button', { name: 'Open the community' })).toHaveLength(invitations);
});

test.each([
  [{ timeLabel: null, body: null, likes: null }, 'Replying to Noir'],
  [{ timeLabel: 'now', body: '\n  Is it?\nYes', likes: '1 like' }, 'Replying to Noir, now: Is it? 1 like'],
  [{ timeLabel: 'now', body: 'It is', likes: '2 likes' }, 'Replying to Noir, now: It is. 2 likes'],
])('%j is spoken as %j', (reply, spoken) => {
  expect(spokenReply({ replyingTo: 'Replying to Noir', ...reply })).toBe(spoken);
});
