import { useState, type ReactNode } from 'react';
import {
  ScrollView,
  StyleSheet,
  Text,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { recordAdSlots, RECORD_MEDIA_AD_HEIGHT, type RecordAdSlot } from '../../ads/placements';
import { TOGGLE_SCROLL_THROTTLE_MS } from '../../chrome/quickReturn';
import { communityRetryAfterText } from '../../community/retryAfter';
import { toBareCatalogRef } from '../../core/catalogRefs';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { sizeForWidth } from '../../design/tables/metrics';
import { RECORD_HERO } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ListAdOnce } from '../lists/listAdLedger';
import type { CatalogRecordLoad, TitlePageKind } from '../recordLoader';
import type { CatalogEpisodeRecord, CatalogSeasonRecord } from '../types';
import { HeaderBlock, IconRowStrip } from './HeaderBlock';
import {
  EpisodeBackdropHero,
  episodeHeroArt,
  recordBackdrop,
  RecordHeroArt,
  recordHeroArtHeight,
} from './HeroArt';
import { CatalogRemovedScreen, NotFoundCard } from './NotFoundCard';
import type { RecordPosture, RecordTarget } from './posture';
import { RecordRatingsRow } from './RecordFacts';
import { useHeaderOverArt, useRecordScroll, useRecordTitle } from './recordHeader';
import { RecordSkeleton } from './RecordSkeleton';
import { RECORD_RHYTHM } from './rhythm';
import { SectionHeading } from './SectionHeading';
import { CreditsLine, SynopsisClamp } from './Synopsis';

/** The height of an ad among the sections that has no picture or film of its own. */
export const RECORD_NATIVE_AD_HEIGHT = 80;

type PageProps = {
  kind: TitlePageKind;
  locale: LocaleCode;
  recordRef: string;
  topInset: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  posture: RecordPosture;
};

/** A title's page in every state of its read. */
export function CatalogRecordBody({
  record,
  topInset = 0,
  ...page
}: Omit<PageProps, 'topInset'> & { topInset?: number; record: CatalogRecordLoad }) {
  const { kind, locale, recordRef, posture } = page;
  const { state } = record;
  useRecordTitle(kind, locale, recordRef, record, posture.headerTitleLines);

  if (state.phase === 'loading')
    return <LoadingPage kind={kind} target={posture.target} topInset={topInset} />;
  if (state.phase === 'error') {
    return (
      <PlainPage topInset={topInset}>
        <FailedRead locale={locale} record={record} message={state.message} />
      </PlainPage>
    );
  }
  switch (state.result.kind) {
    case 'missing':
      return (
        <PlainPage topInset={topInset}>
          <NotFoundCard locale={locale} testID="record-not-found" />
        </PlainPage>
      );
    case 'gone':
      return (
        <PlainPage topInset={topInset}>
          <CatalogRemovedScreen locale={locale} title={state.result.title} />
        </PlainPage>
      );
    case 'ok':
      return (
        <RecordPage
          key={state.result.data.summary.card.id}
          {...page}
          topInset={topInset}
          data={state.result.data}
          isFallbackSynopsis={state.result.fieldFallback.synopsis}
        />
      );
  }
}

function LoadingPage({
  kind,
  target,
  topInset,
}: {
  kind: TitlePageKind;
  target: RecordTarget;
  topInset: number;
}) {
  const { colors } = useTheme();
  useHeaderOverArt(kind !== 'episode');
  return (
    <View style={[styles.fill, styles.clipped, { backgroundColor: colors.background }]}>
      <RecordSkeleton shape={kind === 'movie' ? 'title' : kind} target={target} topInset={topInset} />
    </View>
  );
}

function PlainPage({ topInset, children }: { topInset: number; children: ReactNode }) {
  const { colors } = useTheme();
  useHeaderOverArt(false);
  return (
    <View style={[styles.fill, { paddingTop: topInset, backgroundColor: colors.background }]}>
      {children}
    </View>
  );
}

function FailedRead({
  locale,
  record: { rateLimit, retry },
  message,
}: {
  locale: LocaleCode;
  record: CatalogRecordLoad;
  message: string;
}) {
  const { colors } = useTheme();
  return (
    <>
      {rateLimit.isRateLimited && (
        <Text
          aria-live="polite"
          testID="record-rate-limited"
          style={[styles.rateLimit, { color: colors.textMuted }]}
        >
          {communityRetryAfterText(locale, rateLimit.retryAfter)}
        </Text>
      )}
      <AsyncBoundary
        phase="error"
        locale={locale}
        errorMessage={message}
        onRetry={retry}
        retryDisabled={rateLimit.isRateLimited}
      />
    </>
  );
}

function RecordPage({
  kind,
  locale,
  recordRef,
  topInset,
  onScroll,
  posture,
  data,
  isFallbackSynopsis = false,
}: PageProps & { data: CatalogSeasonRecord & CatalogEpisodeRecord; isFallbackSynopsis?: boolean }) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  const [episodeHeroHeight, setEpisodeHeroHeight] = useState<number | null>(null);
  const { card, synopsis } = data.summary;
  const isEpisode = kind === 'episode';
  const isTitle = kind === 'movie' || kind === 'series';
  const wideWindow = sizeForWidth(width) !== 'mobile';

  const art = isEpisode ? episodeHeroArt(data, null) : recordBackdrop(data);
  const artHeight = episodeHeroHeight ?? recordHeroArtHeight(width);
  const scroll = useRecordScroll({ artEnd: artHeight - topInset, onScroll });
  useHeaderOverArt(art !== null && !scroll.pastHero);

  const actions = posture.primaryActions({
    kind,
    locale,
    recordRef,
    bareRef: toBareCatalogRef(recordRef) ?? recordRef,
    data,
    card,
    wideWindow,
    contentWidth: width,
    episodesGuide: episodesGuide(kind, locale, recordRef, data),
  });
  const hasSteps = isEpisode && Boolean(data.previousEpisode || data.nextEpisode);
  const afterStrip = hasSteps ? RECORD_RHYTHM.episodeNavToSection : RECORD_RHYTHM.attachedStrip;
  const hasPeople = data.cast.length > 0 || data.crew.length > 0;

  return (
    <ScrollView
      testID="record-scroll"
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={TOGGLE_SCROLL_THROTTLE_MS}
      onScroll={scroll.onScroll}
      onLayout={scroll.onLayout}
      style={[styles.fill, { backgroundColor: colors.background }]}
      contentContainerStyle={{ paddingTop: topInset, paddingBottom: RECORD_RHYTHM.section }}
    >
      {!isEpisode && art && (
        <RecordHeroArt image={art} height={recordHeroArtHeight(width)} topInset={topInset} />
      )}
      {isEpisode && (
        <EpisodeBackdropHero
          locale={locale}
          data={data}
          art={art}
          topInset={topInset}
          ownHeading={false}
          onHeight={setEpisodeHeroHeight}
        />
      )}
      <HeaderBlock kind={kind} locale={locale} data={data} actions={actions} wideWindow={wideWindow} />
      <IconRowStrip
        kind={kind}
        locale={locale}
        data={data}
        recordRef={recordRef}
        reportRoute={posture.reportRoute}
      />
      {synopsis ? (
        <View testID="record-synopsis-block" style={[styles.block, { marginTop: afterStrip }]}>
          <SectionHeading>{t(locale, 'catalog.section.synopsis')}</SectionHeading>
          <SynopsisClamp
            locale={locale}
            synopsis={synopsis}
            maxWidth={wideWindow ? RECORD_HERO.synopsisMaxWidthPx : undefined}
            fallbackBadge={isFallbackSynopsis ? t(locale, 'catalog.fallback.badge') : undefined}
          />
        </View>
      ) : null}
      {!isEpisode && <RecordRatingsRow data={data} locale={locale} colors={colors} attached={!synopsis} />}
      <View
        testID="record-credits-block"
        style={[
          styles.block,
          { marginTop: isEpisode && !synopsis ? afterStrip : RECORD_RHYTHM.ratingsToCredits },
        ]}
      >
        <CreditsLine locale={locale} data={data} withWriter={isEpisode} />
      </View>
      <RecordAd kind={kind} slot="afterCredits" />
      {isTitle && hasPeople && <RecordAd kind={kind} slot="afterCast" />}
    </ScrollView>
  );
}

/** Where all episodes around the page's title are listed. */
function episodesGuide(
  kind: TitlePageKind,
  locale: LocaleCode,
  recordRef: string,
  { parentSeason, parentSeries }: CatalogEpisodeRecord,
): string | null {
  const guide = (level: string, ref: string) => `/${locale}/${level}/${encodeURIComponent(ref)}/episodes`;
  if (kind === 'movie') return null;
  if (kind !== 'episode') return guide(kind, recordRef);
  if (parentSeason) return guide('season', parentSeason.id);
  return parentSeries ? guide('series', parentSeries.id) : null;
}

function RecordAd({ kind, slot }: { kind: TitlePageKind; slot: RecordAdSlot }) {
  if (!recordAdSlots(kind).includes(slot)) return null;
  return (
    <ListAdOnce
      surface="details"
      height={RECORD_NATIVE_AD_HEIGHT}
      mediaHeight={RECORD_MEDIA_AD_HEIGHT}
      wrap={(ad, height) => (
        <View style={[styles.block, { marginTop: RECORD_RHYTHM.section }]}>
          <View testID={`record-native-ad-${slot}`} style={{ height, overflow: 'hidden' }}>
            {ad}
          </View>
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  clipped: { overflow: 'hidden' },
  block: { paddingHorizontal: RECORD_RHYTHM.gutter },
  rateLimit: { ...Type.small, textAlign: 'center', padding: Spacing.three },
});
