import { StyleSheet, View } from 'react-native';

import { Bone } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { Radius, Spacing } from '../../design/theme/tokens';
import { COMMUNITY_PRIMARY_HEIGHT } from '../screen/buttons';
import { CommunityThreadSkeleton } from '../screen/skeletons';
import { DockBand } from './dock/DockBand';
import { useThreadGutter } from './threadGutter';

export function ThreadLoadingGhost() {
  return (
    <View style={styles.screen}>
      <View style={[styles.replies, { paddingHorizontal: useThreadGutter() }]}>
        <CommunityThreadSkeleton />
      </View>
      <DockBand>
        <View {...HIDDEN} style={styles.row}>
          <View style={styles.fill}>
            <Bone width="100%" height={COMMUNITY_PRIMARY_HEIGHT} radius={Radius.xl} />
          </View>
          <Bone width={72} height={COMMUNITY_PRIMARY_HEIGHT} radius={Radius.full} />
        </View>
      </DockBand>
    </View>
  );
}

const styles = StyleSheet.create({
  // No taller than its place, or the dock would lie below the screen.
  screen: { ...StyleSheet.absoluteFill },
  replies: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
});
