import { collectionId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { signIn } from '../../tools/jest/session';
import { collectionsChangedVersion } from './changes';
import { readable } from './collectionAnswers';
import {
  acceptCollectionSuggestion,
  addCollectionMember,
  browseCollections,
  bulkUpdateCollectionMembers,
  createCollection,
  deleteCollection,
  dismissCollectionSuggestion,
  fetchAllCollectionMembers,
  fetchAllMyCollections,
  fetchCollection,
  fetchCollectionCopy,
  fetchCollectionSuggestions,
  fetchMyCollections,
  fetchMyCollectionsContainingTitle,
  fetchSavedCollections,
  forkCollection,
  removeCollectionMember,
  reorderCollectionMembers,
  saveCollection,
  setCollectionMember,
  setCollectionMemberNote,
  suggestTitleForCollection,
  unsaveCollection,
  updateCollection,
} from './collectionsApi';

const { film, getOne, getSeveral, getNone, serial } = SHOWCASE;
const refs = (count: number) => Array.from({ length: count }, (_, index) => `t${index}`);
const ids = ({ items }: { items: { id: string }[] }) => items.map(({ id }) => id);

const create = async (privacy: 'PRIVATE' | 'PUBLIC' = 'PRIVATE', titleRefs = [film, getOne, getSeveral]) =>
  readable(await createCollection({ title: 'Sundays', description: null, privacy, titleRefs }));

describe('what is sent', () => {
  const sent = () =>
    jest.mocked(globalThis.fetch).mock.calls.map(([url, { method, body } = {}]) => {
      const path = String(url).replace(/.*\/api\/v1\/library\/collections/, '');
      return [method, path, ...(body ? [JSON.parse(String(body))] : [])];
    });

  beforeEach(() => {
    jest.mocked(globalThis.fetch).mockImplementation(async () => Response.json({}));
  });

  test.each([
    ['a bare list', () => browseCollections(), ['GET', '']],
    [
      'an order, words and a page',
      () => browseCollections({ size: 500, page: -2, q: ' a&b ', sort: 'newest' }),
      ['GET', '?sort=newest&q=a%26b&page=0&size=50'],
    ],
    ['no blank search', () => browseCollections({ q: '  ' }), ['GET', '']],
    ['no endless one', () => browseCollections({ q: 'x'.repeat(250) }), ['GET', `?q=${'x'.repeat(200)}`]],
    [
      'a new collection',
      () => createCollection({ title: 'A', description: null, privacy: 'PRIVATE', titleRefs: ['b'] }),
      ['POST', '', { title: 'A', description: null, privacy: 'PRIVATE', titleRefs: ['b'] }],
    ],
    ['an id with a slash', () => deleteCollection('a/b'), ['DELETE', '/a%2Fb']],
    ['only what changes', () => updateCollection('a', {}), ['PATCH', '/a', {}]],
    [
      'an emptied description',
      () => updateCollection('a', { description: ' ' }),
      ['PATCH', '/a', { description: '' }],
    ],
    [
      'no description',
      () => updateCollection('a', { description: null }),
      ['PATCH', '/a', { description: null }],
    ],
    ['a note', () => addCollectionMember('a', 'b', ' so good '), ['PUT', '/a/members/b?note=so%20good']],
    ['no blank note', () => addCollectionMember('a', 'b', ' '), ['PUT', '/a/members/b']],
    [
      'as many titles as it may be',
      () => bulkUpdateCollectionMembers('a', { add: refs(120), remove: [] }),
      ['POST', '/a/members/bulk', { add: refs(120) }],
    ],
  ])('%s', async (_, call, request) => {
    await call();
    expect(sent()).toEqual([request]);
  });

  const bulk = (lists: { add?: string[]; remove?: string[] }) => () =>
    bulkUpdateCollectionMembers('a', lists);

  test.each([
    [bulk({ add: refs(121), remove: [''] }), 'add has 121 ids, over the 120 limit'],
    [bulk({ remove: ['a', 'b', 'c', ' '] }), 'remove[3] is blank'],
    [bulk({ add: ['x'.repeat(36), 'x'.repeat(37)] }), 'add[1] is 37 chars, over the 36 limit'],
    [() => reorderCollectionMembers('a', refs(1001)), '1001 ids, over the 1000 limit'],
  ])('nothing that would be refused whole: %#', async (call, why) => {
    await expect(call()).rejects.toMatchObject({
      name: 'LibraryContractError',
      message: expect.stringContaining(why),
    });
    expect(sent()).toEqual([]);
  });

  test.each<[string, () => Promise<unknown>]>([
    ['create', () => create()],
    ['edit', () => updateCollection('a', {})],
    ['copy', () => forkCollection('a')],
    ['save', () => saveCollection('a')],
    ['unsave', () => unsaveCollection('a')],
    ['title in', () => setCollectionMember('a', 'b', true)],
    ['titles out', () => bulkUpdateCollectionMembers('a', { remove: ['b'] })],
    ['order', () => reorderCollectionMembers('a', [])],
    ['suggestion taken', () => acceptCollectionSuggestion('a', 'b')],
    ['delete', () => deleteCollection('a')],
  ])('%s: other screens hear of it once it has landed', async (_, write) => {
    const before = collectionsChangedVersion();
    jest.mocked(globalThis.fetch).mockResolvedValueOnce(new Response(null, { status: 500 }));
    await expect(write()).rejects.toMatchObject({ status: 500 });
    expect(collectionsChangedVersion()).toBe(before);
    jest.mocked(globalThis.fetch).mockResolvedValueOnce(Response.json({ id: 'a' }));
    await write();
    expect(collectionsChangedVersion()).toBe(before + 1);
  });

  test('no more pages of own collections than anybody can have', async () => {
    jest.mocked(globalThis.fetch).mockImplementation(async (url) => {
      const page = Number(new URL(String(url)).searchParams.get('page'));
      const items = refs(50).map((ref) => ({ id: `${page}-${ref}` }));
      return Response.json({ items, page, totalPages: 12, totalElements: 600 });
    });
    const all = await fetchAllMyCollections();
    expect([new Set(ids(all)).size, all.totalElements, sent().length]).toEqual([500, 600, 10]);
  });

  test.each([
    ['an unknown number of titles is that of the first page', [3], undefined, 3],
    ['an empty page is the end', [50, 0, 50], 200, 50],
  ])('%s', async (_, sizes, totalMembers, count) => {
    jest.mocked(globalThis.fetch).mockImplementation(async (url) => {
      const page = Number(new URL(String(url)).searchParams.get('page'));
      const members = refs(sizes[page] ?? 50).map((id) => ({ id }));
      return Response.json({ collection: { id: 'a' }, members, totalMembers });
    });
    expect((await fetchAllCollectionMembers('a')).members).toHaveLength(count);
  });
});

test('a guest browses, and reads a long collection to its end', async () => {
  const [first] = (await browseCollections({ sort: 'mostSaved' })).items;
  expect(first).toMatchObject({ id: collectionId('faster-than-you-can-read'), isOwner: false });
  expect(ids(await browseCollections({ q: 'glass' }))).toEqual([collectionId('under-a-glass-roof')]);

  const { members, totalMembers } = await fetchAllCollectionMembers(collectionId('under-a-glass-roof'));
  expect(totalMembers).toBeGreaterThan(50);
  expect(new Set(members.map(({ id }) => id)).size).toBe(totalMembers);

  const lost = (await fetchCollection(collectionId('lost-cut-and-found'))).members.at(-1);
  expect(lost).toMatchObject({ id: SHOWCASE.removedFilm, card: null, available: false });
  await expect(fetchMyCollections()).rejects.toMatchObject({ status: 401 });
});

test('a member makes a collection, changes it and deletes it', async () => {
  await signIn();
  const { id } = await create();
  expect(ids(await fetchMyCollections())).toEqual([id]);
  expect(ids(await fetchMyCollectionsContainingTitle(film))).toEqual([id]);

  expect(await setCollectionMember(id, serial, true)).toMatchObject({ member: true, changed: true });
  expect(await setCollectionMember(id, serial, true)).toMatchObject({ member: true, changed: false });
  await setCollectionMemberNote(id, serial, 'Mind the poison ring');
  await reorderCollectionMembers(id, [serial, getSeveral, getOne, film]);
  const { results } = await bulkUpdateCollectionMembers(id, { add: [getNone, 'gone'], remove: [getOne] });
  expect(results.map(({ ok }) => ok)).toEqual([true, false, true]);
  const { members } = await fetchCollection(id);
  expect(members.map((member) => member.id)).toEqual([serial, getSeveral, film, getNone]);
  expect(members[0]).toMatchObject({ note: 'Mind the poison ring', card: { title: 'Les Vampires' } });

  const changed = await updateCollection(id, { title: 'Mondays', description: 'Rain.' });
  expect(changed).toMatchObject({ title: 'Mondays', description: 'Rain.', privacy: 'PRIVATE' });
  await deleteCollection(id);
  await expect(fetchCollection(id)).rejects.toMatchObject({ errorCode: 'COLLECTION_NOT_FOUND' });
});

test('a public collection that gets too small is private from then on', async () => {
  await signIn();
  const { publicMinimumMembers } = await fetchCollectionCopy();
  const { id, memberCount } = await create('PUBLIC');
  expect(memberCount).toBe(publicMinimumMembers);
  expect(ids(await browseCollections({ sort: 'newest' }))[0]).toBe(id);
  expect(await removeCollectionMember(id, film)).toMatchObject({ member: false, withdrewFromPublic: true });
  expect(ids(await browseCollections())).not.toContain(id);
  expect((await fetchCollection(id)).collection).toMatchObject({ privacy: 'PRIVATE', canBePublic: false });
});

test('a published copy opens for everybody, but Browse doesn’t list it', async () => {
  await signIn('owner@lumora.example');
  const { id } = await create('PUBLIC');
  await signIn('visitor@lumora.example');
  const copy = readable(await forkCollection(id));
  await updateCollection(copy.id, { privacy: 'PUBLIC' });

  await signIn();
  expect((await fetchCollection(copy.id)).collection).toMatchObject({ privacy: 'PUBLIC', isOwner: false });
  const listed = ids(await browseCollections({ sort: 'newest' }));
  expect(listed).toContain(id);
  expect(listed).not.toContain(copy.id);
});

test('others save a collection, copy it, and suggest titles to its owner', async () => {
  await signIn('owner@lumora.example');
  const { id } = await create('PUBLIC');

  await signIn('visitor@lumora.example');
  expect(await saveCollection(id)).toEqual({ saved: true, saveCount: 1 });
  expect((await fetchSavedCollections()).items).toMatchObject([{ id, isSaved: true }]);
  expect(await unsaveCollection(id)).toEqual({ saved: false, saveCount: 0 });
  expect(await forkCollection(id)).toMatchObject({ privacy: 'PRIVATE', isOwner: true, forkedFrom: { id } });

  await suggestTitleForCollection(id, serial);
  await suggestTitleForCollection(id, getNone);
  await expect(suggestTitleForCollection(id, serial)).rejects.toMatchObject({
    errorCode: 'SUGGESTION_ALREADY_EXISTS',
  });
  await expect(fetchCollectionSuggestions(id)).rejects.toMatchObject({ status: 403 });

  await signIn('owner@lumora.example');
  const { items } = await fetchCollectionSuggestions(id);
  expect(items.map(({ contentItemId }) => contentItemId)).toEqual([serial, getNone]);
  const [wanted, unwanted] = ids({ items });
  await acceptCollectionSuggestion(id, wanted ?? '');
  await dismissCollectionSuggestion(id, unwanted ?? '');
  expect((await fetchCollectionSuggestions(id)).totalElements).toBe(0);
  const { members } = await fetchCollection(id);
  expect(members.map((member) => member.id)).toEqual([film, getOne, getSeveral, serial]);
});
