import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { FilterBar } from '../../chrome/controls/FilterBar';
import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { LIBRARY_PAGE_SIZE_MAX } from '../../titles/marks/libraryApi';
import {
  isWatchlistSort,
  isWatchlistSortGlobal,
  WATCHLIST_SORTS,
  WATCHLIST_TYPES,
  type WatchlistSort,
  type WatchlistType,
} from '../../titles/marks/watchlist';

/** Above the watchlist: its order, its kinds of title, and what became of the last change. */
export function WatchlistControls({
  locale,
  sort,
  onSort,
  type,
  onType,
  held,
  hasManyPages,
  onClearUnavailable,
  busy,
  summary,
}: {
  locale: LocaleCode;
  sort: WatchlistSort;
  onSort: (sort: WatchlistSort) => void;
  type: WatchlistType | undefined;
  onType: (type: WatchlistType | undefined) => void;
  held: boolean;
  hasManyPages: boolean;
  /** Given while a row can no longer be had. */
  onClearUnavailable?: () => void;
  busy: boolean;
  summary: string | null;
}) {
  const { colors } = useTheme();
  const sortLabel = (one: WatchlistSort) => t(locale, `library.watchlist.sort.${one}`);
  const note = [Type.small, styles.note, { color: colors.textSecondary }];
  return (
    <View testID="mylist-watchlist-pane">
      <FilterBar
        held={held}
        testID="watchlist-controls"
        chipsAccessibilityRole="radiogroup"
        sortDisplay="icon"
        sort={{
          label: sortLabel(sort),
          accessibilityLabel: t(locale, 'catalog.explore.sortLabel'),
          testID: 'watchlist-sort',
          items: WATCHLIST_SORTS.map((one) => ({ id: one, title: sortLabel(one), selected: one === sort })),
          onSelect: (id) => isWatchlistSort(id) && onSort(id),
        }}
        trailing={
          onClearUnavailable && (
            <Pressable
              accessibilityRole="button"
              accessibilityState={{ disabled: busy }}
              disabled={busy}
              onPress={onClearUnavailable}
              style={styles.clear}
              testID="watchlist-clear-unavailable"
            >
              <Text {...CHROME_TEXT} style={[Type.smallSemibold, { color: colors.danger }]}>
                {t(locale, 'library.watchlist.clearUnavailable')}
              </Text>
            </Pressable>
          )
        }
      >
        {[undefined, ...WATCHLIST_TYPES].map((one) => (
          <Chip
            key={one ?? 'all'}
            kind="filter"
            role="radio"
            label={t(locale, one ? `library.watchlist.type.${one}` : 'library.watchlist.typeAll')}
            selected={one === type}
            onPress={() => onType(one)}
            testID={`watchlist-type-${one ?? 'all'}`}
          />
        ))}
      </FilterBar>
      {!isWatchlistSortGlobal(sort) && hasManyPages && (
        <Text style={note} testID="watchlist-sort-batch-note">
          {t(locale, 'library.watchlist.sortIsBatchScoped', { count: String(LIBRARY_PAGE_SIZE_MAX) })}
        </Text>
      )}
      {summary !== null && (
        <Text accessibilityLiveRegion="polite" style={note} testID="watchlist-bulk-summary">
          {summary}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  clear: {
    // Long words take two lines, so that the kinds of title keep their room.
    maxWidth: 130,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.two,
    justifyContent: 'center',
  },
  note: { paddingBottom: Spacing.two },
});
