import { SHOWCASE } from '../../../backend/data/showcase';
import { signIn } from '../../../tools/jest/session';
import { takeCollectionEdited } from '../changes';
import { readable } from '../collectionAnswers';
import { createCollection, fetchAllCollectionMembers, fetchCollectionCopy } from '../collectionsApi';
import { createCollectionEditor } from './collectionEditor';

const { film, getOne, getSeveral, getNone, serial } = SHOWCASE;

/** A public collection that holds as few titles as it may. */
async function open() {
  await signIn();
  const titleRefs = [film, getOne, getSeveral];
  const sundays = { title: 'Sundays', description: null, privacy: 'PUBLIC', titleRefs } as const;
  const { id } = readable(await createCollection(sundays));
  return createCollectionEditor(await fetchCollectionCopy(), await fetchAllCollectionMembers(id), 'en');
}

test('the choice follows the titles, until the member chooses', async () => {
  const editor = await open();
  const privacyWith = (removed: string[], staged: string[] = []) => {
    editor.change({ removed: new Set(removed), staged });
    return editor.store.get().privacy;
  };
  expect([privacyWith([film]), privacyWith([film], [serial]), privacyWith([film])]).toEqual([
    'PRIVATE',
    'PUBLIC',
    'PRIVATE',
  ]);
  editor.pickPrivacy('PRIVATE');
  expect(privacyWith([])).toBe('PRIVATE');
});

test('a save keeps what was refused, and all that would have come after it', async () => {
  const editor = await open();
  editor.change({ title: 'Mondays', staged: [getNone, 'gone'], removed: new Set([film]) });
  expect(await editor.save()).toBe('2 could not be updated');
  const { title, held, staged, removed, stored } = editor.store.get();
  expect({ title, held, staged, removed: [...removed] }).toEqual({
    title: 'Mondays',
    held: [film, getOne, getSeveral, getNone],
    staged: ['gone'],
    removed: [film],
  });
  expect(takeCollectionEdited(stored.id)).toBe(true);
});

test('a collection stays public until its titles have gone', async () => {
  const editor = await open();
  editor.change({ removed: new Set([film]) });
  jest.mocked(globalThis.fetch).mockClear();
  expect(await editor.save()).toBeNull();
  const [, first] = jest.mocked(globalThis.fetch).mock.calls[0] ?? [];
  expect(JSON.parse(String(first?.body))).toEqual({ title: 'Sundays', description: '' });
  expect(editor.store.get().stored).toMatchObject({ privacy: 'PRIVATE', memberCount: 2 });
});
