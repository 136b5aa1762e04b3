import { fireEvent, render, screen } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { CommunityActivityScreen } from './CommunityActivityScreen';

const open = async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  render(<CommunityActivityScreen locale="en" isSignedIn />, { wrapper });
};

test('an empty page is followed by the next, and a title that is gone has no name', async () => {
  await open();
  await screen.findAllByText(/^started a collection · Shadows on the wall/);
  fireEvent.press(screen.getByRole('radio', { name: 'You' }));
  await screen.findAllByText(/· Three is enough/);
});

test('a position that the backend has forgotten starts the list again', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const item = (id: string) => ({ id, verb: 'LISTED', objectName: id, objectKind: 'COLLECTION' });
  await open();
  await screen.findAllByText(/Shadows on the wall/);
  jest
    .mocked(fetch)
    .mockResolvedValueOnce(Response.json({ items: [item('Old')], nextCursor: 'worn-out' }))
    .mockResolvedValueOnce(Response.json({ metadata: { errorCode: 'CURSOR_INVALID' } }, { status: 400 }))
    .mockResolvedValueOnce(Response.json({ items: [item('New'), item('New')], nextCursor: null }));
  fireEvent.press(screen.getByRole('radio', { name: 'Everyone' }));
  await screen.findByText('published a list · New');
  expect(screen.queryByText('published a list · Old')).toBeNull();
});

test('a backend that forgets every position isn’t asked without end', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await open();
  await screen.findAllByText(/Shadows on the wall/);
  const page = { items: [{ id: 'one', verb: 'LISTED', objectName: 'One' }], nextCursor: 'worn-out' };
  const refusal = { message: 'Start again.', metadata: { errorCode: 'CURSOR_INVALID' } };
  const ask = jest
    .mocked(fetch)
    .mockClear()
    .mockImplementation(async (url) =>
      String(url).includes('cursor') ? Response.json(refusal, { status: 400 }) : Response.json(page),
    );
  fireEvent.press(screen.getByRole('radio', { name: 'Everyone' }));
  await screen.findByText('Start again.');
  screen.getByText('published a list · One');
  expect(ask).toHaveBeenCalledTimes(4);
});
