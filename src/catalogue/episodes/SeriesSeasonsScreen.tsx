import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { appBarInsetHeight } from '../../chrome/AppBar';
import { useScreenTitle } from '../../chrome/ScreenHeader';
import { useOwnPageHeading } from '../../chrome/screenRoles';
import { errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { firstParam } from '../../core/routePaths';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useSafeArea } from '../../design/contentInsets';
import { ListGhost } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { catalogRecordRoute } from '../links';
import { CatalogList } from '../lists/CatalogList';
import { StickyPageHeader } from '../lists/StickyPageHeader';
import { TitleRow } from '../lists/TitleRow';
import { useParentRecord } from '../parentRecord';
import { NotFoundCard } from '../record/NotFoundCard';
import { fetchCatalogSeasons } from '../records';
import type { CatalogSeasonEntry } from '../types';
import { joined } from './EpisodeRow';

const NAMESPACE = 'SeriesSeasonsScreen';

type Seasons =
  | { phase: 'loading' | 'missing' }
  | { phase: 'ready'; seasons: CatalogSeasonEntry[] }
  | { phase: 'error'; message: string };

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
  const series = useParentRecord('series', seriesRef, locale, {
    namespace: NAMESPACE,
    message: 'could not load the series for the seasons header',
  });
  const [state, retry] = useSeasons(locale, seriesRef);
  const seasons = state.phase === 'ready' ? state.seasons : [];

  const total = sumOfEpisodes(seasons) ?? series?.totalEpisodeCount ?? 0;
  const heading = t(locale, 'catalog.section.seasons');
  const count = total > 0 ? t(locale, 'catalog.unit.episodes', { count: total }) : null;
  const subLine = joined([heading, ...(count ? [count] : [])]);
  useScreenTitle(series?.summary.card.title ?? (count && heading), series ? subLine : count);

  if (state.phase === 'missing') {
    return (
      <View
        style={[styles.fill, { backgroundColor: colors.background, paddingTop: ownHeading ? topInset : 0 }]}
      >
        <NotFoundCard locale={locale} testID="seasons-not-found" />
      </View>
    );
  }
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
              subLine={state.phase === 'ready' ? subLine : ' '}
              subLineTestID="seasons-subheader-sub"
            />
          </View>
        )
      }
      exhausted
      empty={
        <AsyncBoundary
          phase={state.phase === 'ready' ? 'empty' : state.phase}
          locale={locale}
          errorMessage={state.phase === 'error' ? state.message : null}
          onRetry={retry}
          loading={<ListGhost rows={4} testID="seasons-ghost" />}
        />
      }
    />
  );
}

function useSeasons(locale: LocaleCode, seriesRef: string): [Seasons, retry: () => void] {
  const [state, setState] = useState<Seasons>({ phase: 'loading' });
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    const token = new AbortController();
    fetchCatalogSeasons(seriesRef, locale, { signal: token.signal }).then(
      (answer) => {
        if (token.signal.aborted) return;
        setState(
          answer.kind === 'ok' ? { phase: 'ready', seasons: answer.data.seasons } : { phase: 'missing' },
        );
      },
      (error) => {
        if (token.signal.aborted || isAbortError(error)) return;
        logger.warn(NAMESPACE, 'seasons read failed', error);
        setState({ phase: 'error', message: errorMessage(error, locale) });
      },
    );
    return () => token.abort();
  }, [locale, seriesRef, attempt]);

  const retry = () => {
    setState({ phase: 'loading' });
    setAttempt((n) => n + 1);
  };
  return [state, retry];
}

/** Null where a season doesn't say how many it has. */
function sumOfEpisodes(seasons: readonly CatalogSeasonEntry[]): number | null {
  const counts = seasons.map(({ summary }) => summary.card.episodeCount);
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
