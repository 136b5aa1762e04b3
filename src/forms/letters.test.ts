import type { IsNew } from '../core/api/sendOnce';
import { letIn } from '../core/session/holder';
import { forgetLetter, keepLetter, letterAt } from './letters';

const HERE = { owner: null, place: 'here' };

test('a letter begins anew as soon as it has arrived, and may say the same again', async () => {
  const letter = letterAt(HERE, { text: '' }, false);
  letter.change({ text: 'Thanks' });
  await letter.deliver(HERE, async ({ text }, { once }) => {
    await once(text, async () => ({}), { find: async () => undefined, tell: () => undefined });
    expect(letter.isBegun()).toBe(false);
    // Its photos are still on their way.
    letter.change({ text: 'Thanks' });
  });
  expect(letter.state.get().words).toEqual({ text: 'Thanks' });
});

test('the same words a second time are never taken for the first, and what is found is told like what is sent', async () => {
  const there: { id: string; createdAt: string }[] = [];
  const arrive = () => {
    const message = { id: `message-${there.length}`, createdAt: new Date().toISOString() };
    there.push(message);
    return message;
  };
  const tell = jest.fn();
  const say = (post: () => Promise<{ id: string }>) => {
    // Each time on a page of its own.
    const letter = letterAt(HERE, { text: 'Thanks' }, false);
    const find = async (isNew: IsNew) => there.find(isNew);
    return letter.deliver(HERE, ({ text }, { once }) => once(text, post, { find, tell }));
  };
  const fail = async () => Promise.reject(new Error('no answer'));

  await say(async () => arrive());
  await expect(say(fail)).rejects.toThrow();
  await say(async () => arrive());
  expect(there).toHaveLength(2);
  expect(tell).not.toHaveBeenCalled();

  await expect(say(() => (arrive(), fail()))).rejects.toThrow();
  await say(async () => arrive());
  expect(there).toHaveLength(3);
  expect(tell).toHaveBeenCalledTimes(1);
});

test('a guest who signs in takes their words along, over those that they had written there as a member', () => {
  const theirs = { owner: 'rosa', place: 'here' };
  const asMember = letterAt(theirs, { text: '' }, false);
  keepLetter(theirs, asMember);
  const asGuest = letterAt(HERE, { text: '' }, false);
  keepLetter(HERE, asGuest);
  letIn('rosa');
  expect(letterAt(theirs, { text: '' }, false)).toBe(asGuest);
  forgetLetter(asGuest);
  expect(letterAt(theirs, { text: '' }, false)).toBe(asMember);
});
