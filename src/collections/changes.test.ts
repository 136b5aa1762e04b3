import {
  collectionsChangedVersion,
  markCollectionDeleted,
  markCollectionEdited,
  markCollectionsChanged,
  takeCollectionDeleted,
  takeCollectionEdited,
  takeCollectionsChanged,
} from './changes';

test('a mark is taken once, by the collection that it is for', () => {
  markCollectionEdited('a');
  markCollectionDeleted('b');
  expect([takeCollectionEdited('b'), takeCollectionEdited('a'), takeCollectionEdited('a')]).toEqual([
    false,
    true,
    false,
  ]);
  expect([takeCollectionDeleted('b'), takeCollectionDeleted('b')]).toEqual([true, false]);
});

test('every reader of the version notices a change that another has taken', () => {
  const read = collectionsChangedVersion();
  markCollectionsChanged();
  markCollectionsChanged();
  expect([takeCollectionsChanged(), takeCollectionsChanged()]).toEqual([true, false]);
  expect(collectionsChangedVersion()).toBe(read + 2);
});
