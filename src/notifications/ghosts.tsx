import { StyleSheet, View } from 'react-native';

import { Bone, TextBone } from '../design/bones';
import { HIDDEN, repeat } from '../design/ghosts';
import { NOTIFICATION_CENTER } from '../design/tables/surfaces';
import { ROW_FRAME } from './NotificationListRow';

const { row: SIZES } = NOTIFICATION_CENTER;

export function NotificationRowsGhost({ rows }: { rows: number }) {
  return (
    <View testID="notifications-ghost-rows" style={styles.list}>
      {repeat(rows, (index) => (
        <View key={index} testID="notifications-ghost-row" style={styles.row}>
          <Bone width={SIZES.discPx} height={SIZES.discPx} radius={SIZES.discPx / 2} />
          <View style={styles.main}>
            <TextBone
              fontSize={SIZES.textSizePx}
              lineHeight={SIZES.textSizePx * SIZES.textLineHeight}
              lines={2}
              width="92%"
              lastWidth="54%"
            />
            <TextBone fontSize={SIZES.timeSizePx} width={56} />
          </View>
          <Bone width={4} height={18} radius={2} />
        </View>
      ))}
    </View>
  );
}

export function NotificationsGhost() {
  return (
    <View {...HIDDEN} testID="notifications-ghost">
      <NotificationRowsGhost rows={4} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: SIZES.listGapPx },
  row: ROW_FRAME,
  main: { flex: 1 },
});
