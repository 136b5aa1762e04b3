import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { useReduceMotion } from '../../design/deviceSignals';
import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionFillDisabled, actionLabel, actionLabelDisabled } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { FittedText } from '../../device/FittedText';
import { RECORD_ACTION } from './rhythm';

const ACTION_REACH = Math.max(0, Math.ceil((MIN_TOUCH_TARGET - RECORD_ACTION.heightPx) / 2));
const ACTION_HIT_SLOP = { top: ACTION_REACH, bottom: ACTION_REACH };

export type RecordActionButtonProps = {
  variant: 'primary' | 'glass';
  label: string;
  onPress: () => void;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  icon?: NamedIcon;
  disabled?: boolean;
  busy?: boolean;
  /** Keeps the label's room while its text isn't known yet. */
  labelPending?: boolean;
  /** As wide as its label, instead of an equal share of the row. */
  fitLabel?: boolean;
  foot?: ReactNode;
  testID?: string;
};

export function RecordActionButton({
  variant,
  label,
  onPress,
  accessibilityLabel = label,
  accessibilityHint,
  icon: Icon,
  disabled = false,
  busy = false,
  labelPending = false,
  fitLabel = false,
  foot,
  testID,
}: RecordActionButtonProps) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const off = disabled || busy;

  const fill = (pressed: boolean) => {
    if (variant === 'primary') return off ? actionFillDisabled(colors) : actionFill(colors, pressed);
    const backgroundColor = pressed && !off ? colors.surface : 'transparent';
    return { backgroundColor, borderWidth: 1, borderColor: colors.border };
  };
  const primaryLabel = off ? actionLabelDisabled(colors) : actionLabel(colors);
  const glassLabel = { color: off ? colors.textMuted : colors.textSecondary };
  const { color } = variant === 'primary' ? primaryLabel : glassLabel;

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      accessibilityState={{ disabled: off, busy }}
      disabled={off}
      haptic="tap"
      hitSlop={ACTION_HIT_SLOP}
      onPress={onPress}
      style={({ pressed }) => [styles.action, !fitLabel && styles.equalShare, fill(pressed)]}
      testID={testID}
    >
      {busy && !reduceMotion ? (
        <ActivityIndicator size={RECORD_ACTION.glyphPx} color={actionLabelDisabled(colors).color} />
      ) : (
        Icon && <Icon size={RECORD_ACTION.glyphPx} color={color} />
      )}
      <FittedText
        {...CHROME_TEXT}
        minimumFontScale={RECORD_ACTION.minimumLabelScale}
        style={[styles.actionLabel, { color }, labelPending && styles.pending]}
      >
        {label}
      </FittedText>
      {foot}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: RECORD_ACTION.heightPx,
    paddingVertical: RECORD_ACTION.paddingVerticalPx,
    paddingHorizontal: RECORD_ACTION.paddingHorizontalPx,
    borderRadius: RECORD_ACTION.radiusPx,
  },
  equalShare: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  actionLabel: {
    flexShrink: 1,
    fontFamily: FontFamily.semibold,
    fontSize: RECORD_ACTION.labelSizePx,
    lineHeight: 20,
  },
  pending: { opacity: 0 },
});
