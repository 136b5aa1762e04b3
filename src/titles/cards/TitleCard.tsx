/*
 * Draws one catalogue card as a poster tile, a flat list row or a bordered box, with the press
 * handling settled once before the shape is chosen. Theme, window width and long press come first,
 * since hooks have to run in the same order on each render. The poster variant then returns early,
 * while the row and the box share one title, one art and one facts block. That block goes through
 * TileCaptionStack, which puts a screen's own additions below the meta line.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useContentWindowDimensions } from '../../design/contentInsets';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import { RAIL_GEOMETRY, sizeForWidth } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useItemLongPress } from '../actions/ItemActionSheetProvider';
import { itemTargetForCard, type ItemActionTarget } from '../actions/itemTargets';
import { SAVE_FRAME_INSET_PX } from '../actions/clusters';
import { episodeListTitle, portraitArtFor, seasonCardCaption } from '../captions';
import { goToRecord } from '../titleHints';
import { titleWithYear } from '../titleWithYear';
import type { CatalogCard } from '../types';
import { CardMetaLine } from './CardMetaLine';
import { PosterTile, type CardPress } from './PosterTile';
import { TITLE_ROW_THUMB_HEIGHT, TITLE_ROW_THUMB_WIDTH, TitleRow } from './TitleRow';

export type HomeTitleCardProps = {
  card: CatalogCard;
  locale: LocaleCode;
  variant?: 'card' | 'poster';
  /** Posters only. */
  tileWidth?: number;
  actions?: ReactNode;
  /** How far the boxed card's actions reach out of its corner. */
  actionsInsetPx?: number;
  /**
   * Reaches the flat row; the poster and the box take no notice of it.
   */
  last?: boolean;
  /**
   * False takes away both the link to the title's page and the sheet built from the card. An
   * onPress from the caller still works.
   */
  linkToRecord?: boolean;
  /** In place of opening the title's page. */
  onPress?: () => void;
  /** The member's marks, for the sheet that a long press opens. */
  sheetMarks?: Pick<ItemActionTarget, 'overlay' | 'onOverlayPatch' | 'onSheetVisibilityChange'>;
  /** In place of that long press; an empty record turns it off. */
  longPressOverride?: AppPressableProps;
  weekMeta?: boolean;
  suppressEpisodeTag?: boolean;
  withYear?: boolean;
  /**
   * Read by the poster variant alone.
   */
  browseCaption?: boolean;
  captionLine?: ReactNode;
  artFoot?: ReactNode;
  accessibilityLabel?: string;
  /** A list's row or a box of its own; not given, the width decides. */
  flatRow?: boolean;
  /**
   * With the prefix "x" and the card id 7, the row or box is "x-7" and its facts line "x-meta-7".
   */
  testIDPrefix?: string;
};

/** A title wherever the app lists titles: as a poster, a row or a box. */
export function HomeTitleCard({
  card,
  locale,
  variant = 'card',
  tileWidth = 0,
  actions,
  actionsInsetPx = SAVE_FRAME_INSET_PX,
  last = false,
  linkToRecord = true,
  onPress,
  sheetMarks,
  longPressOverride,
  weekMeta = false,
  suppressEpisodeTag = false,
  withYear = false,
  browseCaption = false,
  captionLine,
  artFoot,
  accessibilityLabel,
  flatRow,
  testIDPrefix,
}: HomeTitleCardProps) {
  const { colors } = useTheme();
  const isPhone = sizeForWidth(useContentWindowDimensions().width) === 'mobile';
  // An override makes the target null as well, so no sheet is prepared that could not be opened.
  // The hook below still gets called, with null, because a hook may not be skipped between
  // renders.
  const target = linkToRecord && !longPressOverride ? itemTargetForCard(card, locale, sheetMarks) : null;
  const sheetPress = useItemLongPress(target, locale);
  // An empty record is not nullish, so it wins over the sheet's handlers and then spreads nothing.
  // Using || here would give the same result, but testing for keys would bring the sheet back.
  const longPress = longPressOverride ?? sheetPress;
  // Nothing is put between the locale and canonicalPath, so the path must bring its own leading
  // slash: "en" and "/movies/x" give "/en/movies/x".
  const open = () => void goToRecord(appRouter, `/${locale}${card.canonicalPath}`, card.title);
  // The caller's handler goes first, even with linkToRecord off, and is announced as a button
  // because it need not navigate. With neither, the record stays empty and the card has no handler
  // and no role.
  const press: CardPress = onPress
    ? { onPress, role: 'button' }
    : linkToRecord
      ? { onPress: open, role: 'link' }
      : {};

  const plainTitle = episodeListTitle(card);
  const displayTitle = withYear ? titleWithYear(locale, plainTitle, card) : plainTitle;
  // The poster gets displayTitle and the raw card; the season caption worked out below is for the
  // row and the box.
  if (variant === 'poster') {
    return (
      <PosterTile
        {...{ card, locale, displayTitle, tileWidth, press, accessibilityLabel, actions, artFoot }}
        {...{ captionLine, suppressEpisodeTag, weekMeta, browseCaption, testIDPrefix }}
        pressProps={longPress}
      />
    );
  }

  // A season card's own caption replaces displayTitle whole, and with it any year that withYear
  // had added.
  const title = seasonCardCaption(card, (key, params) => t(locale, key, params))?.title ?? displayTitle;
  const art = portraitArtFor(card);
  // Without a prefix this gives undefined, which lets the row fall back to "home-title-row-" and
  // its id, and leaves the box without a test ID.
  const part = (name: string) => testIDPrefix && `${testIDPrefix}${name}-${card.id}`;
  const facts = (
    <TileCaptionStack captionLine={captionLine} artFoot={artFoot}>
      <CardMetaLine {...{ card, locale, colors, weekMeta, suppressEpisodeTag }} testID={part('-meta')} />
    </TileCaptionStack>
  );

  // An explicit false must count, hence ?? and not ||: flatRow false gives a box even on a phone,
  // and flatRow true a row on a wide screen.
  if (flatRow ?? isPhone) {
    return (
      <TitleRow
        title={title}
        art={art}
        recyclingKey={card.id}
        meta={facts}
        trailing={actions}
        onPress={press.onPress}
        pressRole={press.role}
        pressProps={longPress}
        accessibilityLabel={accessibilityLabel}
        last={last}
        testID={part('') ?? `home-title-row-${card.id}`}
      />
    );
  }

  // longPress is spread after the handler, role and label, so a key it carries replaces theirs;
  // the style comes later still and cannot be replaced by it.
  const box = (
    <Pressable
      testID={part('')}
      onPress={press.onPress}
      accessibilityRole={press.role}
      accessibilityLabel={accessibilityLabel}
      {...longPress}
      style={[styles.box, { borderColor: colors.border, backgroundColor: colors.surfaceElevated }]}
    >
      {art ? (
        <AppImage
          testID={part('-art')}
          image={art}
          recyclingKey={card.id}
          contentFit="cover"
          style={styles.thumb}
        />
      ) : (
        <ArtPlaceholder testID={part('-art')} style={styles.thumb} />
      )}
      <View style={styles.text}>
        <Text
          numberOfLines={2}
          style={[styles.title, { color: colors.text }, Boolean(actions) && styles.clearOfActions]}
        >
          {title}
        </Text>
        {facts}
      </View>
    </Pressable>
  );
  // The actions become a sibling of the Pressable and not its child, so their buttons are not
  // nested inside the card's own press target.
  if (!actions) return box;
  // Taking off the inset moves the strip outwards by as much as its buttons reach past what is
  // seen: a spacing of 8 and an inset of 10 would give -2. Using end and not right keeps it on the
  // trailing side in right-to-left languages.
  const corner = Spacing.two - actionsInsetPx;
  return (
    <View>
      {box}
      <View style={[styles.actions, { top: corner, end: corner }]}>{actions}</View>
    </View>
  );
}

/** The facts under a title, with what a screen adds to them. */
export function TileCaptionStack({
  children,
  captionLine,
  artFoot,
}: {
  children: ReactNode;
  captionLine?: ReactNode;
  artFoot?: ReactNode;
}) {
  // With nothing to add, the children go back unwrapped, so the plain case gains no extra view,
  // gap or test ID.
  if (!captionLine && !artFoot) return children;
  return (
    <View testID="tile-caption-stack" style={styles.stack}>
      {children}
      {captionLine}
      {artFoot ? <View style={styles.foot}>{artFoot}</View> : null}
    </View>
  );
}

/**
 * The actions are placed absolutely and take no room in the layout, so clearOfActions holds 80 px
 * free at the title's end to keep words from running under them. Their box-none lets a tap between
 * two buttons through to the card. The text column needs minWidth 0 so that it can shrink beside
 * the picture.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
    padding: Spacing.two,
    paddingEnd: RAIL_GEOMETRY.card.rowPaddingEndPx.mobile,
  },
  thumb: { width: TITLE_ROW_THUMB_WIDTH, height: TITLE_ROW_THUMB_HEIGHT, borderRadius: Radius.sm },
  text: { flex: 1, minWidth: 0, gap: Spacing.half },
  title: { fontFamily: FontFamily.bold, fontSize: 14 },
  clearOfActions: { paddingEnd: 80 },
  actions: { position: 'absolute', flexDirection: 'row', gap: 6, pointerEvents: 'box-none' },
  stack: { alignSelf: 'stretch', gap: 3 },
  foot: { marginTop: 3 },
});
