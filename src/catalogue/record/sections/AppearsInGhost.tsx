/*
 * Draws the placeholder for the block of containing collections and holds the measures that the
 * block itself also uses. Because cover size, aspect, gaps and card width come from one place, the
 * real entries land where the bones stood. A change to them moves both.
 */
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone } from '../../../design/bones';
import { GhostRegion } from '../../../design/ghosts';
import { LIST_DIVIDER_WIDTH, LIST_ROW_MIN_HEIGHT } from '../../../design/rows';
import { RAIL_GEOMETRY } from '../../../design/tables/metrics';
import { FontSize, Radius, Spacing } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { RECORD_RHYTHM } from '../rhythm';

export const APPEARS_IN_COVER_PX = 56;
/**
 * Width over height, so a card 160 wide has a cover 100 high.
 */
export const APPEARS_IN_CARD_ASPECT = 1.6;
export const APPEARS_IN_CARD_GAP = { column: 12, row: 16 } as const;

/** Two cards stand side by side in a wide window. */
export function appearsInCardWidth(width: number): number {
  // Takes both gutters and the gap between the cards off the window and halves the rest. With a
  // gutter of 24, a window of 800 gives (800 - 48 - 12) / 2 = 370. Rounding down keeps two cards
  // and their gap within the line, where half a pixel too much would wrap the second; the floor of
  // 1 covers windows too narrow for the sum.
  return Math.max(1, Math.floor((width - 2 * RECORD_RHYTHM.gutter - APPEARS_IN_CARD_GAP.column) / 2));
}

/** Stands where the collections will be that hold the title. */
export function AppearsInGhost({
  locale,
  tablet,
  cardWidth,
  dividerColor,
}: {
  locale: LocaleCode;
  /** Cards in place of rows. */
  tablet: boolean;
  /**
   * Used by the cards alone; rows fill the width they are given.
   */
  cardWidth: number;
  dividerColor: string;
}) {
  // Put on the first of the two rows only, so the line lies between them and not below the last.
  const rowDivider = { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: dividerColor };
  return (
    <GhostRegion locale={locale} testID="appears-in-ghost" style={styles.region}>
      <TextBone fontSize={FontSize.body} width="55%" />
      {tablet ? (
        <View style={styles.cards}>
          <CardGhost width={cardWidth} />
          <CardGhost width={cardWidth} />
        </View>
      ) : (
        <View>
          <View style={[styles.row, rowDivider]}>
            <RowGhost />
          </View>
          <View style={styles.row}>
            <RowGhost />
          </View>
        </View>
      )}
    </GhostRegion>
  );
}

/**
 * Returns a fragment, so that the cover bone and the words are direct children of the row style
 * and are laid out by it.
 */
function RowGhost() {
  return (
    <>
      <Bone width={APPEARS_IN_COVER_PX} height={APPEARS_IN_COVER_PX} />
      <View style={styles.words}>
        <TextBone fontSize={FontSize.sub} width="60%" />
        <TextBone fontSize={FontSize.small} width="40%" />
      </View>
    </>
  );
}

/**
 * The text sizes 13.5 and 12 repeat those of the real card's title and supporting line and have to
 * change along with them.
 */
function CardGhost({ width }: { width: number }) {
  return (
    <View style={{ width }}>
      <Bone width="100%" radius={Radius.lg} style={{ aspectRatio: APPEARS_IN_CARD_ASPECT }} />
      <TextBone fontSize={13.5} width="80%" />
      <TextBone fontSize={12} width="50%" />
    </View>
  );
}

const styles = StyleSheet.create({
  region: { marginTop: RECORD_RHYTHM.section, gap: RECORD_RHYTHM.headingToRow },
  cards: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: APPEARS_IN_CARD_GAP.column,
    rowGap: APPEARS_IN_CARD_GAP.row,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    minHeight: LIST_ROW_MIN_HEIGHT.twoLine,
    paddingVertical: RAIL_GEOMETRY.phoneRow.paddingVerticalPx,
  },
  words: { flex: 1, gap: Spacing.half },
});
