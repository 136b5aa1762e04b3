/*
 * Shows the seasons of a series as a scrolling row of radio chips, with a sheet that holds the
 * full list. The chosen season belongs to the parent: it comes in as a prop and changes through
 * onPick, while only the sheet's open state lives here. Each chip's wrapper reports its position
 * on layout, and those positions let the row scroll to the chosen chip. Null stands for all
 * seasons in the prop, the callback and the positions alike.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { Chip, CHIP_GAP, CHIP_HEIGHT } from '../../chrome/controls/chips';
import { FilterBar } from '../../chrome/controls/FilterBar';
import { AppSheet } from '../../chrome/sheets/AppSheet';
import { Bone } from '../../design/bones';
import { designEl } from '../../design/elementIds';
import { HIDDEN } from '../../design/ghosts';
import { Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { SeasonList, seasonLabel, type SeasonChoice } from './SeasonList';

const GHOST_CHIP_WIDTHS = { all: 118, season: 88 };

/** The seasons of a series in a row. The first chip stands for all of them, and opens the whole list. */
export function SeasonBar({
  locale,
  seasons,
  totalEpisodeCount,
  season,
  onPick,
}: {
  locale: LocaleCode;
  seasons: readonly SeasonChoice[];
  totalEpisodeCount: number | null;
  season: number | null;
  onPick: (season: number | null) => void;
}) {
  const [isPickerOpen, setPickerOpen] = useState(false);
  const scroll = useRef<ScrollView>(null);
  // Held in a ref because a position alone changes nothing on screen; as state, each chip laid out
  // would render the bar again.
  const chipX = useRef(new Map<number | null, number>());

  const show = (chip: number | null) => {
    const x = chipX.current.get(chip);
    // Stops a little before the chip, so it doesn't sit hard against the edge. The first chips can
    // lie closer to the start than that margin, hence the floor of 0.
    if (x !== undefined) scroll.current?.scrollTo({ x: Math.max(0, x - Spacing.three - CHIP_GAP) });
  };
  // Follows a change from a chip, the sheet or the parent. A chip that hasn't been laid out yet
  // has no position, so nothing scrolls here and its layout event does it later.
  useEffect(() => show(season), [season]);
  const placed = (chip: number | null, event: LayoutChangeEvent) => {
    chipX.current.set(chip, event.nativeEvent.layout.x);
    // Also runs when the chosen chip moves, for example because labels before it change width with
    // the language.
    if (chip === season) show(chip);
  };

  const all = t(locale, 'catalog.filter.allSeasons');
  // The first chip has two jobs: with a season chosen it goes back to all, and only when already
  // selected does it open the sheet. A season chip pressed again does nothing.
  return (
    <View testID={designEl('seasonSwitcher')}>
      <FilterBar chipsScrollRef={scroll} testID="season-bar" chipsAccessibilityRole="radiogroup">
        <View onLayout={(event) => placed(null, event)}>
          <Chip
            kind="menu"
            size="sm"
            role="radio"
            label={all}
            accessibilityLabel={`${t(locale, 'catalog.section.seasons')}, ${all}`}
            selected={season === null}
            expanded={season === null ? isPickerOpen : undefined}
            onPress={() => (season === null ? setPickerOpen(true) : onPick(null))}
            testID="season-chip-all"
          />
        </View>
        {seasons.map(({ seasonNumber }) => (
          <View key={seasonNumber} onLayout={(event) => placed(seasonNumber, event)}>
            <Chip
              size="sm"
              role="radio"
              label={seasonLabel(locale, seasonNumber)}
              selected={seasonNumber === season}
              onPress={() => seasonNumber !== season && onPick(seasonNumber)}
              testID={`season-chip-${seasonNumber}`}
            />
          </View>
        ))}
      </FilterBar>
      <AppSheet
        locale={locale}
        visible={isPickerOpen}
        onClose={() => setPickerOpen(false)}
        contentStyle={styles.sheet}
        testID="season-picker"
      >
        <SeasonList
          locale={locale}
          seasons={seasons}
          totalEpisodeCount={totalEpisodeCount}
          season={season}
          onPick={(picked) => {
            // The list also reports a press on the row already chosen, so the sheet closes then
            // too and onPick gets the same value again.
            setPickerOpen(false);
            onPick(picked);
          }}
        />
      </AppSheet>
    </View>
  );
}

export function SeasonBarGhost() {
  const { all, season } = GHOST_CHIP_WIDTHS;
  return (
    <FilterBar testID="season-bar-ghost">
      <View {...HIDDEN} style={styles.ghosts}>
        {[all, season, season].map((width, index) => (
          <Bone key={index} width={width} height={CHIP_HEIGHT.sm} radius={Radius.lg} />
        ))}
      </View>
    </FilterBar>
  );
}

const styles = StyleSheet.create({
  ghosts: { flexDirection: 'row', gap: CHIP_GAP },
  sheet: { paddingHorizontal: Spacing.two },
});
