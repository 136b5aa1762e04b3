import { StyleSheet, View } from 'react-native';

import { ROW_HEAD_LINK_PAINT_PX } from '../chrome/controls/textLinks';
import { useChromePosture } from '../chrome/screen/posture';
import { Bone } from '../design/bones';
import { useContentWindowDimensions } from '../design/contentInsets';
import { HIDDEN, ListGhost, repeat } from '../design/ghosts';
import { HOME_ROW_GAP_PX, RAIL_GEOMETRY, sizeForWidth } from '../design/tables/metrics';
import { Radius, Spacing } from '../design/theme/tokens';
import { cardGridMetrics } from '../lists/gridMetrics';
import { HomePosterTileGhost } from '../titles/cards/PosterTileGhost';
import type { ItemStyle } from '../titles/cards/itemStyles';
import {
  bandHeightFor,
  HOME_CARD_HEAD,
  HOME_CARD_HEAD_LINE_PX,
  HOME_CHIP_ROW_PADDING_TOP_PX,
  HOME_GUTTER,
  HOME_ROW_HEAD_MARGIN_BOTTOM_PX,
  posterGapFor,
  posterGhostCountFor,
  posterTileWidthFor,
} from '../titles/cards/posterGrid';
import { RowBand } from './rows/RowHead';

export const GHOST_RAILS = 3;

const MOST_RAILS = 12;
const CARDS_PER_RAIL = 3;
const HEADING = { width: 168, height: 17 };
const CHIP_WIDTHS = [56, 72, 48, 84, 64, 92];

export type HomeSkeletonProps = {
  withBand?: boolean;
  withChips?: boolean;
  variant?: ItemStyle;
  railCount?: number;
  /** A rule above the first rail too: it follows other rows. */
  leadBand?: boolean;
  testID?: string;
};

/** Home before its rows: the same measures, so that nothing moves when they come. */
export function HomeSkeleton({
  withBand = true,
  withChips = false,
  variant = 'poster',
  railCount = GHOST_RAILS,
  leadBand = false,
  testID = 'home-skeleton',
}: HomeSkeletonProps) {
  const { width, height } = useContentWindowDimensions();
  const cardHead = useChromePosture().homeRowDoor && variant === 'card';
  const rails = Number.isFinite(railCount)
    ? Math.min(MOST_RAILS, Math.max(0, Math.floor(railCount)))
    : GHOST_RAILS;
  return (
    <View {...HIDDEN} testID={testID} style={styles.page}>
      {withBand && variant === 'poster' && (
        <Bone testID="home-skeleton-band-box" width="100%" height={bandHeightFor(height, width)} radius={0} />
      )}
      {withChips && (
        <View style={styles.chips}>
          {CHIP_WIDTHS.map((chip) => (
            <Bone key={chip} width={chip} height={32} radius={Radius.lg} />
          ))}
        </View>
      )}
      {repeat(rails, (index) => (
        <View key={index} testID="home-skeleton-rail" style={cardHead ? styles.flushRail : styles.rail}>
          {cardHead ? <CardHead ruled={leadBand || index > 0} /> : <PlainHead />}
          {variant === 'poster' ? <PosterRail width={width} /> : <CardRail width={width} inset={cardHead} />}
        </View>
      ))}
    </View>
  );
}

function CardHead({ ruled }: { ruled: boolean }) {
  return (
    <>
      <RowBand isSeen={ruled} testID="home-skeleton-band-rule" />
      <View testID="home-skeleton-heading" style={styles.cardHead}>
        <Bone {...HEADING} />
        <Bone width={HOME_CARD_HEAD.chevronPx} height={HOME_CARD_HEAD.chevronPx} />
      </View>
    </>
  );
}

function PlainHead() {
  return (
    <View testID="home-skeleton-heading" style={styles.plainHead}>
      <Bone {...HEADING} />
    </View>
  );
}

function PosterRail({ width }: { width: number }) {
  return (
    <View testID="home-skeleton-poster-tiles" style={{ flexDirection: 'row', gap: posterGapFor(width) }}>
      {repeat(posterGhostCountFor(width), (index) => (
        <HomePosterTileGhost
          key={index}
          width={posterTileWidthFor(width)}
          captionRows={sizeForWidth(width) === 'mobile' ? 2 : 1}
        />
      ))}
    </View>
  );
}

function CardRail({ width, inset }: { width: number; inset: boolean }) {
  const { columns, tileWidth } = cardGridMetrics(width, HOME_GUTTER);
  const count = columns * Math.ceil(CARDS_PER_RAIL / columns);
  const padding = inset && styles.inset;
  if (columns === 1) {
    return (
      <View testID="home-skeleton-cards" style={padding}>
        <ListGhost rows={count} trailing="disc" testID="home-skeleton-card-rows" />
      </View>
    );
  }
  return (
    <View testID="home-skeleton-cards" style={[styles.cards, padding]}>
      {repeat(count, (index) => (
        <View key={index} testID="home-skeleton-card-cell" style={[styles.card, { width: tileWidth }]}>
          <Bone width={RAIL_GEOMETRY.card.thumbPx.mobile} style={styles.art} />
          <View style={styles.cardLines}>
            <Bone width="70%" height={14} />
            <Bone width="45%" height={10} />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  art: { aspectRatio: 2 / 3 },
  page: { gap: HOME_ROW_GAP_PX.nativePhone },
  chips: {
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: HOME_GUTTER,
    paddingTop: HOME_CHIP_ROW_PADDING_TOP_PX,
    overflow: 'hidden',
  },
  rail: { paddingHorizontal: HOME_GUTTER, gap: HOME_ROW_HEAD_MARGIN_BOTTOM_PX, overflow: 'hidden' },
  flushRail: { marginTop: -HOME_ROW_GAP_PX.nativePhone },
  cardHead: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.one,
    minHeight: HOME_CARD_HEAD_LINE_PX,
    marginTop: HOME_CARD_HEAD.abovePx,
    marginBottom: HOME_CARD_HEAD.belowPx,
    paddingHorizontal: HOME_GUTTER,
  },
  plainHead: { minHeight: ROW_HEAD_LINK_PAINT_PX, justifyContent: 'center' },
  inset: { paddingHorizontal: HOME_GUTTER },
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: RAIL_GEOMETRY.card.gapPx },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: Radius.lg,
    padding: Spacing.two,
    paddingEnd: RAIL_GEOMETRY.card.rowPaddingEndPx.mobile,
  },
  cardLines: { flex: 1, gap: 6 },
});
