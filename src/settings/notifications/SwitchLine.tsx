import { StyleSheet, Text, View } from 'react-native';

import { AppSwitch } from '../../chrome/controls/tabsAndSwitch';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';

/** One of several switches that belong together, with as few words as say what it does. */
export function SwitchLine({
  caption,
  label = caption,
  on,
  onTurn,
  disabled,
  testID,
}: {
  caption: string;
  /** For the screen reader, which doesn't hear what stands above. */
  label?: string;
  on: boolean;
  onTurn: (on: boolean) => void;
  disabled: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.line}>
      <Text style={[styles.caption, { color: colors.textSecondary }]}>{caption}</Text>
      <AppSwitch
        value={on}
        onValueChange={onTurn}
        disabled={disabled}
        accessibilityLabel={label}
        testID={testID}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { minHeight: MIN_TOUCH_TARGET, flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  caption: { ...Type.sub, flex: 1 },
});
