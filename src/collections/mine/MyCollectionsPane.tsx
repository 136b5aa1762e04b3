import { View } from 'react-native';

import { useOnceInFront } from '../../chrome/screen/screenEvents';
import { useOnEvent } from '../../core/state/event';
import type { NumberedPage } from '../../core/state/paging';
import { useRead } from '../../core/state/useRead';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { RAIL_GEOMETRY, sizeForWidth } from '../../design/tables/metrics';
import { Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { usePagedList } from '../../lists/paged/pagedList';
import { PaneList, type PaneListSpec } from '../../lists/paged/PaneList';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { collectionsChanged, takeCollectionsChanged } from '../changes';
import { CollectionCard, collectionCardGrid, collectionPosterTile } from '../CollectionCard';
import { CollectionCardGhost, CollectionGridGhost } from '../CollectionGhosts';
import { fetchCollectionCopy, fetchMyCollections, fetchSavedCollections } from '../collectionsApi';
import type { CollectionRecord } from '../records';
import {
  isFullWidth,
  itemKey,
  myCollectionsRows,
  showsSaved,
  type MyCollectionsRow,
} from './myCollectionsRows';
import { NewCollectionTile } from './NewCollectionTile';
import { SectionFailure, SectionHead } from './SectionRows';

const GUTTER = Spacing.three;
const PAGE_SIZE = 12;
/** How many rows of the grid the placeholders fill, the new tile's row among them. */
const GHOST_ROWS = 3;
const { rowGapPx, columnGapPx } = RAIL_GEOMETRY.lists;

export type MyCollectionsPaneProps = { locale: LocaleCode; enabled?: boolean; pageSize?: number };

export function MyCollectionsScreen({ locale, enabled = true }: Omit<MyCollectionsPaneProps, 'pageSize'>) {
  return <MyCollectionsPane locale={locale} enabled={enabled} />;
}

/** The collections that the member made, and below them those that the member saved. */
export function MyCollectionsPane(props: MyCollectionsPaneProps) {
  return (
    <PaneList spec={useMyCollectionsList(props)} locale={props.locale} testID="mylist-collections-pane" />
  );
}

export function useMyCollectionsList({
  locale,
  enabled = false,
  pageSize = PAGE_SIZE,
}: MyCollectionsPaneProps): PaneListSpec<MyCollectionsRow> {
  const grid = useGrid();
  const labels = usePrivacyLabels(locale, enabled);
  const mine = useSection(fetchMyCollections, { locale, pageSize, enabled });
  const savedEnabled = enabled && mine.exhausted;
  const saved = useSection(fetchSavedCollections, { locale, pageSize, enabled: savedEnabled });
  const lists = { mine, saved };
  const hasSaved = showsSaved(mine, saved);

  const check = useOnceInFront(() => {
    if (!enabled) return;
    // The same list may be open in another tab, and have taken the mark by now.
    takeCollectionsChanged();
    mine.check();
    if (mine.exhausted) saved.check();
  });
  useOnEvent(collectionsChanged, check);

  const isWaiting = !enabled || (mine.phase === 'loading' && mine.items.length === 0);
  const mode = grid.isPoster ? 'poster' : 'card';
  const fill = !grid.isPoster && grid.columns > 1;

  const renderRow = (row: MyCollectionsRow) => {
    switch (row.kind) {
      case 'head':
        return <SectionHead {...row} locale={locale} enabled={enabled} list={lists[row.section]} />;
      case 'failed':
        return <SectionFailure {...row} locale={locale} list={lists[row.section]} />;
      case 'new':
        return <NewCollectionTile locale={locale} enabled={enabled} grid={grid} />;
      case 'ghost':
        return (
          <CollectionCardGhost mode={mode} fill={fill} testID={`mylist-collections-ghost-${row.index}`} />
        );
      case 'collection':
        return (
          <CollectionCard
            collection={row.collection}
            locale={locale}
            fill={fill}
            coverWidth={grid.isPoster ? grid.tileWidth : undefined}
            privacyLabel={row.section === 'mine' ? labels?.[row.collection.privacy]?.label : undefined}
          />
        );
    }
  };

  return {
    data: myCollectionsRows({ mine, saved, ghosts: isWaiting ? GHOST_ROWS * grid.columns - 1 : 0 }),
    keyExtractor: itemKey,
    fullWidth: isFullWidth,
    renderItem: renderRow,
    columns: grid.columns,
    columnGap: columnGapPx,
    rowGap: rowGapPx,
    divided: false,
    gutter: GUTTER,
    head: null,
    empty: null,
    footer: null,
    footerGhost: isWaiting ? (
      <View />
    ) : (
      <CollectionGridGhost
        columns={grid.columns}
        count={grid.columns}
        columnGap={columnGapPx}
        rowGap={rowGapPx}
        mode={mode}
      />
    ),
    loadingMore:
      mine.phase === 'loading' ||
      (savedEnabled && saved.phase === 'loading') ||
      mine.loadingMore ||
      saved.loadingMore,
    exhausted: mine.exhausted && (saved.exhausted || !hasSaved),
    onEndReached() {
      if (!mine.exhausted) mine.loadMore();
      else if (hasSaved) saved.loadMore();
    },
    refresh() {
      mine.refresh();
      if (mine.exhausted) saved.refresh();
    },
    refreshing: mine.refreshing || saved.refreshing,
    extraData: [labels !== null, mine.totalElements, saved.totalElements].join('|'),
  };
}

function useGrid() {
  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  const { columns, tileWidth } = isPoster
    ? collectionPosterTile(width)
    : collectionCardGrid(width, width - 2 * GUTTER, columnGapPx);
  return { isPoster, columns, tileWidth, isPhone: sizeForWidth(width) === 'mobile' };
}

function useSection(
  fetchPage: (
    paging: { page: number; size: number },
    options: { signal: AbortSignal; locale: LocaleCode },
  ) => Promise<NumberedPage<CollectionRecord>>,
  { locale, pageSize, enabled }: Required<MyCollectionsPaneProps>,
) {
  const toast = useToast();
  return usePagedList((page, signal) => fetchPage({ page, size: pageSize }, { signal, locale }), {
    queryKey: String(pageSize),
    pageSize,
    keyOf: ({ id }) => id,
    locale,
    enabled,
    onRefreshError: (message) => toast.show(message, { tone: 'error' }),
  });
}

/** What the backend calls each privacy; the page does without until it knows. */
function usePrivacyLabels(locale: LocaleCode, enabled: boolean) {
  const read = useRead(enabled ? 'copy' : null, (signal) => fetchCollectionCopy({ signal, locale }), {
    again: locale,
    warning: { namespace: 'MyCollectionsPane', message: 'collection copy read failed' },
  });
  return read.value?.privacyLabels ?? null;
}
