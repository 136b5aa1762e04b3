import type { PagedList } from '../../lists/paged/pagedList';
import type { CollectionRecord } from '../records';

/** The collections that the member made, and those of others that the member keeps. */
export type MyCollectionsSection = 'mine' | 'saved';

export type MyCollectionsRow =
  | { kind: 'head'; section: MyCollectionsSection }
  | { kind: 'failed'; section: MyCollectionsSection }
  | { kind: 'new' }
  | { kind: 'ghost'; index: number }
  | { kind: 'collection'; section: MyCollectionsSection; collection: CollectionRecord };

type SectionList = Pick<
  PagedList<CollectionRecord>,
  'items' | 'phase' | 'moreError' | 'exhausted' | 'totalElements'
>;

/** The saved ones follow once all of the member's own are there, unless there are none. */
export function showsSaved(mine: SectionList, saved: SectionList): boolean {
  const hasFailed = saved.phase === 'error' || saved.moreError !== null;
  return mine.exhausted && (saved.totalElements > 0 || hasFailed);
}

export function myCollectionsRows({
  mine,
  saved,
  ghosts,
}: {
  mine: SectionList;
  saved: SectionList;
  /** How many placeholders stand for cards that aren't read yet. */
  ghosts: number;
}): MyCollectionsRow[] {
  const failed = (section: MyCollectionsSection, when: boolean): MyCollectionsRow[] =>
    when ? [{ kind: 'failed', section }] : [];
  const cards = (section: MyCollectionsSection, list: SectionList): MyCollectionsRow[] => [
    ...list.items.map((collection) => ({ kind: 'collection', section, collection }) as const),
    ...failed(section, list.moreError !== null && list.phase !== 'error'),
  ];
  const own: MyCollectionsRow[] = [
    { kind: 'head', section: 'mine' },
    ...failed('mine', mine.phase === 'error'),
    { kind: 'new' },
    ...Array.from({ length: ghosts }, (_, index) => ({ kind: 'ghost', index }) as const),
    ...cards('mine', mine),
  ];
  if (!showsSaved(mine, saved)) return own;
  return [
    ...own,
    { kind: 'head', section: 'saved' },
    ...failed('saved', saved.phase === 'error'),
    ...cards('saved', saved),
  ];
}

export function itemKey(row: MyCollectionsRow): string {
  switch (row.kind) {
    case 'new':
      return 'new';
    case 'ghost':
      return `ghost:${row.index}`;
    case 'collection':
      return `${row.section}:${row.collection.id}`;
    default:
      return `${row.kind}:${row.section}`;
  }
}

export function isFullWidth({ kind }: MyCollectionsRow): boolean {
  return kind === 'head' || kind === 'failed';
}
