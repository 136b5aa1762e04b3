/*
 * Shows the seasons of one series as rows that lead to each season's own page. The route turns the
 * ref parameter, the locale and the safe area into props. The screen then makes two separate
 * reads: the series, for its title and a fallback episode total, and the seasons, whose outcome
 * decides between rows, placeholder, error and not-found card. Where the screen owns its page
 * heading it adds a sticky header and the top inset; the screen title is set either way.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { appBarInsetHeight } from '../../chrome/header/AppBar';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { errorMessage } from '../../core/errors';
import { firstParam } from '../../core/routes/routePaths';
import { useRead } from '../../core/state/useRead';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useSafeArea } from '../../design/contentInsets';
import { factLine } from '../../design/factLine';
import { ListGhost } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { StickyPageHeader } from '../../lists/StickyPageHeader';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { TitleRow } from '../../titles/cards/TitleRow';
import { catalogRecordRoute } from '../../titles/links';
import { fetchCatalogSeasons } from '../../titles/records';
import type { CatalogSeasonEntry } from '../../titles/types';
import { useParentRecord } from '../parentRecord';
import { NotFoundCard } from '../../chrome/screen/NotFoundCard';

const NAMESPACE = 'SeriesSeasonsScreen';

export function SeriesSeasonsRoute() {
  const { ref } = useLocalSearchParams();
  const { top } = useSafeArea();
  return (
    <SeriesSeasonsScreen
      locale={useAppLocale()}
      seriesRef={firstParam(ref) ?? ''}
      topInset={appBarInsetHeight(top)}
    />
  );
}

/** Every season of a series. */
export function SeriesSeasonsScreen({
  locale,
  seriesRef,
  topInset = 0,
}: {
  locale: LocaleCode;
  seriesRef: string;
  topInset?: number;
}) {
  const { colors } = useTheme();
  const ownHeading = useOwnPageHeading();
  // The list doesn't wait for the series: as long as it is missing, the headings make do with what
  // the seasons give.
  const series = useParentRecord('series', seriesRef, locale, {
    namespace: NAMESPACE,
    message: 'could not load the series for the seasons header',
  });
  // The first argument is the same for any series, so the locale and the ref go into again to tell
  // one read from another.
  const read = useRead('seasons', (signal) => fetchCatalogSeasons(seriesRef, locale, { signal }), {
    again: `${locale} ${seriesRef}`,
    warning: { namespace: NAMESPACE, message: 'seasons read failed' },
  });
  // A read can fail outright, which ends in an error with a retry, or succeed with an answer whose
  // kind isn't ok, which ends in the not-found card.
  const answer = read.phase === 'ready' ? read.value : null;
  const seasons = answer?.kind === 'ok' ? answer.data.seasons : [];

  // The seasons' own sum wins, even when it is 0; the series total stands in only when the sum is
  // null. A final 0 hides the count.
  const total = sumOfEpisodes(seasons) ?? series?.totalEpisodeCount ?? 0;
  const heading = t(locale, 'catalog.section.seasons');
  const count = total > 0 ? t(locale, 'catalog.unit.episodes', { count: total }) : null;
  const subLine = factLine([heading, count]);
  // Without the series the heading moves up into the title and only the count stays beneath, so
  // the heading isn't said twice. With no count either, both are null.
  useScreenTitle(series?.summary.card.title ?? (count && heading), series ? subLine : count);

  // Has to stay below the hooks: returning before one of them would change their number between
  // renders, which React forbids.
  if (answer && answer.kind !== 'ok') {
    return (
      <View
        style={[styles.fill, { backgroundColor: colors.background, paddingTop: ownHeading ? topInset : 0 }]}
      >
        <NotFoundCard locale={locale} testID="seasons-not-found" />
      </View>
    );
  }
  // Until an ok answer arrives the data is an empty array, so loading and errors appear through
  // the empty slot. An ok answer without seasons is passed on as 'empty', since its read phase
  // would be 'ready'. The sub line is a single space until then, which holds its place in the
  // header.
  return (
    <CatalogList
      locale={locale}
      adSurface="sublist"
      data={seasons}
      keyExtractor={({ summary }) => summary.card.id}
      renderItem={(season, index) => (
        <SeasonRow locale={locale} season={season} last={index === seasons.length - 1} />
      )}
      topInset={ownHeading ? topInset : 0}
      stickyHeader={
        ownHeading && (
          <View style={{ backgroundColor: colors.background }}>
            <StickyPageHeader
              title={series?.summary.card.title ?? heading}
              subLine={answer ? subLine : ' '}
              subLineTestID="seasons-subheader-sub"
            />
          </View>
        )
      }
      exhausted
      empty={
        <AsyncBoundary
          phase={answer ? 'empty' : read.phase}
          locale={locale}
          errorMessage={read.phase === 'error' ? errorMessage(read.error, locale) : null}
          onRetry={read.retry}
          loading={<ListGhost rows={4} testID="seasons-ghost" />}
        />
      }
    />
  );
}

/** Null where a season doesn't say how many it has. */
function sumOfEpisodes(seasons: readonly CatalogSeasonEntry[]): number | null {
  const counts = seasons.map(({ summary }) => summary.card.episodeCount);
  // One unknown count makes the whole sum unknown: 10 and 12 give 22, but 10 and null give null.
  // No seasons at all also give null rather than 0, so the caller can use the series total while
  // the seasons are being read.
  const isKnown = counts.length > 0 && counts.every((count) => typeof count === 'number');
  return isKnown ? counts.reduce((sum, count) => sum + (count ?? 0), 0) : null;
}

function SeasonRow({
  locale,
  season,
  last,
}: {
  locale: LocaleCode;
  season: CatalogSeasonEntry;
  last: boolean;
}) {
  // The row shows any numeric count, 0 included, whereas the heading leaves a total of 0 out.
  const { id, title, poster, episodeCount, canonicalPath } = season.summary.card;
  return (
    <TitleRow
      title={title}
      art={poster}
      locale={locale}
      recyclingKey={id}
      meta={
        typeof episodeCount === 'number'
          ? t(locale, 'catalog.unit.episodes', { count: episodeCount })
          : undefined
      }
      last={last}
      onPress={() => goForward(appRouter, catalogRecordRoute(locale, canonicalPath))}
      testID={`series-season-${id}`}
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
