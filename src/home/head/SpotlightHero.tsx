import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Easing, StyleSheet, Text, View, type LayoutChangeEvent } from 'react-native';

import { useContentWindowDimensions } from '../../design/contentInsets';
import { isLowRamDevice, useReduceMotion } from '../../design/deviceSignals';
import { designEl } from '../../design/elementIds';
import { HIDDEN } from '../../design/ghosts';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { Pressable } from '../../design/Pressable';
import { sizeForWidth } from '../../design/tables/metrics';
import { FEATURED_BAND } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../design/theme/tokens';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { currentAppState, onAppStateChange } from '../../device/appState';
import { isLayoutRTL } from '../../i18n/layoutDirection';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useItemLongPress } from '../../titles/actions/ItemActionSheetProvider';
import { itemTargetForCard, type ItemActionTarget } from '../../titles/actions/itemTargets';
import { bandHeightFor, HOME_GUTTER } from '../../titles/cards/posterGrid';
import type { LibraryOverlays } from '../../titles/marks/overlay';
import { goToRecord } from '../../titles/titleHints';
import type { CatalogCard } from '../../titles/types';
import type { HomeRow } from '../feed/homeRecords';
import { spotlightStartIndex } from '../homeRules';
import { BAND_TITLE, bandCopyLayout, SYNOPSIS_FONT_PX, SYNOPSIS_LINE_PX } from './spotlightLayout';
import { useSlides } from './useSlides';

const ZOOM_LEG_MS = 14_000;
const ZOOM_SCALE = 1.06;
const { indicator, artOpacity, artFocusY } = FEATURED_BAND;

export type SpotlightMarks = Required<Pick<ItemActionTarget, 'overlay' | 'onSheetVisibilityChange'>>;
export type RenderSpotlightActions = (card: CatalogCard, marks: SpotlightMarks) => ReactNode;

type HomeSpotlightHeroProps = {
  locale: LocaleCode;
  row: HomeRow;
  /** Every device with the same composition opens on the same title. */
  seed: string | null;
  renderActions?: RenderSpotlightActions;
  overlays: LibraryOverlays;
  inView?: boolean;
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** Chosen titles, one after the other, over the dimmed art of each. */
export function HomeSpotlightHero({
  locale,
  row,
  seed,
  renderActions,
  overlays,
  inView = true,
  onLayout,
}: HomeSpotlightHeroProps) {
  const { colors } = useTheme();
  const { width, height, fontScale } = useContentWindowDimensions();
  const isPhone = sizeForWidth(width) === 'mobile';
  const [sheetOpen, setSheetOpen] = useState(false);
  const { active, visit } = useAppVisits();
  const paused = sheetOpen || !active;

  const start = spotlightStartIndex(row.items, seed);
  const slides = [...row.items.slice(start), ...row.items.slice(0, start)];
  const { index, progress } = useSlides(slides.length, { halted: paused || !inView, visit });
  const zoom = useSlowZoom(!paused && inView);
  const card = slides[index];

  const marks: SpotlightMarks = {
    overlay: (card && overlays.get(card.id)) ?? null,
    onSheetVisibilityChange: setSheetOpen,
  };
  const longPress = useItemLongPress(card ? itemTargetForCard(card, locale, marks) : null, locale);
  if (!card) return null;

  const bandHeightPx = bandHeightFor(height, width);
  const logo = card.logo?.url ? card.logo : null;
  const copy = bandCopyLayout({
    bandHeightPx,
    isPhone,
    hasActionRow: renderActions !== undefined,
    hasSynopsis: Boolean(card.synopsis),
    fontScale,
    hasLogo: logo !== null,
  });
  const title = BAND_TITLE[isPhone ? 'phone' : 'wide'];
  const titleLines = Math.max(1, Math.min(2, Math.floor(copy.titleBoxPx / (title.lineHeight * fontScale))));
  const actions = renderActions?.(card, marks);

  return (
    <View testID={designEl('featuredBand')} onLayout={onLayout}>
      <Pressable
        accessibilityRole="link"
        accessibilityLabel={t(locale, 'home.spotlight.slideLabel', {
          eyebrow: t(locale, FEATURED_BAND.eyebrowKey),
          title: card.title,
        })}
        accessibilityHint={
          slides.length > 1
            ? t(locale, 'home.spotlight.slideOf', { n: index + 1, m: slides.length })
            : undefined
        }
        onPress={() => goToRecord(appRouter, `/${locale}${card.canonicalPath}`, card.title)}
        {...longPress}
        style={[styles.band, { height: bandHeightPx, backgroundColor: colors.background }]}
      >
        <Backdrop card={card} zoom={zoom} />
        <View {...HIDDEN} style={[styles.name, { bottom: copy.logoWrapBottomPx }]}>
          {logo ? (
            <AppImage
              image={logo}
              slab={false}
              contentFit="contain"
              contentPosition="left center"
              style={{ width: isPhone ? '52%' : '62%', height: copy.logoHeightPx }}
            />
          ) : (
            <Text
              testID="home-band-title"
              numberOfLines={titleLines}
              style={[styles.title, title, !isPhone && styles.narrowTitle, { color: colors.text }]}
            >
              {card.title}
            </Text>
          )}
        </View>
        {copy.synopsisLines > 0 && (
          <Text
            testID="home-band-synopsis"
            numberOfLines={copy.synopsisLines}
            style={[
              styles.synopsis,
              isPhone ? styles.toTheEnd : styles.narrowSynopsis,
              { bottom: copy.synopsisBottomPx, color: colors.text },
            ]}
          >
            {card.synopsis}
          </Text>
        )}
        {actions && (
          <View testID="home-band-actions" style={styles.actions}>
            {actions}
          </View>
        )}
        {slides.length > 1 && !isPhone && (
          <Indicators count={slides.length} current={index} progress={progress} />
        )}
      </Pressable>
    </View>
  );
}

function Backdrop({ card, zoom }: { card: CatalogCard; zoom: Animated.Value }) {
  const art = card.plainBackdrop ?? card.backdrop;
  if (!art?.url) return <ArtPlaceholder kind="still" style={styles.art} />;
  const scale = zoom.interpolate({ inputRange: [0, 1], outputRange: [1, ZOOM_SCALE] });
  return (
    <Animated.View style={[styles.art, { transform: [{ scale }] }]}>
      <AppImage
        image={art}
        rung="smallest"
        contentFit="cover"
        contentPosition={{ top: `${artFocusY * 100}%`, left: '50%' }}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
}

function Indicators({
  count,
  current,
  progress,
}: {
  count: number;
  current: number;
  progress: Animated.Value;
}) {
  const from = indicator.segmentWidthPx * (isLayoutRTL() ? 1 : -1);
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [from, 0] });
  return (
    <View style={styles.indicators}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={styles.track}>
          {index === current && <Animated.View style={[styles.fill, { transform: [{ translateX }] }]} />}
        </View>
      ))}
    </View>
  );
}

/** Whether the app is in front, and a number that changes with each return to it. */
function useAppVisits(): { active: boolean; visit: number } {
  const [state, setState] = useState(() => ({ active: isInFront(currentAppState()), visit: 0 }));
  useEffect(
    () =>
      onAppStateChange((next) =>
        setState(({ active, visit }) => {
          const nowActive = isInFront(next);
          return { active: nowActive, visit: nowActive && !active ? visit + 1 : visit };
        }),
      ),
    [],
  );
  return state;
}

const isInFront = (state: string) => state !== 'background' && state !== 'inactive';

/** Out and back, for as long as somebody watches. */
function useSlowZoom(running: boolean): Animated.Value {
  const [zoom] = useState(() => new Animated.Value(0));
  const still = useReduceMotion() || isLowRamDevice();
  useEffect(() => {
    if (still) zoom.setValue(0);
    if (still || !running) return;
    const leg = (toValue: number) =>
      Animated.timing(zoom, {
        toValue,
        duration: ZOOM_LEG_MS,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: ANIMATION_THREAD,
      });
    const loop = Animated.loop(Animated.sequence([leg(1), leg(0)]));
    loop.start();
    return () => loop.stop();
  }, [zoom, still, running]);
  return zoom;
}

const styles = StyleSheet.create({
  band: { overflow: 'hidden' },
  art: { ...StyleSheet.absoluteFill, opacity: artOpacity },
  name: {
    position: 'absolute',
    top: 0,
    start: HOME_GUTTER,
    end: HOME_GUTTER,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  title: { fontFamily: FontFamily.bold },
  narrowTitle: { maxWidth: '80%' },
  synopsis: {
    position: 'absolute',
    start: HOME_GUTTER,
    fontFamily: FontFamily.regular,
    fontSize: SYNOPSIS_FONT_PX,
    lineHeight: SYNOPSIS_LINE_PX,
    opacity: 0.8,
  },
  toTheEnd: { end: HOME_GUTTER },
  narrowSynopsis: { width: '58%' },
  actions: {
    position: 'absolute',
    start: HOME_GUTTER,
    bottom: indicator.insetBottomPx,
    flexDirection: 'row',
    gap: Spacing.two,
  },
  indicators: {
    position: 'absolute',
    end: HOME_GUTTER,
    bottom: indicator.insetBottomPx,
    flexDirection: 'row',
    gap: indicator.gapPx,
    pointerEvents: 'none',
  },
  track: {
    width: indicator.segmentWidthPx,
    height: indicator.segmentHeightPx,
    borderRadius: Radius.full,
    backgroundColor: indicator.trackRgba,
    overflow: 'hidden',
  },
  fill: { width: '100%', height: '100%', backgroundColor: indicator.fillRgba },
});
