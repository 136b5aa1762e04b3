import { View } from 'react-native';

import { Bone, TextBone } from '../design/bones';
import { HIDDEN, repeat } from '../design/ghosts';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontSize, Radius } from '../design/theme/tokens';
import { useItemStyle } from '../titles/cards/itemStyle';
import type { ItemStyle } from '../titles/cards/itemStyles';
import { AVATAR, COVER, styles } from './collectionCardStyles';

/**
 * `fill` matters in card mode only, as it does on the card itself.
 */
type CardGhostProps = { mode?: ItemStyle; fill?: boolean; testID?: string };

/** Stands for one collection, in the frame of its card. */
export function CollectionCardGhost({
  mode,
  fill = false,
  testID = 'collection-card-ghost',
}: CardGhostProps) {
  const { colors } = useTheme();
  const { itemStyle } = useItemStyle();
  // Same order as in the card: the given mode first, then the style from the hook. Were they to
  // differ, the layout would jump on loading.
  const isPoster = (mode ?? itemStyle) === 'poster';
  const cover = { testID: `${testID}-cover` };
  // Title, facts and byline, as on the card. The title gets two lines on a poster and one on a
  // card.
  const words = (
    <>
      <TextBone fontSize={FontSize.small} width="88%" lines={isPoster ? 2 : 1} lastWidth="56%" />
      <TextBone fontSize={FontSize.caption} width="62%" />
      <View style={styles.byline}>
        <Bone width={AVATAR} height={AVATAR} radius={AVATAR / 2} />
        <View style={styles.ghostName}>
          <TextBone fontSize={FontSize.caption} width="44%" />
        </View>
      </View>
    </>
  );

  if (isPoster) {
    // The cell's width isn't known here, so the cover takes all of it and becomes square through
    // its aspect ratio.
    return (
      <View {...HIDDEN} testID={testID} style={styles.posterCard}>
        <Bone {...cover} width="100%" radius={Radius.lg} style={{ aspectRatio: 1 }} />
        <View style={styles.words}>{words}</View>
      </View>
    );
  }
  return (
    <View
      {...HIDDEN}
      testID={testID}
      style={[
        styles.card,
        { borderColor: colors.border, backgroundColor: colors.surfaceElevated },
        fill && styles.filling,
      ]}
    >
      <Bone {...cover} width={COVER.width} height={COVER.height} />
      <View style={[styles.words, styles.beside, fill && styles.topAligned]}>{words}</View>
    </View>
  );
}

/** Stands for a grid of them. */
export function CollectionGridGhost({
  columns,
  count,
  columnGap,
  rowGap,
  mode,
  testID = 'collection-grid-ghost',
}: Pick<CardGhostProps, 'mode' | 'testID'> & {
  columns: number;
  count: number;
  columnGap: number;
  rowGap: number;
}) {
  // Half a gap of padding around each tile makes a whole gap between neighbours, and the negative
  // margins take back the half at the outer edges. With 2 columns and a gap of 10, each cell is
  // 50% wide with 5 of padding on either side, and the outermost tiles line up with the
  // surrounding content.
  return (
    <View
      {...HIDDEN}
      testID={testID}
      style={[styles.ghostGrid, { marginHorizontal: -columnGap / 2, marginVertical: -rowGap / 2 }]}
    >
      {repeat(count, (index) => (
        <View
          key={index}
          style={{
            width: `${100 / columns}%`,
            paddingHorizontal: columnGap / 2,
            paddingVertical: rowGap / 2,
          }}
        >
          <CollectionCardGhost mode={mode} testID={`${testID}-tile`} />
        </View>
      ))}
    </View>
  );
}
