import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type AccessibilityRole } from 'react-native';

import { useContentWindowDimensions } from '../../design/contentInsets';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { useArtRetry } from '../../design/images/artRetry';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import {
  CARD_ACTIONS,
  CARD_META,
  captionFontSizePx,
  RAIL_GEOMETRY,
  sizeForWidth,
} from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { portraitArtFor, seasonCardCaption } from '../captions';
import type { CatalogCard } from '../types';
import { CardMetaLine } from './CardMetaLine';

const { caption } = RAIL_GEOMETRY.poster;
const CAPTION_INSET = caption.paddingHorizontalPx.mobile;

export type CardPress = { onPress?: () => void; role?: AccessibilityRole };

type PosterTileProps = {
  card: CatalogCard;
  locale: LocaleCode;
  displayTitle: string;
  tileWidth: number;
  press: CardPress;
  pressProps?: AppPressableProps;
  accessibilityLabel?: string;
  actions?: ReactNode;
  artFoot?: ReactNode;
  captionLine?: ReactNode;
  suppressEpisodeTag?: boolean;
  weekMeta?: boolean;
  browseCaption?: boolean;
  testIDPrefix?: string;
};

/** A title as its poster, with the facts in a panel under the art. The art names the title, so the panel doesn't. */
export function PosterTile({
  card,
  locale,
  displayTitle,
  tileWidth,
  press,
  pressProps,
  accessibilityLabel,
  actions,
  artFoot,
  captionLine,
  suppressEpisodeTag,
  weekMeta,
  browseCaption = false,
  testIDPrefix = 'poster',
}: PosterTileProps) {
  const { colors } = useTheme();
  const isPhone = sizeForWidth(useContentWindowDimensions().width) === 'mobile';
  const art = portraitArtFor(card);
  const { failed, retryKey, onError, onLoad } = useArtRetry(art?.url);
  const season = seasonCardCaption(card, (key, params) => t(locale, key, params));
  const { fontSize, meta } = captionLook(tileWidth, isPhone, browseCaption);
  const part = (name: string) => `${testIDPrefix}-${name}-${card.id}`;
  const titleStyle = [styles.title, { color: colors.text, fontSize }];

  const tile = (
    <Pressable
      testID={`${testIDPrefix}-${card.id}`}
      onPress={press.onPress}
      accessibilityRole={press.role}
      accessibilityLabel={accessibilityLabel ?? season?.ariaLabel ?? displayTitle}
      {...pressProps}
      style={[styles.tile, { width: tileWidth }, Boolean(actions) && styles.fill]}
    >
      {art && !failed ? (
        <AppImage
          key={retryKey}
          testID={part('art')}
          image={art}
          boxWidth={tileWidth}
          boxHeight={tileWidth * 1.5}
          priority="high"
          contentFit="cover"
          recyclingKey={card.id}
          onError={onError}
          onLoad={onLoad}
          style={styles.art}
        />
      ) : (
        <ArtPlaceholder testID={failed ? part('art-fallback') : undefined} style={styles.art} />
      )}
      {artFoot ? (
        <View testID={part('art-foot')} style={styles.foot}>
          <View style={styles.hung}>{artFoot}</View>
        </View>
      ) : null}
      <View style={styles.caption}>
        {!season && failed && (
          <Text testID={part('title')} numberOfLines={2} style={titleStyle}>
            {displayTitle}
          </Text>
        )}
        {season && (
          <Text testID="poster-season-title" numberOfLines={1} style={titleStyle}>
            {season.title}
          </Text>
        )}
        <CardMetaLine
          card={card}
          locale={locale}
          colors={colors}
          fontSizePx={fontSize}
          blockAlign="center"
          weekMeta={weekMeta}
          suppressEpisodeTag={suppressEpisodeTag}
          testID={part('meta')}
          {...meta}
        />
        {captionLine}
      </View>
    </Pressable>
  );

  if (!actions) return tile;
  return (
    <View style={[styles.wrapper, { width: tileWidth }]}>
      {tile}
      <View style={styles.actions}>{actions}</View>
    </View>
  );
}

function captionLook(tileWidth: number, isPhone: boolean, browse: boolean) {
  const { browseCaption, posterCaption, posterCaptionWide } = CARD_META;
  const size = (table: { fontSizeMinPx: number; fontSizeTileRatio: number }, largest: number) =>
    captionFontSizePx(tileWidth, CAPTION_INSET, table, largest);
  if (browse) {
    return {
      fontSize: size(browseCaption, browseCaption.fontSizeMaxPx),
      meta: { gapPx: browseCaption.gapPx, lines: 2, split: 'identity', hideScoreLabel: isPhone },
    } as const;
  }
  if (isPhone) {
    return {
      fontSize: size(posterCaption, posterCaption.fontSizeMaxPx),
      meta: { gapPx: posterCaption.gapPx, lines: 2, split: 'score' },
    } as const;
  }
  return {
    fontSize: size(posterCaptionWide, posterCaptionWide.fontSizePx),
    meta: { gapPx: posterCaptionWide.gapPx, lines: 1, split: 'identity' },
  } as const;
}

const styles = StyleSheet.create({
  wrapper: { flexGrow: 1 },
  fill: { flexGrow: 1 },
  tile: { borderRadius: Radius.lg, overflow: 'hidden' },
  art: { width: '100%', aspectRatio: 2 / 3 },
  foot: { height: 0, zIndex: 1, pointerEvents: 'none' },
  hung: { position: 'absolute', bottom: 0, start: 0, end: 0 },
  caption: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: caption.paddingTopPx.mobile,
    paddingHorizontal: CAPTION_INSET,
    paddingBottom: caption.paddingBottomPx.mobile,
    gap: caption.gapPx.mobile,
    backgroundColor: caption.panelRgba,
  },
  title: { fontFamily: FontFamily.semibold, textAlign: 'center' },
  actions: {
    position: 'absolute',
    top: CARD_ACTIONS.posterInsetPx,
    end: CARD_ACTIONS.posterInsetPx,
    gap: CARD_ACTIONS.gapPx,
    pointerEvents: 'box-none',
  },
});
