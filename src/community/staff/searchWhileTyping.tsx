/*
 * The shared parts of a staff search: a hook that delays the request while someone types, the rows
 * that show its result, and a chip for what was chosen. A picker passes its query to the hook,
 * gives the returned read to the rows and swaps to the chip after a pick. None of them keeps the
 * query or the pick; both belong to the picker.
 */
import { StyleSheet, Text, View } from 'react-native';

import { useRead, type Read } from '../../core/state/useRead';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';

const TYPING_PAUSE_MS = 300;
/**
 * How many rows a picker asks for. They are drawn with a plain map and no virtualised list, so
 * this should stay small.
 */
export const STAFF_SEARCH_ROWS = 8;

/** Searches once the typing has paused; null searches nothing. */
export function useStaffSearch<Row>(
  query: string | null,
  again: string,
  search: (query: string, signal: AbortSignal) => Promise<Row[]>,
  failure: string,
): Read<Row[]> {
  return useRead(
    query,
    async (signal, asked) => {
      // The pause is part of the read itself. If the signal is aborted within these 300 ms,
      // `search` is never called and the read ends with an empty list. The timer is not cancelled,
      // so an aborted read still settles only after the full pause.
      await new Promise((resolve) => setTimeout(resolve, TYPING_PAUSE_MS));
      return signal.aborted ? [] : search(asked, signal);
    },
    { again, warning: { namespace: 'CommunityStaff', message: failure } },
  );
}

/** What a search found. A failed one says that it found nothing: typing on searches again. */
export function StaffSearchRows<Row>({
  read,
  none,
  rowKey,
  labelOf,
  onPick,
}: {
  read: Read<Row[]>;
  none: string;
  /**
   * Becomes the React key, so it has to differ between the rows of one result.
   */
  rowKey: (row: Row) => string;
  labelOf: (row: Row) => string;
  onPick: (row: Row) => void;
}) {
  const { colors } = useTheme();
  // Drawing nothing here keeps the `none` text from showing before an answer is there.
  if (read.phase === 'loading') return null;
  const rows = read.phase === 'ready' ? read.value : [];
  if (rows.length === 0) return <Text style={[Type.small, { color: colors.textMuted }]}>{none}</Text>;
  return rows.map((row) => (
    <Pressable
      key={rowKey(row)}
      haptic="tap"
      accessibilityRole="button"
      onPress={() => onPick(row)}
      style={styles.row}
    >
      <Text numberOfLines={2} style={[Type.sub, { color: colors.text }]}>
        {labelOf(row)}
      </Text>
    </Pressable>
  ));
}

/** What was picked, with a way to take it back. */
export function StaffPickChip({
  label,
  action,
  onPress,
  disabled,
}: {
  label: string;
  /**
   * Shown on the button, and read out after the label: "Dune" and "Change" are spoken as "Dune,
   * Change", so the button makes sense on its own.
   */
  action: string;
  onPress: () => void;
  disabled: boolean;
}) {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { borderColor: colors.border }]}>
      <Text numberOfLines={1} style={[Type.sub, styles.chipLabel, { color: colors.text }]}>
        {label}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label}, ${action}`}
        accessibilityState={{ disabled }}
        disabled={disabled}
        onPress={onPress}
        style={styles.chipAction}
      >
        <Text style={[Type.smallSemibold, { color: disabled ? colors.textMuted : colors.accent }]}>
          {action}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    paddingStart: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  chipLabel: { flex: 1 },
  chipAction: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.two,
  },
});
