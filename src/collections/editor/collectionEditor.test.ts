import { SHOWCASE } from '../../../backend/data/showcase';
import { signIn } from '../../../tools/jest/session';
import { takeCollectionEdited } from '../changes';
import { readable } from '../collectionAnswers';
import { createCollection, fetchCollectionCopy } from '../collectionsApi';
import { fetchContent, layOver, NO_CHANGES, saveChanges, type CollectionChanges } from './collectionEditor';

const { film, getOne, getSeveral, getNone, serial } = SHOWCASE;

/** A public collection that holds as few titles as it may. */
async function open() {
  await signIn();
  const titleRefs = [film, getOne, getSeveral];
  const sundays = { title: 'Sundays', description: null, privacy: 'PUBLIC', titleRefs } as const;
  const { id } = readable(await createCollection(sundays));
  const content = await fetchContent(id, {});
  const { publicMinimumMembers: floor } = await fetchCollectionCopy();
  return {
    id,
    edit: (changes: Partial<CollectionChanges>) =>
      layOver(content, { ...NO_CHANGES, ...changes }, floor, 'en'),
    save: (changes: Partial<CollectionChanges>) =>
      saveChanges(content, { ...NO_CHANGES, ...changes }, floor, 'en'),
  };
}

test('the choice follows the titles, until the member chooses', async () => {
  const { edit } = await open();
  const removed = new Set([film]);
  expect(edit({ removed })).toMatchObject({ privacy: 'PRIVATE', isAutoPrivate: true });
  expect(edit({ removed, staged: [serial] })).toMatchObject({ privacy: 'PUBLIC', isAutoPrivate: false });
  expect(edit({ removed, privacy: 'UNLISTED' })).toMatchObject({ privacy: 'UNLISTED', isAutoPrivate: false });
});

test('a save keeps what was refused, and all that would have come after it', async () => {
  const { id, save } = await open();
  const removed = new Set([film]);
  const { content, failure, left } = await save({ title: 'Mondays', staged: [getNone, 'gone'], removed });
  expect(failure).toEqual(new Error('2 could not be updated'));
  expect(left).toEqual({ ...NO_CHANGES, staged: ['gone'], removed });
  expect(content.collection.title).toBe('Mondays');
  expect(content.members.map((member) => member.id)).toEqual([film, getOne, getSeveral, getNone]);
  expect(takeCollectionEdited(id)).toBe(true);
});

test('a collection stays public until its titles have gone', async () => {
  const { save } = await open();
  jest.mocked(globalThis.fetch).mockClear();
  const { content, failure } = await save({ removed: new Set([film]) });
  expect(failure).toBeNull();
  const [, first] = jest.mocked(globalThis.fetch).mock.calls[0] ?? [];
  expect(JSON.parse(String(first?.body))).toEqual({ title: 'Sundays', description: '' });
  expect(content.collection).toMatchObject({ privacy: 'PRIVATE', memberCount: 2 });
});
