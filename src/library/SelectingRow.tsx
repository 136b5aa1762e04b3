/*
 * Provides both halves of selecting rows in a list. Outside selection mode, a row spreads the
 * props from selectLongPressProps, and a long press enters the mode with that row. Once in the
 * mode, SelectingRow wraps the same content and turns the whole row into a single toggle. Both
 * work on the ListSelection of the caller and keep no state of their own.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { CheckDisc } from '../chrome/controls/tabsAndSwitch';
import type { CatalogRef } from '../core/catalogRefs';
import { HIDDEN } from '../design/ghosts';
import { Pressable } from '../design/Pressable';
import { selectedFill } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { Radius, Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { selectionRowProps, type ListSelection } from '../lists/paged/selection';
import { ITEM_LONG_PRESS_MS, type ItemLongPressProps } from '../titles/actions/ItemActionSheetProvider';

/** A row while its list is in selection mode: one tick box, whatever it holds. */
export function SelectingRow({
  selection,
  id,
  title,
  testID,
  children,
}: {
  selection: ListSelection;
  id: CatalogRef;
  title: string;
  testID: string;
  children: ReactNode;
}) {
  const { colors } = useTheme();
  const isSelected = selection.isSelected(id);
  // Serves short and long presses alike. React Native doesn't fire onPress after a handled long
  // press, so one gesture toggles once. The content takes no touches, which keeps a card inside
  // from opening its title.
  const toggle = () => selection.toggle(id);
  return (
    <Pressable
      {...selectionRowProps(selection, id, title)}
      onPress={toggle}
      onLongPress={toggle}
      delayLongPress={ITEM_LONG_PRESS_MS}
      style={[styles.row, isSelected && { backgroundColor: selectedFill(colors) }]}
      testID={testID}
    >
      <View style={styles.untouched}>
        <CheckDisc on={isSelected} testID={`${testID}-tick`} />
      </View>
      <View {...HIDDEN} style={[styles.content, styles.untouched]}>
        {children}
      </View>
    </Pressable>
  );
}

/** Lets a long press on a row begin the selection with it. */
export function selectLongPressProps(
  selection: Pick<ListSelection, 'enter'>,
  id: CatalogRef,
  locale: LocaleCode,
): Required<ItemLongPressProps> {
  // Offers the same step twice, as a gesture and as a named accessibility action, because a long
  // press is hard to perform with a screen reader.
  return {
    onLongPress: () => selection.enter(id),
    delayLongPress: ITEM_LONG_PRESS_MS,
    accessibilityActions: [{ name: 'longpress', label: t(locale, 'library.watchlist.select') }],
    // The handler receives every action of the row, so others must pass without starting a
    // selection.
    onAccessibilityAction({ nativeEvent }) {
      if (nativeEvent.actionName === 'longpress') selection.enter(id);
    },
  };
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingStart: Spacing.two,
    borderRadius: Radius.md,
  },
  untouched: { pointerEvents: 'none' },
  content: { flex: 1, minWidth: 0 },
});
