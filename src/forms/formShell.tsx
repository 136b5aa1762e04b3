import { createContext, use, type ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { useSafeArea } from '../design/contentInsets';
import { screenKeyboardBehavior } from '../design/sharedStyles';
import { AUTH_NATIVE_SHELL } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { isLayoutRTL } from '../i18n/layoutDirection';

const FormInSheetContext = createContext(false);

/** In a sheet, fields and buttons are a little lower. */
export function useAuthInSheet(): boolean {
  return use(FormInSheetContext);
}

/** The column in which a form stands: a page of its own, or the content of a sheet. */
export function AuthScreenShell({ children, inSheet = false }: { children: ReactNode; inSheet?: boolean }) {
  if (inSheet) {
    return (
      <FormInSheetContext value>
        <View testID="auth-screen-shell" style={styles.sheetColumn}>
          {children}
        </View>
      </FormInSheetContext>
    );
  }
  return <Page>{children}</Page>;
}

function Page({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const { top, bottom, left, right } = useSafeArea();
  const sides = isLayoutRTL() ? { start: right, end: left } : { start: left, end: right };
  return (
    <View
      testID="auth-screen-page"
      style={[
        styles.fill,
        { backgroundColor: colors.background, paddingTop: top, paddingBottom: bottom },
        { paddingStart: sides.start, paddingEnd: sides.end },
      ]}
    >
      <KeyboardAvoidingView behavior={screenKeyboardBehavior()} style={styles.fill}>
        <View testID="auth-screen-shell" style={styles.pageColumn}>
          {children}
        </View>
      </KeyboardAvoidingView>
    </View>
  );
}

const { padding, columnGapPx } = AUTH_NATIVE_SHELL;
const column = {
  paddingTop: padding.topBelowInset,
  paddingHorizontal: padding.horizontal,
  paddingBottom: padding.bottom,
  gap: columnGapPx,
};
const COLUMN_WIDTH = 448;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  sheetColumn: { ...column, flexShrink: 1 },
  pageColumn: {
    ...column,
    flex: 1,
    width: '100%',
    maxWidth: COLUMN_WIDTH + 2 * padding.horizontal,
    alignSelf: 'center',
  },
});
