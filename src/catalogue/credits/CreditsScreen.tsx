/*
 * Shows a title's credits as one flat list, cast before crew, with a rail of departments to narrow
 * it. The chosen department and a press counter are part of the key under which pages are read, so
 * each pick leads to a new read. The first page also supplies the departments for the rail. The
 * parent record is read separately and feeds just the heading and the way up, so the credits can
 * show without it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Chip, CHIP_GAP, CHIP_HEIGHT } from '../../chrome/controls/chips';
import { FilterBar } from '../../chrome/controls/FilterBar';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { Bone, TextBone } from '../../design/bones';
import { designEl } from '../../design/elementIds';
import { factLine } from '../../design/factLine';
import { HIDDEN, ListGhost } from '../../design/ghosts';
import { drawableImage } from '../../design/images/sizeLadder';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { formatEpisodeCount, isSeriesishCardType } from '../../titles/captions';
import { TitleRow } from '../../titles/cards/TitleRow';
import { catalogRecordRoute } from '../../titles/links';
import { CATALOG_LIST_SIZE_MAX } from '../../titles/listingPaths';
import { catalogDepartmentLabelKey, splitCatalogCredits } from '../../titles/listings';
import { useCursorPages } from '../../titles/pages/cursorPages';
import { PagesBoundary } from '../../titles/pages/PagesBoundary';
import { scrolledPages } from '../../titles/pages/scrolledPages';
import { fetchCatalogCredits } from '../../titles/records';
import type { CatalogCredit, CatalogCreditsPage, CatalogTitleRecord } from '../../titles/types';
import { useParentRecord } from '../parentRecord';
import { RecordSublist } from '../RecordSublist';

/**
 * Minimum height of a side's heading, used by the real one and by its placeholder so that the rows
 * below don't jump when the credits arrive.
 */
export const SECTION_LABEL_HEIGHT = 32;

const NAMESPACE = 'CreditsScreen';
/**
 * The widths double as React keys in RailGhost, so no two may be equal.
 */
const GHOST_CHIP_WIDTHS = [44, 92, 84, 100];

type Side = 'cast' | 'crew';
/**
 * The two kinds of row are told apart by whether `heading` is present, so a credit row must not
 * carry that property.
 */
type CreditRow = { key: string } & ({ heading: Side } | { credit: CatalogCredit; last: boolean });

const ELEMENTS = { cast: 'castSection', crew: 'crewSections' } as const;

/** Everybody who worked on a film or a series. */
export function CreditsScreen({
  locale,
  recordRef,
  kind,
  topInset = 0,
}: {
  locale: LocaleCode;
  recordRef: string;
  kind?: 'movie' | 'series';
  topInset?: number;
}) {
  // The turn counts the presses: the chip that's on already reads anew too.
  const [{ department, turn }, choose] = useState<{ department: string | null; turn: number }>({
    department: null,
    turn: 0,
  });
  // Null until it is read; the heading then falls back to the general credits label.
  const parent = useParentRecord(kind, recordRef, locale, {
    namespace: NAMESPACE,
    message: 'could not load the parent record for the credits header',
  });
  // The key must hold everything a page depends on. Pressing the "all" chip while it is on changes
  // the tail of the key from null,0 to null,1, which is enough for a new read. JSON keeps a null
  // department distinct from one that is named "null".
  const pages = useCursorPages(JSON.stringify([locale, recordRef, department, turn]), {
    read: (cursor, signal) =>
      fetchCatalogCredits(recordRef, locale, { department, cursor, size: CATALOG_LIST_SIZE_MAX }, { signal }),
    locale,
    log: {
      namespace: NAMESPACE,
      first: 'could not load the credits',
      next: 'could not load the next credits page',
    },
  });
  // Empty until a first page is there, which is why the rail below can't depend on this list
  // alone.
  const departments = pages.firstPage?.departments ?? [];

  const title = parent?.summary.card.title ?? null;
  const subLine = factLine([t(locale, 'catalog.credits.subheader'), ...countParts(locale, parent)]);
  useScreenTitle(title, subLine);

  // The turn rises with the choice in a single state update, so the key changes once per pick and
  // not twice.
  const pick = (next: string | null) => {
    pages.clear();
    choose({ department: next, turn: turn + 1 });
  };
  // A single department leaves nothing to choose. Once one is chosen the rail stays even while its
  // list is empty, as during the new read, or there would be no chip to go back to all
  // departments.
  const hasRail = departments.length > 1 || department !== null;
  const rail = hasRail ? (
    <DepartmentRail {...{ locale, departments, department }} onPick={pick} />
  ) : (
    pages.phase === 'loading' && <RailGhost />
  );

  // The subject leaves out the turn: picking another department brings the filters back into view,
  // while pressing the same chip again does not. The sub line is a single space until the parent
  // is known, since the count it may contain comes from there.
  return (
    <RecordSublist
      locale={locale}
      parent={parent}
      parentTestID="credits-parent-back"
      heading={{
        title: title ?? t(locale, 'catalog.credits.subheader'),
        subLine: parent ? subLine : ' ',
        subLineTestID: 'credits-subheader-sub',
      }}
      filters={rail}
      subject={`${recordRef} ${department}`}
      topInset={topInset}
      adSurface="credits"
      data={rowsOf(pages.items)}
      keyExtractor={(row) => row.key}
      itemType={(row) => ('heading' in row ? 'heading' : 'credit')}
      renderItem={(row) =>
        'heading' in row ? (
          <SideHeading locale={locale} side={row.heading} />
        ) : (
          <PersonCredit locale={locale} rowKey={row.key} credit={row.credit} last={row.last} />
        )
      }
      {...scrolledPages(pages, { locale, testID: 'credits-load-more' })}
      footerGhost={<ListGhost rows={3} testID="credits-more-ghost" />}
      empty={
        <PagesBoundary
          pages={pages}
          locale={locale}
          loading={
            <View testID="credits-ghost">
              <View style={styles.heading} testID="credits-ghost-heading">
                <TextBone fontSize={FontSize.small} width="24%" />
              </View>
              <ListGhost rows={8} />
            </View>
          }
        />
      }
    />
  );
}

function countParts(locale: LocaleCode, parent: CatalogTitleRecord | null): string[] {
  if (!parent) return [];
  const { type, episodeCount } = parent.summary.card;
  // Series-like titles take the total from the record, others the count on their card. A total of
  // 0 turns into null and adds nothing to the line, as does a missing count; with a total of 24
  // the line gains one formatted part.
  const count = isSeriesishCardType(type) ? parent.totalEpisodeCount || null : episodeCount;
  return typeof count === 'number'
    ? [formatEpisodeCount(count, (key, params) => t(locale, key, params))]
    : [];
}

const trimmed = (text: string | null | undefined) => text?.trim() ?? '';

/**
 * A person can be listed more than once, so the id alone won't do as a key. Blank parts become "~"
 * to hold their place: id 7 in Sound, with no character and the job Mixer, gives
 * "7-Sound-~-Mixer". Credits alike in all four parts would share a key.
 */
function creditKey({ id, department, character, job }: CatalogCredit): string {
  return [id, ...[department, character, job].map((part) => trimmed(part) || '~')].join('-');
}

/**
 * Builds the rows from all credits read so far, so cast members from a later page join the cast
 * section above the crew. A side without people gets no heading. `last` is set per section: two
 * cast and one crew give heading, false, true, heading, true.
 */
function rowsOf(credits: readonly CatalogCredit[]): CreditRow[] {
  const { cast, crew } = splitCatalogCredits(credits);
  const section = (heading: Side, people: CatalogCredit[]): CreditRow[] =>
    people.length === 0
      ? []
      : [
          { key: `heading-${heading}`, heading },
          ...people.map((credit, index) => ({
            key: creditKey(credit),
            credit,
            last: index === people.length - 1,
          })),
        ];
  return [...section('cast', cast), ...section('crew', crew)];
}

/**
 * The side is part of the translation key and also picks the element id, so a new Side value needs
 * an entry in both places.
 */
function SideHeading({ locale, side }: { locale: LocaleCode; side: Side }) {
  const { colors } = useTheme();
  return (
    <View style={styles.heading} testID={designEl(ELEMENTS[side])}>
      <Text
        numberOfLines={1}
        accessibilityRole="header"
        style={[styles.headingText, { color: colors.textSecondary }]}
      >
        {t(locale, `catalog.section.${side}`)}
      </Text>
    </View>
  );
}

/**
 * A character's name wins over everything else. Without one, job and department are shown, but a
 * department that repeats the job in other capitals is left out: "Writing" with "writing" shows
 * once, "Editor" with "Editing" shows both.
 */
function creditMeta(credit: CatalogCredit): string {
  const [character, job, department] = [credit.character, credit.job, credit.department].map(trimmed);
  if (character) return character;
  // Two blanks count as one too, so a credit with neither passes on no department.
  const areOne = job?.toLowerCase() === department?.toLowerCase();
  return factLine([job, !areOne && department]);
}

function PersonCredit({
  locale,
  rowKey,
  credit,
  last,
}: {
  locale: LocaleCode;
  rowKey: string;
  credit: CatalogCredit;
  last: boolean;
}) {
  // The sized image is preferred, with the plain photo as fallback. The row key also serves as
  // recycling key, so a reused row doesn't keep showing the picture of the credit it held before.
  const { name, photoImage, photo, canonicalPath } = credit;
  return (
    <TitleRow
      title={name}
      accessibilityLabel={name}
      art={drawableImage(photoImage) ?? photo}
      artKind="person"
      artLabel={name}
      locale={locale}
      recyclingKey={rowKey}
      meta={creditMeta(credit)}
      metaLines={2}
      last={last}
      onPress={() => goForward(appRouter, catalogRecordRoute(locale, canonicalPath))}
      testID={`credit-${rowKey}`}
    />
  );
}

function DepartmentRail({
  locale,
  departments,
  department: chosen,
  onPick,
}: {
  locale: LocaleCode;
  departments: CatalogCreditsPage['departments'];
  department: string | null;
  onPick: (department: string | null) => void;
}) {
  // `as const` keeps the literal types; as plain strings these wouldn't fit props that take a
  // fixed set of values.
  const chip = { size: 'sm', role: 'radio' } as const;
  return (
    <View testID={designEl('departmentNav')}>
      <FilterBar
        testID="credits-filter-bar"
        chipsTestID="credits-department-chips"
        chipsAccessibilityRole="radiogroup"
        chipsAccessibilityLabel={t(locale, 'catalog.credits.jumpNav')}
      >
        <Chip
          {...chip}
          label={t(locale, 'catalog.credits.allDepartments')}
          selected={chosen === null}
          onPress={() => onPick(null)}
          testID="credits-chip-all"
        />
        {departments.map(({ department, count }) => {
          // A department without a translation is shown under the name it came with. Selection
          // ignores case, so a chosen "sound" still marks "Sound"; with null chosen no department
          // matches and the "all" chip is the one that's on.
          const key = catalogDepartmentLabelKey(department);
          const label = key ? t(locale, key) : department;
          return (
            <Chip
              {...chip}
              key={department}
              label={label}
              count={count}
              accessibilityLabel={`${label}, ${t(locale, 'catalog.credits.count', { count })}`}
              selected={department.toLowerCase() === chosen?.toLowerCase()}
              onPress={() => onPick(department)}
              testID={`credits-chip-${department}`}
            />
          );
        })}
      </FilterBar>
    </View>
  );
}

/**
 * Built from the same FilterBar, chip height and gap as the real rail, so the list keeps its place
 * when the chips replace it.
 */
function RailGhost() {
  return (
    <FilterBar testID="credits-filter-bar-ghost" chipsTestID="credits-department-chips-ghost">
      <View {...HIDDEN} style={styles.ghosts}>
        {GHOST_CHIP_WIDTHS.map((width) => (
          <Bone key={width} width={width} height={CHIP_HEIGHT.sm} radius={Radius.lg} />
        ))}
      </View>
    </FilterBar>
  );
}

/**
 * The heading has a minimum and not a fixed height, so it can grow with enlarged text.
 */
const styles = StyleSheet.create({
  heading: { minHeight: SECTION_LABEL_HEIGHT, justifyContent: 'center' },
  headingText: { fontFamily: FontFamily.semibold, fontSize: FontSize.small },
  ghosts: { flexDirection: 'row', gap: CHIP_GAP },
});
