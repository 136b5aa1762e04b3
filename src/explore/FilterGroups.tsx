/*
 * Renders the filter choices as titled groups of chips: one kind of group for facets that can hold
 * several values, one for the minimum rating. A tap changes nothing by itself; it builds the whole
 * next facet state from the `facets` prop and hands it to `updateFacets`, so a chip looks selected
 * only once the caller passes that state back in. Which groups are unfolded is the caller's state
 * too. Both kinds draw through one private frame that supplies the heading, the accessible name
 * and the wrapping row.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Chip, CHIP_GAP } from '../chrome/controls/chips';
import { CHROME_TEXT } from '../design/chromeText';
import { letterSpacing } from '../design/letterSpacing';
import { EXPLORE_FILTER_DRAWER as DRAWER } from '../design/tables/surfaces';
import { TextButton } from '../design/TextButton';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t, tOrKey } from '../i18n/translate';
import type { ExploreFacetValue } from '../titles/discovery/discoveryTypes';
import {
  catalogFacetValueLabel,
  FACET_CHIP_CAP,
  orderedFacetValues,
  visibleFacetValues,
} from '../titles/discovery/facetLabels';
import {
  toggleCatalogFacetValue,
  type CatalogFacetState,
  type CatalogMultiValueFacet,
} from '../titles/discovery/facets';
import type { FacetValues } from './offeredValues';

/**
 * A facet without an entry counts as folded, so an empty object is a valid start.
 */
export type ExpandedFacets = Partial<Record<CatalogMultiValueFacet, boolean>>;

export type FilterGroupsProps = {
  locale: LocaleCode;
  /** The choice so far. */
  facets: CatalogFacetState;
  facetValues: FacetValues;
  expandedFacets: ExpandedFacets;
  /**
   * Takes an updater, so that a toggle can be merged into the latest groups and not into those of
   * the last render.
   */
  setExpandedFacets: (update: (expanded: ExpandedFacets) => ExpandedFacets) => void;
  updateFacets: (next: CatalogFacetState) => void;
};

/**
 * Strings, because they are compared with `facets.minRating` by `===`; their order here is the
 * order on screen.
 */
const RATINGS = ['9', '8', '7', '6', '5'];

/** The values of one facet, as many as the group shows. */
export function FacetGroup({
  locale,
  facet,
  facets,
  facetValues,
  expandedFacets,
  setExpandedFacets,
  updateFacets,
}: FilterGroupsProps & { facet: CatalogMultiValueFacet }) {
  const values = orderedFacetValues(facet, facetValues(facet));
  // A facet with nothing to offer loses its heading as well.
  if (values.length === 0) return null;
  const expanded = expandedFacets[facet] ?? false;
  // Folded, the list is narrowed by `possibleValues` before it gets here; unfolded, every value is
  // passed on.
  const shown = visibleFacetValues(expanded ? values : possibleValues(values), expanded);
  // The button stays while the group is unfolded, or nothing could fold it again. With 30 values
  // of which 12 are shown, its label counts all 30, not the 18 hidden ones.
  return (
    <Group title={t(locale, `catalog.explore.facet.${facet}`)} locale={locale}>
      {shown.map(({ value, label, available }) => {
        const selected = facets[facet]?.includes(value) ?? false;
        // A selected value stays tappable even when it is unavailable, since the tap is what takes
        // it back.
        return (
          <Chip
            key={value}
            testID={`explore-facet-${facet}-${value}`}
            label={catalogFacetValueLabel(facet, value, label, locale, tOrKey)}
            selected={selected}
            disabled={!available && !selected}
            onPress={() => updateFacets(toggleCatalogFacetValue(facets, facet, value))}
          />
        );
      })}
      {(expanded || shown.length < values.length) && (
        <DrawerTextButton
          label={
            expanded
              ? t(locale, 'catalog.explore.showFewerValues')
              : t(locale, 'catalog.explore.showAllValues', { count: String(values.length) })
          }
          onPress={() => setExpandedFacets((groups) => ({ ...groups, [facet]: !expanded }))}
        />
      )}
    </Group>
  );
}

/** Folded, a long group offers only what leads somewhere. */
function possibleValues(values: readonly ExploreFacetValue[]): readonly ExploreFacetValue[] {
  // A selected value is kept even if unavailable, so it can still be removed. A list no longer
  // than the cap comes back whole, and so does one where nothing is possible, which would
  // otherwise leave no chips.
  const possible = values.filter(({ available, selected }) => available || selected);
  return values.length > FACET_CHIP_CAP && possible.length > 0 ? possible : values;
}

/**
 * At most one rating holds, yet a tap on the chosen one clears it: with '7' set, tapping 8 gives
 * '8' and tapping 7 gives undefined.
 */
export function RatingGroup({ locale, facets, updateFacets }: FilterGroupsProps) {
  return (
    <Group title={t(locale, 'catalog.explore.pop.rating.title')} locale={locale} role="radiogroup">
      {RATINGS.map((rating) => {
        const selected = facets.minRating === rating;
        return (
          <Chip
            key={rating}
            role="radio"
            testID={`explore-rating-${rating}`}
            label={`${rating}+`}
            selected={selected}
            onPress={() => updateFacets({ ...facets, minRating: selected ? undefined : rating })}
          />
        );
      })}
    </Group>
  );
}

/**
 * The capitals follow the app's locale (in Turkish, i becomes İ), while the accessible name keeps
 * the title as written.
 */
function Group({
  title,
  locale,
  role = 'group',
  children,
}: {
  title: string;
  locale: LocaleCode;
  role?: 'group' | 'radiogroup';
  children: ReactNode;
}) {
  const { colors } = useTheme();
  return (
    <View role={role} aria-label={title} style={styles.group}>
      <Text
        {...CHROME_TEXT}
        style={[
          styles.groupTitle,
          letterSpacing(title, GROUP_TITLE_SPACING),
          { color: colors.textSecondary },
        ]}
      >
        {title.toLocaleUpperCase(locale)}
      </Text>
      <View style={styles.chips}>{children}</View>
    </View>
  );
}

export function DrawerTextButton(button: { label: string; onPress: () => void; testID?: string }) {
  return <TextButton {...button} underlined numberOfLines={1} style={styles.textButton} />;
}

/**
 * React Native takes letter spacing as an absolute size, so the em value is multiplied by the font
 * size: 12 px at 0.05 em would give 0.6.
 */
const GROUP_TITLE_SPACING = DRAWER.groupLabelSizePx * DRAWER.groupLabelTrackingEm;

const styles = StyleSheet.create({
  group: { gap: DRAWER.groupGapPx },
  groupTitle: {
    fontFamily: FontFamily.bold,
    fontSize: DRAWER.groupLabelSizePx,
  },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: CHIP_GAP },
  textButton: { alignSelf: 'auto', minHeight: 36, paddingHorizontal: 6 },
});
