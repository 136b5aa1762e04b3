/*
 * Fills the space under an empty search field with recent searches, popular titles, phrases
 * supplied by the caller and a few genres. The first three appear only if the caller asks for
 * them, while the genre section is there each time. Tapped phrases go back through onPhrase; a
 * genre chip leaves the search and opens the explore page instead.
 */
import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Chip, CHIP_GAP, CHIP_HEIGHT } from '../../chrome/controls/chips';
import type { HomeApp } from '../../core/app/homeApps';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { Bone } from '../../design/bones';
import { designEl } from '../../design/elementIds';
import { HIDDEN } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useGenres } from '../vocabularies';
import { SuggestionHeading } from './PhraseRow';
import { PopularRow, RecentSearchesRow } from './SuggestionRows';

const GENRE_CHIPS = 5;
/**
 * As many as GENRE_CHIPS. The widths double as keys, so no two may be equal.
 */
const GENRE_GHOSTS = [72, 96, 64, 88, 80];
const DAY_MS = 24 * 60 * 60_000;

/** Phrases from elsewhere, such as a member's own. */
export type PhraseSuggestions = {
  /**
   * A component rather than a list, so it can use hooks of its own. The member is null when nobody
   * is signed in.
   */
  Rows: ComponentType<{
    locale: LocaleCode;
    member: string | null;
    onPhrase: (phrase: string) => void;
  }>;
  /**
   * Called when a result is opened and its search is recorded, so not for each phrase typed.
   */
  noteSearched: (member: string, query: string) => void;
};

type IdleSuggestionsProps = {
  locale: LocaleCode;
  recentSearches: boolean;
  popularHomeApp?: HomeApp;
  phraseSuggestions?: PhraseSuggestions;
  onPhrase: (phrase: string) => void;
};

/** What stands under an empty field: ways to find something without typing. */
export function IdleSuggestions({
  locale,
  recentSearches,
  popularHomeApp,
  phraseSuggestions,
  onPhrase,
}: IdleSuggestionsProps) {
  const { user } = useAuth();
  const Phrases = phraseSuggestions?.Rows;
  // The key on PopularRow makes another app or locale start a new row, with nothing kept from the
  // last one.
  return (
    <View testID={designEl('searchSuggestions')} style={styles.page}>
      {recentSearches && <RecentSearchesRow locale={locale} onPhrase={onPhrase} />}
      {popularHomeApp && (
        <PopularRow key={`${popularHomeApp} ${locale}`} locale={locale} app={popularHomeApp} />
      )}
      {Phrases && <Phrases locale={locale} member={user?.userId ?? null} onPhrase={onPhrase} />}
      <View style={styles.genres}>
        <SuggestionHeading>{t(locale, 'catalog.search.tryHeading')}</SuggestionHeading>
        <GenreChips key={locale} locale={locale} />
      </View>
    </View>
  );
}

/** A few of them, and each day others. */
export function dailyGenreWindow<T>(genres: readonly T[], length: number, now: number = Date.now()): T[] {
  // Too few to rotate, so all are shown; the copy keeps the caller's array out of the result.
  if (genres.length <= length) return [...genres];
  // Whole days since the epoch, so the window moves at midnight UTC, one genre a day. With 8
  // genres on day 20006, first is 6, and a length of 5 gives the indexes 6, 7, 0, 1 and 2.
  // Doubling the list is enough for the wrap, since first and length are both below its size.
  const first = Math.floor(now / DAY_MS) % genres.length;
  return [...genres, ...genres].slice(first, first + length);
}

function GenreChips({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const genres = useGenres(locale, { isAwaited: true });
  // Null means not known yet and shows ghosts; an empty list is an answer and gets the prompt
  // below.
  if (genres === null) {
    return (
      <View {...HIDDEN} testID="search-genres-loading" style={styles.chips}>
        {GENRE_GHOSTS.map((width) => (
          <Bone key={width} width={width} height={CHIP_HEIGHT.md} radius={Radius.lg} />
        ))}
      </View>
    );
  }
  if (genres.length === 0) {
    return (
      <Text style={[Type.small, { color: colors.textSecondary }]}>
        {t(locale, 'catalog.search.emptyPrompt')}
      </Text>
    );
  }
  // The slug is encoded because it becomes part of an address, where an '&' would end the value
  // early.
  return (
    <View style={styles.chips}>
      {dailyGenreWindow(genres, GENRE_CHIPS).map(({ slug, name }) => (
        <Chip
          key={slug}
          kind="assist"
          label={name}
          testID={`search-suggestion-${slug}`}
          onPress={() => appRouter.push(`/${locale}${ROUTES.EXPLORE}?genre=${encodeURIComponent(slug)}`)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: Spacing.four, paddingVertical: Spacing.three },
  genres: { gap: Spacing.two },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: CHIP_GAP },
});
