import type { ReactNode } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { HAIRLINE } from '../../../design/sharedStyles';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing } from '../../../design/theme/tokens';
import { useThreadGutter } from '../threadGutter';

/** The band below a thread. */
export function DockBand({
  children,
  onLayout,
}: {
  children: ReactNode;
  onLayout?: (event: LayoutChangeEvent) => void;
}) {
  const { colors } = useTheme();
  return (
    <View
      onLayout={onLayout}
      style={[
        styles.band,
        {
          paddingHorizontal: useThreadGutter(),
          borderTopColor: colors.divider,
          backgroundColor: colors.background,
        },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  band: { paddingVertical: Spacing.two, borderTopWidth: HAIRLINE },
});
