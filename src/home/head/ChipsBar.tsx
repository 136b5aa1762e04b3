import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { runBrowseAd } from '../../ads/browseAds';
import { Chip, type ChipSize } from '../../chrome/controls/chips';
import { scrollOffsetX } from '../../chrome/header/quickReturn';
import { ROUTES } from '../../core/routes/routePaths';
import { Afterwards } from '../../design/Afterwards';
import { designEl } from '../../design/elementIds';
import { HIDDEN } from '../../design/ghosts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { HOME_CHIP_ROW_PADDING_TOP_PX, HOME_GUTTER } from '../../titles/cards/posterGrid';
import type { CatalogGenre } from '../../titles/types';
import { EdgeFade } from './EdgeFade';
import {
  NATIVE_HOME_LEADING_CHIPS,
  NATIVE_HOME_SORT_CHIPS,
  type HomeChip,
  type HomeChipYear,
} from './genreChips';

export type PickForMeChip = { label: string; onPress: () => void };

type HomeChipsProps = {
  locale: LocaleCode;
  genres: readonly Pick<CatalogGenre, 'slug' | 'name'>[];
  year: HomeChipYear;
  pickForMe?: PickForMeChip;
  size?: ChipSize;
};

/** Shortcuts into the catalogue. */
export function HomeChips({ locale, genres, year, pickForMe, size = 'sm' }: HomeChipsProps) {
  const chip = (id: string, label: string, onPress: () => void) => (
    <Chip
      key={id}
      testID={`home-chip-${id}`}
      kind="assist"
      tone="soft"
      size={size}
      label={label}
      onPress={onPress}
    />
  );
  const shortcut = (id: string, label: string, query: string) =>
    chip(id, label, () => browse(`/${locale}${ROUTES.EXPLORE}?${query}`));
  const fixed = (entry: HomeChip) => shortcut(entry.id, t(locale, entry.labelKey), exploreQuery(entry));

  const [newlyAdded, ...otherSorts] = NATIVE_HOME_SORT_CHIPS;
  return (
    <>
      {NATIVE_HOME_LEADING_CHIPS.map(fixed)}
      {year.year !== null && shortcut('year', String(year.year), `year=${year.year}`)}
      {year.year === null && !year.settled && <YearPlaceholder size={size} />}
      {newlyAdded && fixed(newlyAdded)}
      {pickForMe && chip('pick-for-me', pickForMe.label, pickForMe.onPress)}
      <Afterwards>
        {otherSorts.map(fixed)}
        {genres.map(({ slug, name }) => shortcut(`genre-${slug}`, name, `genre=${encodeURIComponent(slug)}`))}
      </Afterwards>
    </>
  );
}

function exploreQuery({ facets, sort }: HomeChip): string {
  return new URLSearchParams({ ...facets, ...(sort && { sort }) }).toString();
}

function browse(path: string): void {
  runBrowseAd(path, () => appRouter.push(path));
}

/** Keeps the year's place until the catalogue has answered, so that no chip moves under a finger. */
function YearPlaceholder({ size }: { size: ChipSize }) {
  return (
    <View {...HIDDEN} testID="home-chip-year-placeholder" style={styles.unseen}>
      <Chip
        kind="assist"
        tone="soft"
        size={size}
        focusable={false}
        label={String(new Date().getFullYear())}
      />
    </View>
  );
}

/** The shortcuts as a strip in the page itself. */
export function QuickFilters({ locale, genres, year }: Pick<HomeChipsProps, 'locale' | 'genres' | 'year'>) {
  const [scrolledAway, setScrolledAway] = useState(false);
  return (
    <View testID="home-quick-filters-frame">
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={64}
        onScroll={(event) => {
          const offset = scrollOffsetX(event);
          if (offset !== undefined) setScrolledAway(offset > 0);
        }}
        accessibilityLabel={t(locale, 'home.chips.label')}
        testID={designEl('quickFilters')}
        contentContainerStyle={styles.strip}
      >
        <HomeChips locale={locale} genres={genres} year={year} />
      </ScrollView>
      {scrolledAway && <EdgeFade side="start" testID="home-quick-filters-fade-start" />}
      <EdgeFade side="end" testID="home-quick-filters-fade-end" />
    </View>
  );
}

const styles = StyleSheet.create({
  unseen: { opacity: 0, pointerEvents: 'none' },
  strip: {
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: HOME_GUTTER,
    paddingTop: HOME_CHIP_ROW_PADDING_TOP_PX,
  },
});
