/*
 * Draws the head above the results: a sort menu with the filter toggle, then a row of chips that
 * each take one filter away, then a notice about dropped filters. It keeps no state: the menu
 * reports a sort, a removal reports the whole next facet state through `onFacets`, and the caller
 * passes the outcome back as props. The offered values serve here only to find labels for the
 * chosen ones.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../chrome/controls/chips';
import { FilterBar } from '../chrome/controls/FilterBar';
import { CHROME_TEXT } from '../design/chromeText';
import { designEl } from '../design/elementIds';
import { TuneIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t, tOrKey } from '../i18n/translate';
import { LIST_GUTTER } from '../lists/CatalogList';
import { catalogFacetValueLabel } from '../titles/discovery/facetLabels';
import {
  CATALOG_EXPLORE_SORTS,
  isCatalogExploreSort,
  toggleCatalogFacetValue,
  type CatalogExploreSort,
  type CatalogFacetState,
  type CatalogMultiValueFacet,
} from '../titles/discovery/facets';
import { scoreLabelFor } from '../titles/ratings';
import { Notice } from './ExploreResults';
import type { FacetValues } from './offeredValues';

type ResultsHeadProps = {
  locale: LocaleCode;
  facets: CatalogFacetState;
  facetValues: FacetValues;
  /**
   * Given by the caller, not counted from `facets`; it feeds the toggle's count and decides
   * whether the row of applied filters appears.
   */
  count: number;
  /**
   * Wider than the sorts on the menu: a name that isn't among them still labels the button but
   * marks no item as selected.
   */
  sort: string;
  onSort: (sort: CatalogExploreSort) => void;
  drawerOpen: boolean;
  onOpenDrawer: () => void;
  onFacets: (next: CatalogFacetState) => void;
  onClear: () => void;
  pinnedGenre?: string;
  droppedNotice?: string | null;
};

/** What the results are, and how to change it. */
export function ResultsHead(props: ResultsHeadProps) {
  const { locale, count, sort, onSort, drawerOpen, onOpenDrawer, droppedNotice } = props;
  const { colors } = useTheme();
  const sortName = (id: string) => t(locale, `catalog.explore.sort.${id}`);
  return (
    <View testID={designEl('resultsHead')} style={[styles.head, { backgroundColor: colors.surfaceElevated }]}>
      <FilterBar
        testID={designEl('resultsToolbar')}
        chipsTestID="explore-toolbar-chips"
        sort={{
          label: sortName(sort),
          accessibilityLabel: t(locale, 'catalog.explore.sortLabel'),
          testID: 'explore-sort',
          items: CATALOG_EXPLORE_SORTS.map((id) => ({ id, title: sortName(id), selected: id === sort })),
          // The menu's id is narrowed to a known sort first; any other id is ignored.
          onSelect: (id) => isCatalogExploreSort(id) && onSort(id),
        }}
      >
        <Chip
          kind="assist"
          icon={TuneIcon}
          label={t(locale, 'catalog.explore.filters')}
          count={count}
          selected={count > 0}
          expanded={drawerOpen}
          onPress={onOpenDrawer}
          testID="explore-filter-toggle"
        />
      </FilterBar>
      {count > 0 && <AppliedFilters {...props} />}
      {Boolean(droppedNotice) && (
        <View testID="explore-dropped-notice" style={styles.notice}>
          <Notice title={t(locale, 'catalog.explore.filtersChangedTitle')} message={droppedNotice} />
        </View>
      )}
    </View>
  );
}

/**
 * The chips are split in two so that the rating, a single string and not a list of values, can
 * stand between them. A facet in neither list gets no chip, so a new one must be added here to be
 * removable.
 */
const BEFORE_RATING = ['type', 'genre', 'decade', 'year'] as const;
const AFTER_RATING = ['length', 'language', 'country', 'mood'] as const;

function AppliedFilters({ locale, facets, facetValues, onFacets, onClear, pinnedGenre }: ResultsHeadProps) {
  const { colors } = useTheme();
  // `without` is a function, so the next state is worked out on the tap and not for every chip on
  // each render.
  const chip = (id: string, label: string, without: () => CatalogFacetState) => (
    <Chip
      key={id}
      kind="active"
      label={label}
      accessibilityLabel={t(locale, 'catalog.explore.removeFilter', { value: label })}
      onPress={() => onFacets(without())}
      testID={`explore-active-${id}`}
    />
  );
  // The pinned genre gets no chip, as it can't be taken away: with ['drama', 'western'] chosen and
  // 'drama' pinned, only 'western' shows.
  const chips = (facet: CatalogMultiValueFacet) =>
    (facets[facet] ?? [])
      .filter((value) => facet !== 'genre' || value !== pinnedGenre)
      .map((value) => {
        // A chosen value may be missing from the offered ones. It still gets its chip, labelled
        // without `known`, so that it can be removed.
        const known = facetValues(facet).find((offered) => offered.value === value);
        const label = catalogFacetValueLabel(facet, value, known?.label, locale, tOrKey);
        return chip(`${facet}-${value}`, label, () => toggleCatalogFacetValue(facets, facet, value));
      });
  // Without a score label, '7' first becomes " 7+", and the trim drops the space. With no minimum
  // rating this stays undefined and no chip is drawn.
  const rating = facets.minRating && `${scoreLabelFor('IMDB') ?? ''} ${facets.minRating}+`.trim();

  return (
    <FilterBar
      testID={designEl('activeFilterChips')}
      chipsTestID="explore-applied-chips"
      chipsGrow={false}
      trailing={
        <Pressable
          accessibilityRole="button"
          onPress={onClear}
          testID="explore-clear-filters"
          style={styles.clear}
        >
          <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.clearLabel, { color: colors.text }]}>
            {t(locale, 'catalog.explore.clearAll')}
          </Text>
        </Pressable>
      }
    >
      {BEFORE_RATING.flatMap(chips)}
      {rating && chip('minRating', rating, () => ({ ...facets, minRating: undefined }))}
      {AFTER_RATING.flatMap(chips)}
    </FilterBar>
  );
}

/**
 * The label of `clear` is small, so a minimum height keeps its touch target large enough.
 */
const styles = StyleSheet.create({
  head: { paddingHorizontal: LIST_GUTTER },
  notice: { paddingBottom: Spacing.two },
  clear: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  clearLabel: { fontFamily: FontFamily.medium, fontSize: 13, textDecorationLine: 'underline' },
});
