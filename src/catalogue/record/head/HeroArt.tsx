import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { textLineHeight } from '../../../design/bones';
import { designEl } from '../../../design/elementIds';
import { factLine } from '../../../design/factLine';
import { gradientBackground } from '../../../design/gradient';
import { AppImage } from '../../../design/images/AppImage';
import type { ImageRecord } from '../../../design/images/imageRecord';
import { drawableImage } from '../../../design/images/sizeLadder';
import { frozen } from '../../../design/tables/frozen';
import { sizeForWidth } from '../../../design/tables/metrics';
import { RECORD_HERO } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily } from '../../../design/theme/tokens';
import { isLayoutRTL } from '../../../i18n/layoutDirection';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { scoreLabelFor } from '../../../titles/ratings';
import type { CatalogEpisodeRecord, CatalogTitleRecord } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { headlineRating, headlineScoreText } from './headlineRating';

export const PHONE_HERO_ART_HEIGHT = 260;
export const EPISODE_STILL_MAX_WINDOW_SHARE = 0.35;
export const EPISODE_STILL_GUTTER_PX = 16;

const ART_FADE_MS = 200;
const { scrim: CARD_SCRIM, backdropOpacity: ART_OPACITY } = RECORD_HERO.mobile.card;

/** Keeps the header and the status bar readable while art lies under them. */
export const RECORD_TOP_SCRIM = 'linear-gradient(to bottom, rgba(0,0,0,0.4) 0%, rgba(0,0,0,0) 100%)';

export const EPISODE_HERO_COPY = frozen({
  top: RECORD_RHYTHM.episodeTitleTop,
  gap: 4,
  titleSizePx: 20,
  factsSizePx: 13,
});

export function recordHeroArtHeight(width: number): number {
  return sizeForWidth(width) === 'mobile' ? PHONE_HERO_ART_HEIGHT : RECORD_HERO.backdropHeightPx.desktop;
}

/** A still of 16:9 that leaves the lower part of a low window to the text. */
export function episodeStillFrame({
  contentWidth,
  windowHeight,
  gutterPx = EPISODE_STILL_GUTTER_PX,
}: {
  contentWidth: number;
  windowHeight: number;
  gutterPx?: number;
}): { width: number; height: number } {
  const available = Math.max(0, contentWidth - 2 * gutterPx);
  const tallest = Math.floor((windowHeight * EPISODE_STILL_MAX_WINDOW_SHARE * 16) / 9);
  const width = Math.min(available, tallest);
  return { width, height: Math.round((width * 9) / 16) };
}

/** The scrim fades into the page, so it ends in the page's own colour. */
export function heroScrimOver(background: string): string {
  const channels = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i.exec(background)?.slice(1);
  if (!channels) return CARD_SCRIM;
  const rgb = channels.map((channel) => parseInt(channel, 16)).join(',');
  return CARD_SCRIM.replaceAll('rgba(9,9,11,', `rgba(${rgb},`);
}

/** The landscape art of a movie, series or season. */
export function recordBackdrop(record: CatalogTitleRecord): ImageRecord | null {
  return drawableImage(record.summary.card.plainBackdrop) ?? drawableImage(record.backdrops[0]);
}

export function episodeHeroArt(
  episode: CatalogEpisodeRecord,
  series: CatalogTitleRecord | null,
): ImageRecord | null {
  return (
    drawableImage(episode.still) ??
    drawableImage(episode.summary.card.still) ??
    (series && recordBackdrop(series))
  );
}

export function episodeHeroFacts(locale: LocaleCode, episode: CatalogEpisodeRecord): string {
  const { year, runtimeMinutes } = episode.summary.card;
  const rating = headlineRating(episode.ratings);
  const score = rating && headlineScoreText(locale, rating);
  return factLine([
    typeof year === 'number' && t(locale, 'catalog.episode.aired', { year }),
    score && [scoreLabelFor(rating.source), score].filter(Boolean).join(' '),
    typeof runtimeMinutes === 'number' && t(locale, 'catalog.unit.minutes', { minutes: runtimeMinutes }),
  ]);
}

/** What lies over art to keep text readable. The darker side is the one where lines start. */
export function HeroScrims({ topInset }: { topInset: number }) {
  const { colors } = useTheme();
  return (
    <>
      <View
        testID="record-hero-scrim"
        style={[
          StyleSheet.absoluteFill,
          isLayoutRTL() && styles.mirrored,
          gradientBackground(heroScrimOver(colors.background)),
        ]}
      />
      {topInset > 0 && (
        <View
          testID="record-top-scrim"
          style={[
            styles.top,
            { height: topInset + RECORD_RHYTHM.section },
            gradientBackground(RECORD_TOP_SCRIM),
          ]}
        />
      )}
    </>
  );
}

/** The band of art behind the top of a page. It takes no room and no touches. */
export function RecordHeroArt({
  image,
  height,
  topInset,
}: {
  image: ImageRecord;
  height: number;
  topInset: number;
}) {
  return (
    <View testID="record-hero-art" style={[styles.top, styles.untouchable, { height }]}>
      <Art image={image} rung="smallest" />
      <HeroScrims topInset={topInset} />
    </View>
  );
}

function Art(props: { image: ImageRecord; rung?: 'smallest' }) {
  return <AppImage {...props} contentFit="cover" transition={ART_FADE_MS} style={styles.art} />;
}

/** A box at the top of an episode's page; with art, that reaches up under the header. */
export function EpisodeHeroFrame({
  topInset,
  underHeader,
  height,
  backdrop,
  onHeight,
  testID,
  children,
}: {
  topInset: number;
  underHeader: boolean;
  /** Without it, the box is as tall as its text. */
  height?: number;
  backdrop: ReactNode;
  onHeight?: (height: number) => void;
  testID: string;
  children: ReactNode;
}) {
  return (
    <View
      testID={testID}
      onLayout={onHeight && (({ nativeEvent }) => onHeight(nativeEvent.layout.height))}
      style={[styles.episodeHero, { height }, underHeader && { marginTop: -topInset, paddingTop: topInset }]}
    >
      <View style={[StyleSheet.absoluteFill, styles.untouchable]}>{backdrop}</View>
      <View style={styles.copy}>{children}</View>
    </View>
  );
}

export function EpisodeBackdropHero({
  locale,
  data,
  art,
  topInset,
  ownHeading,
  reserveArt = false,
  onHeight,
}: {
  locale: LocaleCode;
  data: CatalogEpisodeRecord;
  art: ImageRecord | null;
  topInset: number;
  ownHeading: boolean;
  /** Art may still arrive: the hero already stands where it will stand then. */
  reserveArt?: boolean;
  onHeight?: (height: number) => void;
}) {
  const { colors } = useTheme();
  const facts = episodeHeroFacts(locale, data);
  return (
    <EpisodeHeroFrame
      testID={designEl('episodeHero')}
      topInset={topInset}
      underHeader={art !== null || reserveArt}
      onHeight={onHeight}
      backdrop={
        art && (
          <>
            <Art image={art} />
            <HeroScrims topInset={topInset} />
          </>
        )
      }
    >
      <Text
        accessibilityRole={ownHeading ? 'header' : undefined}
        style={[styles.title, { color: colors.text }]}
      >
        {data.summary.card.title}
      </Text>
      {facts !== '' && <Text style={[styles.facts, { color: colors.textSecondary }]}>{facts}</Text>}
    </EpisodeHeroFrame>
  );
}

const styles = StyleSheet.create({
  top: { position: 'absolute', top: 0, left: 0, right: 0 },
  untouchable: { pointerEvents: 'none' },
  mirrored: { transform: [{ scaleX: -1 }] },
  art: { width: '100%', height: '100%', opacity: ART_OPACITY },
  episodeHero: { justifyContent: 'flex-end' },
  copy: {
    paddingHorizontal: RECORD_RHYTHM.gutter,
    paddingTop: EPISODE_HERO_COPY.top,
    gap: EPISODE_HERO_COPY.gap,
  },
  title: {
    fontFamily: FontFamily.semibold,
    fontSize: EPISODE_HERO_COPY.titleSizePx,
    lineHeight: textLineHeight(EPISODE_HERO_COPY.titleSizePx),
  },
  facts: {
    fontFamily: FontFamily.medium,
    fontSize: EPISODE_HERO_COPY.factsSizePx,
    lineHeight: textLineHeight(EPISODE_HERO_COPY.factsSizePx),
  },
});
