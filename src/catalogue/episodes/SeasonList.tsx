/*
 * Lists the seasons as radio rows under a heading with their number, in a scroll area capped at a
 * share of the window's height. A row for all seasons is put in front and carries null as its
 * number. Viewport height, content height and scroll offset together decide whether a fade over
 * the bottom edge hints at more rows. The first layout brings the chosen row into view, and a
 * press goes straight to onPick, as the choice itself is kept by the owner.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { TOGGLE_SCROLL_THROTTLE_MS } from '../../chrome/header/quickReturn';
import { HIDDEN } from '../../design/ghosts';
import { gradientBackground } from '../../design/gradient';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { catalogSeasonLabelKey } from '../../titles/listings';

/**
 * Also the step by which the scroll position of the chosen row is worked out, so rows that grow
 * taller than this make the jump land short.
 */
export const SEASON_ROW_MIN_HEIGHT = 52;

/**
 * A window 800 high caps the scroll area at 480; a shorter list takes only the height it needs.
 */
const MAX_HEIGHT_OF_WINDOW = 0.6;
const FADE_HEIGHT = 26;

/**
 * A null episodeCount means the number isn't known; the row then shows no count, just as for 0.
 */
export type SeasonChoice = { seasonNumber: number; episodeCount: number | null };

/**
 * The chips of the season bar use this as well, so a season reads the same in the row and in the
 * list.
 */
export function seasonLabel(locale: LocaleCode, season: number | null): string {
  const { key, params } = catalogSeasonLabelKey(season);
  return t(locale, key, params);
}

/** The seasons to choose from, and all of them together. Null stands for all. */
export function SeasonList({
  locale,
  seasons,
  totalEpisodeCount,
  season: chosen,
  onPick,
}: {
  locale: LocaleCode;
  seasons: readonly SeasonChoice[];
  totalEpisodeCount: number | null;
  season: number | null;
  onPick: (season: number | null) => void;
}) {
  const { colors } = useTheme();
  const { height } = useWindowDimensions();
  const scroll = useRef<ScrollView>(null);
  // A ref rather than state, because the flag must outlive a render without causing one.
  const placed = useRef(false);
  // What is still hidden below is content - viewport - offset. With 520 of content in a viewport
  // of 480, 40 remain at the top and the fade shows; scrolled by 40, nothing remains and it goes.
  // Asking for more than 1 keeps fractions of a pixel from leaving the fade on at the end.
  const [viewport, setViewport] = useState(0);
  const [content, setContent] = useState(0);
  const [offset, setOffset] = useState(0);

  // The extra row moves the given seasons down by one, so the first of them has index 1.
  const rows = [{ seasonNumber: null, episodeCount: totalEpisodeCount }, ...seasons];
  const showChosen = () => {
    // A layout event comes again when the size changes, as on rotation. Without this check the
    // list would jump back and undo the reader's own scrolling.
    if (placed.current) return;
    placed.current = true;
    const position = rows.findIndex(({ seasonNumber }) => seasonNumber === chosen);
    // The third season given has index 3 and so an offset of 3 * 52 = 156. Index 0 is at the top
    // already, and -1 means the chosen season isn't in the list; neither scrolls.
    if (position > 0) scroll.current?.scrollTo({ y: position * SEASON_ROW_MIN_HEIGHT, animated: false });
  };

  return (
    <View>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {t(locale, 'catalog.section.seasons')}
        </Text>
        <Text style={[Type.small, { color: colors.textSecondary }]}>
          {t(locale, 'catalog.unit.seasons', { count: seasons.length })}
        </Text>
      </View>
      <View>
        <ScrollView
          ref={scroll}
          nestedScrollEnabled
          scrollEventThrottle={TOGGLE_SCROLL_THROTTLE_MS}
          onScroll={({ nativeEvent }) => setOffset(nativeEvent.contentOffset.y)}
          onContentSizeChange={(_, contentHeight) => setContent(contentHeight)}
          onLayout={({ nativeEvent }) => {
            setViewport(nativeEvent.layout.height);
            showChosen();
          }}
          style={{ maxHeight: height * MAX_HEIGHT_OF_WINDOW }}
          testID="season-list"
        >
          <View accessibilityRole="radiogroup" accessibilityLabel={t(locale, 'catalog.section.seasons')}>
            {rows.map((row) => (
              <SeasonRow
                key={row.seasonNumber ?? 'all'}
                {...row}
                locale={locale}
                selected={row.seasonNumber === chosen}
                onPress={() => onPick(row.seasonNumber)}
              />
            ))}
          </View>
        </ScrollView>
        {content - viewport - offset > 1 && (
          <View
            {...HIDDEN}
            testID="season-list-fade"
            style={[
              styles.fade,
              gradientBackground(
                `linear-gradient(180deg, ${withAlpha(colors.surfaceElevated, 0)} 0%, ${colors.surfaceElevated} 100%)`,
              ),
            ]}
          />
        )}
      </View>
    </View>
  );
}

function SeasonRow({
  locale,
  seasonNumber,
  episodeCount,
  selected,
  onPress,
}: {
  locale: LocaleCode;
  seasonNumber: number | null;
  episodeCount: number | null;
  selected: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  const label =
    seasonNumber === null ? t(locale, 'catalog.filter.allSeasons') : seasonLabel(locale, seasonNumber);
  // Gives false, not 0, for a null or zero count: a bare 0 in the JSX below would be rendered as
  // text outside a Text, which React Native doesn't allow.
  const count = (episodeCount ?? 0) > 0 && t(locale, 'catalog.unit.episodes', { count: episodeCount });
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityState={{ selected, checked: selected }}
      accessibilityLabel={count ? `${label}, ${count}` : label}
      onPress={onPress}
      style={[styles.row, selected && { backgroundColor: selectedFill(colors) }]}
      testID={`season-list-${seasonNumber ?? 'all'}`}
    >
      <Text
        numberOfLines={1}
        style={[
          styles.label,
          selected
            ? { color: selectedInk(colors), fontFamily: FontFamily.medium }
            : { color: colors.textSecondary },
        ]}
      >
        {label}
      </Text>
      {count && (
        <Text numberOfLines={1} style={[Type.small, { color: colors.textSecondary }]}>
          {count}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The fade lies over the lowest visible row, so it takes no pointer events; otherwise presses
 * there wouldn't reach the row.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: Spacing.two,
    paddingHorizontal: Spacing.two,
    paddingBottom: Spacing.two,
  },
  title: { fontFamily: FontFamily.semibold, fontSize: 18 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: SEASON_ROW_MIN_HEIGHT,
    paddingHorizontal: Spacing.two,
    borderRadius: Radius.lg,
  },
  label: { flex: 1, fontFamily: FontFamily.regular, fontSize: FontSize.body },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: FADE_HEIGHT, pointerEvents: 'none' },
});
