/*
 * Offers a choice between the sides of a person's work and draws the credits that the choice
 * leaves. The rail and the list don't know each other: both get the same filter object, the rail
 * sets its tab, and the list sorts the entries into groups by it. Ads are placed by a row count
 * that runs through all the groups.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { listAdBefore } from '../../ads/placements';
import { Chip, CHIP_GAP, chipHitSlop } from '../../chrome/controls/chips';
import { FilterBar } from '../../chrome/controls/FilterBar';
import { textLineHeight } from '../../design/bones';
import { LIST_AD_ROW_PX } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ListAdOnce } from '../../lists/ads/listAdLedger';
import { hasPersonalLibrary } from '../../titles/marks/libraryApi';
import type { PersonFilmographyEntry } from '../../titles/types';
import { RECORD_RHYTHM } from '../record/rhythm';
import { FILMOGRAPHY_TABS, useFilmographyMarks, type FilmographyFilter } from './filmographyFilter';
import { FilmographyRow, type FilmographyGroupKind } from './FilmographyRow';

/**
 * The key is built from the tab's name, so a new tab needs a text under that name. The group
 * headings use these labels too.
 */
const tabLabel = (locale: LocaleCode, tab: FilmographyFilter['tab']) =>
  t(locale, `catalog.person.filmoTab.${tab}`);

/** Chooses a side of a person's work; of no use to whom has only one. */
export function FilmographyFilterRail({
  locale,
  filter: { tab: shown, setTab, hasBoth, counts },
  complete = false,
  pinned = false,
}: {
  locale: LocaleCode;
  filter: FilmographyFilter;
  /**
   * Says that the entries are the person's whole work. Otherwise the chips go without counts,
   * since these would number only the entries at hand.
   */
  complete?: boolean;
  pinned?: boolean;
}) {
  const { colors } = useTheme();
  if (!hasBoth) return null;
  return (
    <View style={[{ backgroundColor: colors.background }, pinned && styles.acrossGutters]}>
      <FilterBar
        testID="filmography-filter"
        chipsAccessibilityRole="radiogroup"
        chipsContentStyle={styles.chips}
      >
        {FILMOGRAPHY_TABS.map((tab) => (
          <Chip
            key={tab}
            size="sm"
            role="radio"
            label={tabLabel(locale, tab)}
            count={complete ? counts[tab] : undefined}
            selected={tab === shown}
            onPress={() => setTab(tab)}
            testID={`filmography-filter-${tab}`}
          />
        ))}
      </FilterBar>
    </View>
  );
}

/**
 * A null `kind` leaves it to each row to tell acting from crew by its entry.
 */
type Group = { kind: FilmographyGroupKind; headed?: boolean; entries: readonly PersonFilmographyEntry[] };

function groupsOf(entries: readonly PersonFilmographyEntry[], filter: FilmographyFilter): Group[] {
  const { tab, acting, crew, hasBoth } = filter;
  if (tab === 'acting') return [{ kind: 'acting', entries: acting }];
  if (tab === 'crew') return [{ kind: 'crew', entries: crew }];
  // With one side only, the entries stay a single list in the order they came, without a heading.
  if (!hasBoth) return [{ kind: null, entries }];
  return [
    { kind: 'acting', headed: true, entries: acting },
    { kind: 'crew', headed: true, entries: crew },
  ];
}

/** The credits on a person's page, by what they did. */
export function PersonFilmography({
  locale,
  entries,
  filter,
}: {
  locale: LocaleCode;
  entries: readonly PersonFilmographyEntry[];
  filter: FilmographyFilter;
}) {
  const { app, colors } = useTheme();
  // Asks for the marks of all entries, not just those of the chosen tab, so what is asked for
  // stays the same when the tab changes.
  const { overlays } = useFilmographyMarks(entries);
  const groups = groupsOf(entries, filter);
  // The number of rows above each group. With 5 acting and 3 crew credits this is [0, 5], so the
  // second crew row counts as 5 + 1 = 6. The ads keep their spacing across a heading instead of
  // starting over beneath it.
  const rowsBefore = groups.map((_, index) =>
    groups.slice(0, index).reduce((rows, group) => rows + group.entries.length, 0),
  );

  // Keys need to be unique only within their group, so a title may stand under both acting and
  // crew. `last` is counted per group as well: each group ends with a last row of its own.
  return groups.map(({ kind, headed, entries: credits }, groupIndex) => (
    <Fragment key={kind ?? 'all'}>
      {headed && kind && (
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.textSecondary }]}>
          {tabLabel(locale, kind)}
        </Text>
      )}
      {credits.map((entry, index) => (
        <Fragment key={entry.id}>
          {listAdBefore((rowsBefore[groupIndex] ?? 0) + index) && (
            <ListAdOnce surface="person" height={LIST_AD_ROW_PX} />
          )}
          <FilmographyRow
            entry={entry}
            locale={locale}
            groupKind={kind}
            overlay={overlays.get(entry.id) ?? null}
            hideDismissControl={!hasPersonalLibrary(app)}
            last={index === credits.length - 1}
          />
        </Fragment>
      ))}
    </Fragment>
  ));
}

/**
 * In `acrossGutters` the negative margin carries the background out to the screen's edges, over
 * the rows that pass behind it, and the equal padding puts the chips back in line with the page.
 */
const styles = StyleSheet.create({
  acrossGutters: { marginHorizontal: -RECORD_RHYTHM.gutter, paddingHorizontal: RECORD_RHYTHM.gutter },
  chips: { flexDirection: 'row', gap: CHIP_GAP, paddingVertical: chipHitSlop('sm').top },
  heading: {
    marginTop: Spacing.three,
    marginBottom: RECORD_RHYTHM.headingToRow,
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.caption,
    lineHeight: textLineHeight(FontSize.caption),
    textTransform: 'uppercase',
  },
});
