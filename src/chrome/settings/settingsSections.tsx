import { Children, cloneElement, Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { LIST_DIVIDER_WIDTH } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';

export function SettingsSection({
  title,
  description,
  first = false,
  children,
  testID,
}: {
  title?: string;
  description?: string;
  first?: boolean;
  children?: ReactNode;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View
      testID={testID}
      style={[
        styles.section,
        !first && { borderTopWidth: LIST_DIVIDER_WIDTH, borderTopColor: colors.divider },
      ]}
    >
      {title && (
        <Text accessibilityRole="header" style={[styles.title, { color: colors.textSecondary }]}>
          {title}
        </Text>
      )}
      {description && <Text style={[styles.description, { color: colors.textMuted }]}>{description}</Text>}
      {children}
    </View>
  );
}

function rowsIn(children: ReactNode): ReactElement<{ last?: boolean; children?: ReactNode }>[] {
  return Children.toArray(children).flatMap((child) => {
    if (!isValidElement<{ last?: boolean; children?: ReactNode }>(child)) return [];
    if (child.type !== Fragment) return [child];
    return rowsIn(child.props.children).map((row) => cloneElement(row, { key: `${child.key}${row.key}` }));
  });
}

/** The rows of one group: the last that is really there has no divider. */
export function SettingsRows({ children }: { children?: ReactNode }) {
  const rows = rowsIn(children);
  return rows.map((row, index) => (index === rows.length - 1 ? cloneElement(row, { last: true }) : row));
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: Spacing.three, paddingTop: Spacing.three, paddingBottom: Spacing.two },
  title: { fontFamily: FontFamily.medium, fontSize: FontSize.small, marginBottom: Spacing.one },
  description: { fontFamily: FontFamily.regular, fontSize: FontSize.small, marginBottom: Spacing.one },
});
