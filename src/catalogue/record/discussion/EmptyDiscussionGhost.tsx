import { StyleSheet, View } from 'react-native';

import {
  COMMUNITY_EMPTY_COMPACT_GLYPH_PX,
  COMMUNITY_EMPTY_COMPACT_PAD_PX,
  DISCUSSION_ADD_POST_PILL_PX,
} from '../../../community/emptyRowMeasures';
import { Bone, TextBone } from '../../../design/bones';
import { HIDDEN } from '../../../design/ghosts';
import { FontSize, Radius, Spacing } from '../../../design/theme/tokens';

/** As tall as a discussion without posts, so that finding none moves nothing below it. */
export function EmptyDiscussionGhost({ withPill }: { withPill: boolean }) {
  return (
    <View {...HIDDEN} style={styles.ghost}>
      <View testID="record-skeleton-discussion-empty" style={styles.row}>
        <Bone
          width={COMMUNITY_EMPTY_COMPACT_GLYPH_PX}
          height={COMMUNITY_EMPTY_COMPACT_GLYPH_PX}
          radius={COMMUNITY_EMPTY_COMPACT_GLYPH_PX / 2}
        />
        <View style={styles.words}>
          <TextBone fontSize={FontSize.small} lineHeight={20} width="70%" />
        </View>
      </View>
      {withPill && (
        <Bone
          width={136}
          height={DISCUSSION_ADD_POST_PILL_PX}
          radius={Radius.full}
          testID="record-skeleton-discussion-pill"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  ghost: { gap: Spacing.two },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    paddingVertical: COMMUNITY_EMPTY_COMPACT_PAD_PX,
  },
  words: { flex: 1 },
});
