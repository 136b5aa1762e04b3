import type { ComponentProps } from 'react';

import { suppressNextAdArrival } from '../../ads/adGates';
import { ROUTES } from '../../core/routes/routePaths';
import { ClapperIcon, DownloadIcon, ForumIcon } from '../../design/icons';
import { openHandoff, RECORD_TARGET, useHandoffProbing } from '../../handoff/pressGuard';
import { unavailableTitleFor, useRequestUnavailableSheet } from '../../handoff/RequestUnavailableSheet';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { isDownloadableCardType, isNotAvailableYet } from '../../titles/availability';
import { episodeDisplayTitle } from '../../titles/captions';
import { useYouTubeTrailerConsent } from './head/trailerConsent';
import type { RecordActionContext, RecordPosture } from './posture';
import { CatalogRecordBody } from './RecordBody';
import { type TitlePageKind, useCatalogRecord } from './recordLoader';
import { RecordActionButton } from './RecordActionButton';
import type { EpisodePressTarget } from './seasons/SeasonSections';

/** The page of one film, series, season or episode, and where a person asks for it. */
export function CatalogRecordScreen({
  kind,
  locale,
  recordRef,
  topInset,
  onScroll,
}: {
  kind: TitlePageKind;
  locale: LocaleCode;
  recordRef: string;
} & Pick<ComponentProps<typeof CatalogRecordBody>, 'topInset' | 'onScroll'>) {
  const record = useCatalogRecord({ kind, locale, recordRef });
  const router = useLocaleRouter(locale);
  const trailer = useYouTubeTrailerConsent(locale);
  const request = useRequestUnavailableSheet(locale, 'record-request-sheet');
  const probing = useHandoffProbing();

  const get = (ref: string) => openHandoff(ref, () => router.push(`${ROUTES.GET}/${ref}`));
  const unavailable = (card: EpisodePressTarget, year?: number | null) =>
    isNotAvailableYet(card) ? unavailableTitleFor(card.id, episodeDisplayTitle(card, locale), year) : null;

  const primaryActions = ({ card, data, wideWindow, episodesGuide }: RecordActionContext) => {
    const downloadable = isDownloadableCardType(card.type);
    const missing = unavailable(card, card.year);
    const requestText = t(locale, 'library.handoff.unavailable.request');

    const main = missing ? (
      <RecordActionButton
        key="request"
        variant="primary"
        icon={ForumIcon}
        label={requestText}
        accessibilityLabel={`${t(locale, 'library.handoff.unavailable.title')}. ${requestText}`}
        onPress={() => request.ask(missing)}
        fitLabel={wideWindow}
      />
    ) : (
      <RecordActionButton
        key="get"
        variant="primary"
        icon={DownloadIcon}
        label={t(locale, 'library.handoff.download')}
        busy={probing === recordRef}
        onPress={() => get(recordRef)}
        fitLabel={wideWindow}
      />
    );
    const { trailer: video } = data;
    const watch = video && (
      <RecordActionButton
        key="trailer"
        variant="glass"
        icon={ClapperIcon}
        label={t(locale, 'catalog.action.trailer')}
        onPress={() => trailer.ask(video)}
        fitLabel={wideWindow}
      />
    );
    const episodes = episodesGuide !== null && (
      <RecordActionButton
        key="episodes"
        variant={downloadable ? 'glass' : 'primary'}
        label={t(locale, 'catalog.action.episodesShort')}
        accessibilityLabel={t(locale, 'catalog.action.allEpisodes')}
        onPress={() => {
          suppressNextAdArrival(0);
          goForward(appRouter, episodesGuide);
        }}
        fitLabel={wideWindow}
      />
    );
    if (!downloadable) return [episodes, watch];
    return kind === 'episode' ? [main, episodes, watch] : [main, watch, episodes];
  };

  const posture: RecordPosture = {
    target: RECORD_TARGET,
    headerTitleLines: 2,
    tileTitleYear: true,
    reportRoute: ROUTES.REPORT,
    primaryActions,
    onSeasonEpisodePress(episode) {
      const missing = unavailable(episode);
      if (missing) request.ask(missing);
      else get(episode.id);
    },
    seasonMarkUnavailable: true,
    seasonEpisodeHint: t(locale, 'library.handoff.title'),
    seasonEpisodeBusy: probing,
    discussionOn: (page) => page === 'movie' || page === 'series',
    discussionAgeGate: true,
  };

  return (
    <>
      <CatalogRecordBody
        kind={kind}
        locale={locale}
        recordRef={recordRef}
        topInset={topInset}
        onScroll={onScroll}
        record={record}
        posture={posture}
      />
      {trailer.sheet}
      {request.sheet}
    </>
  );
}
