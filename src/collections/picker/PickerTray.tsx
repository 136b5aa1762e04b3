/*
 * Draws a chip for each held title and then for each staged one, without any state of its own: a
 * press hands the ref to a callback, and the next props show the result. A held title marked for
 * removal keeps its place, struck through, with a control to restore it, while a staged one
 * disappears as soon as the host drops it.
 */
import { StyleSheet, Text, View } from 'react-native';

import type { CatalogRef } from '../../core/catalogRefs';
import { CloseIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/**
 * Widens the touch area of the small controls inside held chips. Staged chips go without it,
 * because there the whole chip is the press.
 */
const REACH = { top: 12, bottom: 12, left: 8, right: 8 };

/** What the collection holds, and what is about to join or to leave it. */
export function PickerTray({
  locale,
  held,
  removed,
  staged,
  nameOf,
  disabled,
  onUnstage,
  onMark,
  onRestore,
}: {
  locale: LocaleCode;
  /**
   * Refs serve as React keys, so neither this list nor `staged` may hold one twice.
   */
  held: readonly CatalogRef[];
  /**
   * Only looked up while going through `held`; a ref that isn't held gets no chip from it.
   */
  removed: ReadonlySet<CatalogRef>;
  staged: readonly CatalogRef[];
  /**
   * Also gives the spoken hint of the crosses, whose label is the same for every title.
   */
  nameOf: (ref: CatalogRef) => string;
  disabled: boolean;
  onUnstage: (ref: CatalogRef) => void;
  /** Without it, what the collection holds stays there. */
  onMark?: (ref: CatalogRef) => void;
  onRestore: (ref: CatalogRef) => void;
}) {
  const { colors } = useTheme();
  const remove = t(locale, 'library.collections.picker.remove');
  const restore = t(locale, 'library.collections.picker.restore');
  const chip = [styles.chip, { borderColor: colors.border, backgroundColor: colors.surface }];
  // Spread into each Pressable, so that the real block and the state told to screen readers can't
  // differ. `as const` keeps the role a literal, as the prop's type wants.
  const control = { accessibilityRole: 'button', accessibilityState: { disabled }, disabled } as const;
  const cross = <CloseIcon size={14} color={colors.textSecondary} />;
  const name = (ref: CatalogRef, isLeaving = false) => (
    <Text numberOfLines={1} style={[styles.name, { color: colors.text }, isLeaving && styles.struck]}>
      {nameOf(ref)}
    </Text>
  );

  // Marked titles still count as held: with 2 held, both marked, and none staged, the chips stay
  // and can be restored.
  if (held.length + staged.length === 0) {
    return (
      <Text style={[Type.small, { color: colors.textMuted }]}>
        {t(locale, 'library.collections.picker.empty')}
      </Text>
    );
  }
  return (
    <View style={styles.tray}>
      {held.map((ref) =>
        removed.has(ref) ? (
          <View key={ref} style={[chip, styles.leaving]}>
            {name(ref, true)}
            <Pressable
              {...control}
              accessibilityLabel={restore}
              accessibilityHint={t(locale, 'library.collections.picker.pendingRemoval')}
              hitSlop={REACH}
              onPress={() => onRestore(ref)}
            >
              <Text style={[Type.smallSemibold, { color: colors.text }]}>{restore}</Text>
            </Pressable>
          </View>
        ) : (
          <View key={ref} style={chip}>
            {name(ref)}
            {onMark && (
              <Pressable
                {...control}
                accessibilityLabel={remove}
                accessibilityHint={nameOf(ref)}
                hitSlop={REACH}
                onPress={() => onMark(ref)}
                style={styles.cross}
              >
                {cross}
              </Pressable>
            )}
          </View>
        ),
      )}
      {staged.map((ref) => (
        <Pressable
          key={ref}
          {...control}
          accessibilityLabel={remove}
          accessibilityHint={nameOf(ref)}
          onPress={() => onUnstage(ref)}
          style={chip}
        >
          {name(ref)}
          {cross}
        </Pressable>
      ))}
    </View>
  );
}

/**
 * A long name is cut rather than the control: the chip is never wider than the tray, and `name`
 * may shrink within it.
 */
const styles = StyleSheet.create({
  tray: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    maxWidth: '100%',
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  leaving: { borderStyle: 'dashed', opacity: 0.7 },
  name: { ...Type.small, flexShrink: 1 },
  struck: { textDecorationLine: 'line-through' },
  cross: { paddingVertical: Spacing.two },
});
