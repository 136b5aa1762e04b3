import { StyleSheet, View, type DimensionValue } from 'react-native';

import { STEP_PROGRESS_HEIGHT } from '../../chrome/controls/steps';
import { Bone, TextBone } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import {
  EDITOR_FIELD_MIN_HEIGHT,
  EDITOR_LABEL_MARGIN,
  EDITOR_MULTILINE_MIN_HEIGHT,
} from '../steps/NameFields';

/** Stands for the form's first step. */
export function EditorGhost() {
  const { colors } = useTheme();
  const label = (width: DimensionValue) => (
    <View style={EDITOR_LABEL_MARGIN}>
      <TextBone fontSize={FontSize.small} width={width} />
    </View>
  );
  const field = (minHeight: number) => (
    <View style={[styles.field, { minHeight, borderColor: colors.border }]} />
  );
  return (
    <View {...HIDDEN} testID="collection-editor-ghost">
      <View style={styles.head}>
        <View style={styles.place}>
          <TextBone fontSize={FontSize.small} width={84} />
        </View>
        <Bone width="100%" height={STEP_PROGRESS_HEIGHT} radius={Radius.full} />
        <TextBone fontSize={FontSize.h3} width="48%" />
      </View>
      {label('30%')}
      {field(EDITOR_FIELD_MIN_HEIGHT)}
      {label('42%')}
      {field(EDITOR_MULTILINE_MIN_HEIGHT)}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: Spacing.two },
  place: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  field: { borderWidth: 1, borderRadius: Radius.sm },
});
