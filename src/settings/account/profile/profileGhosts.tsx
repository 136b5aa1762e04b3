import { StyleSheet, View } from 'react-native';

import { Card } from '../../../chrome/settings/cards';
import { Bone, TextBone } from '../../../design/bones';
import { HIDDEN } from '../../../design/ghosts';
import { FormGhost } from '../../../design/pageGhosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';

export function ProfileFormGhost() {
  return (
    <View {...HIDDEN} style={styles.column} testID="settings-profile-ghost">
      <Card>
        <TextBone fontSize={FontSize.body} width="32%" />
        <View style={styles.row}>
          <Bone width={72} height={72} radius={36} />
          <Bone
            width={96}
            height={MIN_TOUCH_TARGET}
            radius={Radius.full}
            testID="settings-profile-ghost-change"
          />
        </View>
      </Card>
      <Card divided>
        <FormGhost fields={3} button />
      </Card>
    </View>
  );
}

export function ProfileUsernameGhost() {
  return (
    <View {...HIDDEN} testID="settings-profile-username-ghost">
      <Card divided>
        <TextBone fontSize={FontSize.body} width="36%" />
        <TextBone fontSize={FontSize.small} width="52%" />
        <Bone
          width="100%"
          height={MIN_TOUCH_TARGET}
          radius={Radius.full}
          testID="settings-profile-username-ghost-action"
        />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: Spacing.three },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
});
