/*
 * Draws the rows of a search answer: titles, people, the one person a query names, and the line
 * that tells of a corrected query. Each row turns a hit into a TitleRow, with its page address
 * built by recordHref. A tap calls onFollow first and navigates second, so the caller can act
 * while the search is still in front. Names from other languages run through one pair of helpers,
 * one for the eye and one for the spoken label. The only state kept here is whether the correction
 * line has wrapped.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { Chip, CHIP_GAP } from '../../chrome/controls/chips';
import { CHROME_TEXT } from '../../design/chromeText';
import { factLine } from '../../design/factLine';
import { Pressable } from '../../design/Pressable';
import { CARD_META } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { useItemLongPress } from '../../titles/actions/ItemActionSheetProvider';
import { kindYearMeta, type ItemActionTarget } from '../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import { cardKindLabel, CardMetaLine } from '../../titles/cards/CardMetaLine';
import { TitleRow } from '../../titles/cards/TitleRow';
import type { CatalogPersonHit, CatalogTitleHit } from '../../titles/discovery/discoveryTypes';
import { catalogKnownForLabelKey } from '../../titles/listings';
import type { OverlayBatch } from '../../titles/marks/overlay';
import { goToRecord } from '../../titles/titleHints';
import { recordHref } from './recordHref';

/**
 * Only the first entries are named, in the order the filmography came in; five credits show as the
 * first three.
 */
export const PERSON_CREDITS_SHOWN = 3;
/**
 * Counted after unusable entries are dropped, so those don't take up places.
 */
export const TOP_PERSON_TITLES_SHOWN = 10;

type RowProps<T> = {
  hit: T;
  locale: LocaleCode;
  /** Runs before the row opens its page. */
  onFollow: () => void;
};

/** A season or an episode names its series first. */
export function searchRowTitle(hit: CatalogTitleHit, locale: LocaleCode): string {
  const { type, title, seriesTitle, seasonNumber: season, episodeNumber: episode } = hit;
  // Without a series name the numbers are ignored and the title stands alone.
  if (!seriesTitle) return title;
  // Tests the type, not the truth of the value, so season 0 still counts as a season.
  const hasSeason = typeof season === 'number';
  const code =
    type === 'EPISODE' && hasSeason && typeof episode === 'number'
      ? t(locale, 'catalog.unit.episodeCode', { season, episode })
      : type === 'SEASON' && hasSeason
        ? t(locale, 'catalog.unit.seasonNumber', { season })
        : null;
  // An episode with both numbers reads "Series code — Title". If its episode number is missing,
  // code is null and it reads "Series — Title", since an episode never falls back to the season
  // label.
  return `${code === null ? seriesTitle : `${seriesTitle} ${code}`} — ${title}`;
}

/**
 * Draws a film, series, season or episode. The save button needs both the save prop and a type of
 * MOVIE or SERIES; other types get no trailing control even when save is given. A title without an
 * entry in the overlays map passes null on.
 */
export function TitleHitRow({
  hit,
  locale,
  onFollow,
  save,
}: RowProps<CatalogTitleHit> & {
  /** Given, the title can be saved. */
  save?: Pick<OverlayBatch, 'overlays'>;
}) {
  const { colors } = useTheme();
  const { publicId, type, title, poster, matchedAka } = hit;
  // The hit in the shape that the meta line and the kind label expect. A numeric score, 0
  // included, is marked as out of 10; without one, maxScore is null too.
  const card = {
    type,
    year: hit.year,
    score: hit.score,
    maxScore: typeof hit.score === 'number' ? 10 : null,
    scoreSource: null,
    seriesTitle: hit.seriesTitle,
    seasonNumber: hit.seasonNumber,
  };
  // The long press menu shows the same composed title and kind label as the row itself, because
  // both are built from the same helpers.
  const longPress = useItemLongPress(titleTarget(hit, cardKindLabel(card, locale), locale), locale);

  return (
    <TitleRow
      testID={`search-title-${publicId}`}
      title={searchRowTitle(hit, locale)}
      art={poster}
      recyclingKey={`title-${publicId}`}
      meta={
        <View style={styles.lines}>
          <AlsoKnownAs locale={locale} name={matchedAka} />
          <CardMetaLine card={card} locale={locale} colors={colors} />
        </View>
      }
      trailing={
        save && (type === 'MOVIE' || type === 'SERIES') ? (
          <LibraryItemActions
            locale={locale}
            catalogRef={publicId}
            kind={type}
            layout="save"
            overlay={save.overlays.get(publicId) ?? null}
            testIDPrefix={`search-title-actions-${publicId}`}
          />
        ) : null
      }
      onPress={() => {
        // Must stay ahead of the navigation, as RowProps promises the caller.
        onFollow();
        // Hands over the plain title, not the one with series and code that the row displays.
        goToRecord(appRouter, recordHref(locale, hit), title);
      }}
      pressProps={longPress}
      last
    />
  );
}

/**
 * Builds what the long press menu needs to know of a hit. Fields that the hit may leave undefined
 * become null in the summary, and the episode part is filled for episodes alone; a season gets
 * null there.
 */
function titleTarget(hit: CatalogTitleHit, kindLabel: string, locale: LocaleCode): ItemActionTarget {
  const { publicId, type, poster, canonicalPath, hasFile, year } = hit;
  return {
    catalogRef: publicId,
    kind: type,
    hasFile,
    summary: {
      title: searchRowTitle(hit, locale),
      meta: kindYearMeta(kindLabel, year),
      poster: poster ?? null,
      posterUrl: poster?.url ?? null,
      canonicalPath: canonicalPath ?? null,
      year: year ?? null,
      episode:
        type === 'EPISODE'
          ? {
              seriesTitle: hit.seriesTitle ?? null,
              seasonNumber: hit.seasonNumber ?? null,
              episodeNumber: hit.episodeNumber ?? null,
            }
          : null,
    },
  };
}

/**
 * Draws a person in up to three meta lines: the credit count, another name if that one matched,
 * and a few credits. The last two drop out when there is nothing to show, so metaLines is the
 * upper bound.
 */
export function PersonHitRow({ hit, locale, onFollow }: RowProps<CatalogPersonHit>) {
  const { colors } = useTheme();
  // The default covers an absent filmography, so the slice below works on a list.
  const { publicId, name, photo, matchedAka, creditCount, filmography = [] } = hit;
  const count = t(locale, 'catalog.search.creditCount', { count: creditCount });
  // These titles feed both the visible line and the spoken label, which keeps the two in step.
  const credits = filmography.slice(0, PERSON_CREDITS_SHOWN).map(({ title }) => title);
  const line = [Type.small, { color: colors.textMuted }];
  return (
    <TitleRow
      testID={`search-person-${publicId}`}
      title={name}
      art={photo}
      artKind="person"
      artLabel={name}
      locale={locale}
      recyclingKey={`person-${publicId}`}
      metaLines={3}
      meta={
        <View style={styles.lines}>
          <Text {...CHROME_TEXT} numberOfLines={1} testID={`search-person-count-${publicId}`} style={line}>
            {count}
          </Text>
          <AlsoKnownAs locale={locale} name={matchedAka} />
          {credits.length > 0 && (
            <Text numberOfLines={1} testID={`search-person-credits-${publicId}`} style={line}>
              {factLine(credits)}
            </Text>
          )}
        </View>
      }
      accessibilityLabel={spoken([name, alsoKnownAs(locale, matchedAka), count, ...credits])}
      onPress={() => {
        onFollow();
        // A person hit is given its type here, because recordHref falls back to the film segment
        // for a type it doesn't know. The type is written after the spread so that it wins.
        goForward(appRouter, recordHref(locale, { ...hit, type: 'PERSON' }));
      }}
      last
    />
  );
}

/** The person whom the words name, with the titles that one knows them from. */
export function TopPersonCard({ hit, locale, onFollow }: RowProps<CatalogPersonHit>) {
  const { colors } = useTheme();
  const { publicId, name, photo, matchedAka, knownForDepartment, filmography = [] } = hit;
  // The label key may be missing for a department. The value is then falsy, and the line as well
  // as its part of the spoken label are left out.
  const knownForKey = catalogKnownForLabelKey(knownForDepartment);
  const knownFor = knownForKey && t(locale, knownForKey);
  // A chip needs an id for its key and address and a visible label, so entries lacking either are
  // dropped. This happens before the cut to ten: of 14 entries with 3 unusable, 11 remain and 10
  // are shown.
  const titles = filmography.filter((entry) => entry.publicId !== '' && entry.title.trim() !== '');
  return (
    <View>
      <TitleRow
        testID="search-top-person"
        title={name}
        art={photo}
        artKind="person"
        artLabel={name}
        locale={locale}
        recyclingKey={`top-person-${publicId}`}
        metaLines={2}
        meta={
          (knownFor || matchedAka) && (
            <View style={styles.lines}>
              {knownFor && (
                <Text
                  {...CHROME_TEXT}
                  numberOfLines={1}
                  testID="search-top-person-known-for"
                  style={[Type.small, { color: colors.textMuted }]}
                >
                  {knownFor}
                </Text>
              )}
              <AlsoKnownAs locale={locale} name={matchedAka} />
            </View>
          )
        }
        accessibilityLabel={spoken([name, alsoKnownAs(locale, matchedAka), knownFor])}
        onPress={() => {
          onFollow();
          goForward(appRouter, recordHref(locale, { ...hit, type: 'PERSON' }));
        }}
        last
      />
      {titles.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          testID="search-top-person-titles"
          contentContainerStyle={styles.titles}
        >
          {titles.slice(0, TOP_PERSON_TITLES_SHOWN).map((entry) => (
            <Chip
              key={entry.publicId}
              kind="assist"
              label={entry.title}
              testID={`search-top-person-title-${entry.publicId}`}
              onPress={() => {
                // A chip leaves the search just as the row does, so it reports to onFollow too.
                onFollow();
                // The entry brings its own type, unlike the person above, and so leads to the page
                // of that title.
                goToRecord(appRouter, recordHref(locale, entry), entry.title);
              }}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

/** Says what was searched in place of the words, and offers the words themselves. */
export function CorrectionLine({
  locale,
  corrected,
  original,
  onSearchExactly,
}: {
  locale: LocaleCode;
  /**
   * The words that the results shown belong to.
   */
  corrected: string;
  /**
   * The words as they were typed, offered again by the link.
   */
  original: string;
  /**
   * Runs when the link is pressed; this line does not start a search by itself.
   */
  onSearchExactly: () => void;
}) {
  const { colors } = useTheme();
  const instead = t(locale, 'catalog.search.searchInsteadFor', { original });
  // True once the link has wrapped below the text. It is measured in onLayout by the link's top
  // edge: beside the text that edge is near 0, below it at least a line of text further down. With
  // a touch target of 44 the border lies at 22. The dot is then made transparent rather than
  // removed, because taking it out would narrow the text, could pull the link back up and set the
  // two layouts alternating.
  const [isBroken, setIsBroken] = useState(false);
  return (
    <View accessibilityLiveRegion="polite" testID="search-corrected" style={styles.correction}>
      <Text testID="search-corrected-to" style={[styles.correctedTo, { color: colors.textMuted }]}>
        {t(locale, 'catalog.search.showingResultsFor', { corrected })}
        <Text style={isBroken && styles.unseen}>{` ${CARD_META.separator} `}</Text>
      </Text>
      <Pressable
        accessibilityRole="link"
        accessibilityLabel={instead}
        onPress={onSearchExactly}
        // In a line of its own it has no dot before it.
        onLayout={({ nativeEvent }) => setIsBroken(nativeEvent.layout.y > MIN_TOUCH_TARGET / 2)}
        testID="search-corrected-instead"
        style={styles.instead}
      >
        <Text style={[styles.insteadLabel, { color: colors.text }]}>{instead}</Text>
      </Pressable>
    </View>
  );
}

/**
 * Null for a missing or empty name, so that spoken can leave it out.
 */
function alsoKnownAs(locale: LocaleCode, name: string | null | undefined): string | null {
  return name ? t(locale, 'catalog.search.alsoKnownAs', { title: name }) : null;
}

/**
 * The visible twin of alsoKnownAs. It renders nothing without a name, which lets the rows place it
 * unconditionally.
 */
function AlsoKnownAs({ locale, name }: { locale: LocaleCode; name: string | null | undefined }) {
  const { colors } = useTheme();
  if (!name) return null;
  return (
    <Text numberOfLines={1} style={[Type.small, styles.italic, { color: colors.textSecondary }]}>
      {alsoKnownAs(locale, name)}
    </Text>
  );
}

/**
 * Joins the parts of a spoken label and skips null and empty ones, so no stray commas are read:
 * "A", null and "B" give "A, B".
 */
const spoken = (parts: (string | null)[]) => parts.filter(Boolean).join(', ');

/**
 * The link may take the full width and wraps as a whole when it doesn't fit beside the text; the
 * onLayout check relies on that wrap.
 */
const styles = StyleSheet.create({
  lines: { gap: Spacing.half },
  italic: { fontStyle: 'italic' },
  titles: { gap: CHIP_GAP, paddingBottom: Spacing.three },
  correction: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', paddingTop: Spacing.one },
  correctedTo: { ...Type.small, paddingVertical: Spacing.two },
  unseen: { color: 'transparent' },
  instead: { maxWidth: '100%', minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  insteadLabel: { ...Type.small, fontFamily: FontFamily.semibold, textDecorationLine: 'underline' },
});
