/*
 * Draws the head of a home row in one of two layouts, chosen by whether a door is passed. Without
 * one, title, reason and an optional action share a line. With one, the head starts with a band
 * that parts it from the row above, and the heading itself becomes the link to the full list if
 * there is somewhere to go. The link boxes are computed once from the head's measurements, so
 * touch areas follow the design numbers.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import {
  ROW_HEAD_LINK_PAINT_PX,
  textLinkInBoundsBoxBelow,
  textLinkPressedStyle,
} from '../../chrome/controls/textLinks';
import { CHROME_TEXT } from '../../design/chromeText';
import { ChevronForwardIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HOME_ROW_GAP_PX } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  HOME_CARD_HEAD,
  HOME_CARD_HEAD_LINE_PX,
  HOME_GUTTER,
  HOME_ROW_HEAD_MARGIN_BOTTOM_PX,
} from '../../titles/cards/posterGrid';

/** A "See all" at a row's head has the room under the head, and takes the rest of its touch area from above. */
export const ROW_HEAD_SEE_ALL_BOX = textLinkInBoundsBoxBelow(
  ROW_HEAD_LINK_PAINT_PX,
  HOME_ROW_HEAD_MARGIN_BOTTOM_PX,
);

/**
 * Works like the box above, but around the door's taller title line and the room below it.
 */
const DOOR_BOX = textLinkInBoundsBoxBelow(HOME_CARD_HEAD_LINE_PX, HOME_CARD_HEAD.belowPx);

/**
 * Passing this object at all selects the layout with the band, even when onPress is absent.
 */
export type RowDoor = {
  /** Absent where there is no full list to open. */
  onPress?: () => void;
  /** Parts the row from the one above. */
  band: boolean;
  /**
   * Needed for the spoken "see all" that is added to the title in the link's label.
   */
  locale: LocaleCode;
};

type RowHeadProps = {
  title: string;
  subtitle?: string | null;
  reason?: string | null;
  /**
   * Drawn only in the layout without a door, since a door's heading already leads to the full
   * list.
   */
  action?: ReactNode;
  door?: RowDoor;
};

export function RowHead({ title, reason, action, door }: RowHeadProps) {
  const { colors } = useTheme();
  // A missing or empty reason gives null, so no empty text line takes up a gap.
  const reasonLine = reason ? (
    <Text style={[styles.reason, { color: colors.textMuted }]}>{reason}</Text>
  ) : null;
  if (!door) {
    return (
      <View testID="home-row-head" style={styles.head}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        {reasonLine}
        {action && <View style={styles.action}>{action}</View>}
      </View>
    );
  }

  // With onPress, the heading sits inside a Pressable that already has the link role and a label,
  // so it drops its own header role. Without onPress it stays a header. Titles here are cut at two
  // lines, unlike those in the layout without a door.
  const heading = (
    <Text
      {...CHROME_TEXT}
      accessibilityRole={door.onPress ? undefined : 'header'}
      numberOfLines={2}
      style={[styles.doorTitle, { color: colors.text }]}
    >
      {title}
    </Text>
  );
  // The negative top margin takes back the list's gap between entries, so the band begins right
  // where the entry above ends. The band's own height then does the parting.
  return (
    <View testID="home-row-head" style={styles.pulledUp}>
      <RowBand isSeen={door.band} testID="home-row-band" />
      <View style={styles.doorBody}>
        {door.onPress ? (
          <Pressable
            testID="home-row-door"
            accessibilityRole="link"
            accessibilityLabel={`${title}, ${t(door.locale, 'home.rows.seeAll')}`}
            ripple="none"
            onPress={door.onPress}
            style={({ pressed }) => [styles.door, textLinkPressedStyle(pressed)]}
          >
            {heading}
            <ChevronForwardIcon size={HOME_CARD_HEAD.chevronPx} color={colors.textMuted} />
          </Pressable>
        ) : (
          heading
        )}
        {reasonLine}
      </View>
    </View>
  );
}

/**
 * Parts a row from the one above. Its room is there in the first row too: when another comes to stand above it, nothing
 * below moves.
 */
export function RowBand({ isSeen, testID }: { isSeen: boolean; testID: string }) {
  const { colors } = useTheme();
  // An unseen band keeps its height but has neither colour nor test id, so looking up the id finds
  // just the bands that show. A false in a style array is ignored by React Native.
  const look = isSeen && { backgroundColor: colors.surfaceElevated };
  return <View testID={isSeen ? testID : undefined} style={[styles.band, look]} />;
}

/** The way from a row to its full list, where the heading itself isn't one. */
export function SeeAllLink({
  label,
  color,
  onPress,
  testID,
}: {
  label: string;
  color: string;
  onPress: () => void;
  testID?: string;
}) {
  // The colour comes from the caller, while the touch box comes from ROW_HEAD_SEE_ALL_BOX through
  // the style.
  return (
    <Pressable
      testID={testID}
      accessibilityRole="link"
      ripple="none"
      onPress={onPress}
      style={({ pressed }) => [styles.seeAll, textLinkPressedStyle(pressed)]}
    >
      <Text {...CHROME_TEXT} style={[styles.seeAllLabel, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The door's paddings are its box's margins with the sign turned, so each pair adds up to zero: a
 * marginTop of -8 would give a paddingTop of 8. The touch area grows while the text stays put.
 * Changing one without the other would move the title.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: Spacing.two,
    paddingHorizontal: HOME_GUTTER,
    marginBottom: HOME_ROW_HEAD_MARGIN_BOTTOM_PX,
  },
  title: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 17 },
  reason: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: FontSize.small },
  action: { marginStart: 'auto' },
  pulledUp: { marginTop: -HOME_ROW_GAP_PX.nativePhone },
  band: { height: HOME_CARD_HEAD.bandPx },
  doorBody: {
    paddingTop: HOME_CARD_HEAD.abovePx,
    paddingBottom: HOME_CARD_HEAD.belowPx,
    paddingHorizontal: HOME_GUTTER,
  },
  door: {
    ...DOOR_BOX,
    minWidth: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: Spacing.one,
    // The text stands where a heading without a door would.
    paddingTop: -DOOR_BOX.marginTop,
    paddingBottom: -DOOR_BOX.marginBottom,
  },
  doorTitle: {
    flexShrink: 1,
    fontFamily: FontFamily.bold,
    fontSize: HOME_CARD_HEAD.titlePx,
    lineHeight: HOME_CARD_HEAD_LINE_PX,
  },
  seeAll: {
    ...ROW_HEAD_SEE_ALL_BOX,
    minWidth: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  seeAllLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
