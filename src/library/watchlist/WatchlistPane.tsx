import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import type { CatalogRef } from '../../core/catalogRefs';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { ListGhost } from '../../design/ghosts';
import { TrashIcon } from '../../design/icons';
import { sizeForWidth } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { browseGridMetrics } from '../../lists/gridMetrics';
import { usePagedList } from '../../lists/paged/pagedList';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { PaneList, type PaneListSpec } from '../../lists/paged/PaneList';
import { useListSelection } from '../../lists/paged/selection';
import { SelectionTopBar } from '../../lists/paged/SelectionTopBar';
import { BrowseGridSkeleton } from '../../lists/skeletons';
import { useItemStyle } from '../../titles/cards/itemStyle';
import {
  hasPersonalLibrary,
  LIBRARY_PAGE_SIZE_DEFAULT,
  LIBRARY_PAGE_SIZE_MAX,
} from '../../titles/marks/libraryApi';
import { entryKey, type LibraryEntry } from '../../titles/marks/libraryEntry';
import { useOverlayBatch } from '../../titles/marks/overlay';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import {
  fetchWatchlist,
  isWatchlistSortGlobal,
  WATCHLIST_SORT_DEFAULT,
  type WatchlistSort,
  type WatchlistType,
} from '../../titles/marks/watchlist';
import { useWatchlistEdits } from './useWatchlistEdits';
import { WatchlistControls } from './WatchlistControls';
import { WatchlistRow } from './WatchlistRow';

const GUTTER = Spacing.three;

export type WatchlistPaneProps = {
  locale: LocaleCode;
  /** In place of the plain text of an empty list. */
  emptyState?: ReactNode;
  enabled?: boolean;
  pageSize?: number;
  /** Told how many titles the whole watchlist has. */
  onTotal?: (count: number) => void;
};

/** The titles that the member saved. */
export function WatchlistPane(props: WatchlistPaneProps) {
  return <PaneList spec={useWatchlistList(props)} locale={props.locale} testID="watchlist-pane" />;
}

export function useWatchlistList({
  locale,
  emptyState,
  enabled = false,
  pageSize = LIBRARY_PAGE_SIZE_DEFAULT,
  onTotal,
}: WatchlistPaneProps): PaneListSpec<LibraryEntry> {
  const { app } = useTheme();
  const toast = useToast();
  const [sort, setSort] = useState<WatchlistSort>(WATCHLIST_SORT_DEFAULT);
  const [type, setType] = useState<WatchlistType | undefined>();
  const scope = `${sort}|${type ?? ''}`;
  // The backend orders the others within a page only, so the pages are as large as they may be.
  const size = isWatchlistSortGlobal(sort) ? pageSize : LIBRARY_PAGE_SIZE_MAX;

  const list = usePagedList((page, signal) => fetchWatchlist({ sort, type, page, size }, { signal }), {
    queryKey: `${scope}|${size}`,
    pageSize: size,
    keyOf: entryKey,
    locale,
    enabled,
    keepRowsOnQueryChange: true,
    onRefreshError: (message) => toast.show(message, { tone: 'error' }),
  });
  const ids = list.items.map(entryKey);
  const hasLibrary = hasPersonalLibrary(app);
  const { overlays } = useOverlayBatch(ids, { enabled: enabled && hasLibrary });
  const selection = useListSelection({ ids, enabled, scope });
  const changeCount = useWholeCount(type === undefined && !list.replacing ? list : null, onTotal);
  const edits = useWatchlistEdits({ locale, scope, enabled, list, selection, onCountChange: changeCount });
  const { busy } = edits;

  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  const isList = !isPoster && sizeForWidth(width) === 'mobile';
  const grid = browseGridMetrics(width, isPoster, GUTTER);

  const ghost = (rows: number, tiles?: number) =>
    isList ? (
      <ListGhost rows={rows} trailing="actions" />
    ) : (
      <BrowseGridSkeleton posterMode={isPoster} horizontalPadding={GUTTER} count={tiles} />
    );

  return {
    data: list.items,
    keyExtractor: entryKey,
    columns: isList ? 1 : grid.columns,
    columnGap: grid.columnGap,
    rowGap: isList ? 0 : grid.rowGap,
    divided: isList,
    gutter: GUTTER,
    renderItem: (entry) => (
      <WatchlistRow
        locale={locale}
        entry={entry}
        look={{ isPoster, isList, tileWidth: grid.tileWidth }}
        marks={(hasLibrary && overlays.get(entry.id)) || savedMarks(entry.id)}
        selection={selection}
        busy={busy}
        hideDismissControl={!hasLibrary}
        onRemove={() => edits.remove(entry.id)}
        onUndoRemove={() => edits.undoRemoval(entry.id)}
      />
    ),
    head: (
      <WatchlistControls
        {...{ locale, sort, type, busy }}
        onSort={setSort}
        onType={setType}
        held={selection.selecting}
        hasManyPages={list.totalPages > 1}
        onClearUnavailable={
          list.items.some(({ available }) => !available) ? () => void edits.clearUnavailable() : undefined
        }
        summary={edits.summary}
      />
    ),
    empty:
      list.phase === 'empty' && emptyState ? (
        <View style={{ marginHorizontal: -GUTTER }}>{emptyState}</View>
      ) : (
        <AsyncBoundary
          phase={list.phase}
          locale={locale}
          loading={ghost(8)}
          errorMessage={list.error}
          emptyMessage={t(locale, 'library.watchlist.empty')}
          onRetry={list.reload}
        />
      ),
    footer: list.moreError !== null && (
      <PaneMore locale={locale} moreError={list.moreError} onRetry={list.retryMore} testID="watchlist-more" />
    ),
    footerGhost: ghost(3, grid.columns),
    loadingMore: list.loadingMore,
    exhausted: list.exhausted,
    onEndReached: list.loadMore,
    refresh: list.refresh,
    refreshing: list.refreshing,
    refreshEnabled: !selection.selecting,
    extraData: [selection.selecting, [...selection.selected], busy, overlays.size].join('|'),
    overlay: (
      <SelectionTopBar
        locale={locale}
        selection={selection}
        total={list.items.length}
        busy={busy}
        testID="watchlist-select-toolbar"
        actions={[
          {
            key: 'remove',
            icon: TrashIcon,
            label: t(locale, 'common.remove'),
            destructive: true,
            disabled: selection.count === 0,
            onPress: () => void edits.removeSelected(),
            testID: 'watchlist-bulk-remove',
          },
        ]}
      />
    ),
  };
}

/** Of a title in this list one thing is known before its marks are read. */
function savedMarks(id: CatalogRef): LibraryOverlay {
  return {
    id,
    inWatchlist: true,
    collectionIds: [],
    rating: null,
    notInterested: null,
    progressSeconds: null,
    completed: null,
    watchedAt: null,
    following: null,
    muted: null,
  };
}

/** Follows how many titles the whole watchlist has. While only some kinds are shown, it counts on from what it knew. */
function useWholeCount(
  whole: { phase: string; totalElements: number } | null,
  onTotal: ((count: number) => void) | undefined,
): (by: number) => void {
  const known = useRef<number | null>(null);
  const total = whole && (whole.phase === 'ready' || whole.phase === 'empty') ? whole.totalElements : null;
  const tell = useEffectEvent((count: number) => {
    known.current = count;
    onTotal?.(count);
  });
  useEffect(() => {
    if (total !== null) tell(total);
  }, [total]);
  return (by) => {
    if (total !== null || known.current === null) return;
    known.current = Math.max(0, known.current + by);
    onTotal?.(known.current);
  };
}
