import { catalogue } from '../../backend/data/catalogue';
import { trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { readable } from './collectionAnswers';
import { fetchAllCollectionMemberIds, fetchCollection } from './collectionsApi';
import { DEFAULT_COLLECTION_CREATE_RULES, emptyCollectionDraft } from './createDraft';
import { collectionCreatedToast, createCollectionFromDraft } from './createPipeline';

const titles = (count: number) =>
  catalogue()
    .titles.slice(0, count)
    .map(({ ref }) => ref);
const gone = (count: number) => Array.from({ length: count }, (_, index) => `gone-${index}`);

const file = async (privacy: 'PRIVATE' | 'PUBLIC', titleRefs: string[], publicMinimum: number | null) => {
  const draft = { ...emptyCollectionDraft(titleRefs), name: 'Sundays', description: '  ', privacy };
  const outcome = await createCollectionFromDraft(
    draft,
    { ...DEFAULT_COLLECTION_CREATE_RULES, publicMinimum },
    'en',
  );
  const { collection, totalMembers } = await fetchCollection(outcome.id);
  const toast = collectionCreatedToast('en', outcome);
  return { ...outcome, toast, collection: readable(collection), totalMembers };
};

beforeEach(async () => {
  await signIn();
});

test.each([
  ['a small one', 'PRIVATE', titles(30), 5, ['PRIVATE', 30, 'Collection created']],
  ['a public one', 'PUBLIC', titles(30), 5, ['PUBLIC', 30, 'Collection created']],
  ['one that has to grow first', 'PUBLIC', titles(130), 125, ['PUBLIC', 130, 'Collection created']],
  [
    'one that stays too small',
    'PUBLIC',
    titles(130),
    200,
    ['UNLISTED', 130, 'Created as Unlisted. It needs 200 titles to go public.'],
  ],
  [
    'one of whose titles some are gone',
    'PUBLIC',
    [...titles(127), ...gone(3)],
    125,
    ['PUBLIC', 127, '3 could not be updated'],
  ],
] as const)('%s', async (_, privacy, titleRefs, minimum, expected) => {
  const { collection, totalMembers, toast, id } = await file(privacy, [...titleRefs], minimum);
  expect([collection.privacy, totalMembers, toast.text]).toEqual(expected);
  expect(collection.description).toBeNull();
  const landed = titleRefs.filter((ref) => !ref.startsWith('gone'));
  expect(await fetchAllCollectionMemberIds(id)).toEqual(landed);
});

test('where the second call fails, the collection stays with what it has', async () => {
  const ask = jest.mocked(globalThis.fetch).getMockImplementation();
  jest.mocked(globalThis.fetch).mockImplementation(async (url, init) => {
    if (String(url).endsWith('/bulk')) throw new TypeError('Network request failed');
    return ask?.(url, init) ?? Response.error();
  });
  const { collection, totalMembers, ...outcome } = await file('PUBLIC', titles(130), 125);
  expect([collection.privacy, totalMembers]).toEqual(['UNLISTED', 120]);
  expect(outcome).toMatchObject({
    unsettled: 10,
    published: 'under-floor',
    toast: { text: '10 could not be updated', tone: 'error' },
  });
});

test('where the backend won’t make it public, the member reads why', async () => {
  await trouble({
    kind: 'error',
    method: 'PATCH',
    status: 403,
    message: 'Not before you confirm your e-mail.',
  });
  const { collection, toast } = await file('PUBLIC', titles(130), 125);
  expect(collection.privacy).toBe('UNLISTED');
  expect(toast).toEqual({ text: 'Not before you confirm your e-mail.', tone: 'error' });
});

test('where the first call fails, so does the whole', async () => {
  await trouble({ kind: 'broken', times: 1, method: 'POST', path: '/library/collections' });
  await expect(file('PRIVATE', titles(3), 5)).rejects.toMatchObject({ status: 500 });
});
