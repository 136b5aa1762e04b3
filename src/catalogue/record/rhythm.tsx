/*
 * Holds the spacing and control sizes of a title page and draws two press targets from them: a
 * cell of the thin icon row and a labelled action button. The icon row's touch height is a fixed
 * band plus a reach above and below it, which recordRowReach can narrow and RecordRowReachContext
 * hands down. Cells read the reach from that context, so it can be set once for a whole row. The
 * button instead keeps its drawn size and widens only its hit area.
 */
import { createContext, use, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, type AccessibilityState } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { useReduceMotion } from '../../design/deviceSignals';
import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionFillDisabled, actionLabel, actionLabelDisabled } from '../../design/sharedStyles';
import { frozen } from '../../design/tables/frozen';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { FittedText } from '../../device/FittedText';

/** Every gap of a title page, so that its sections and the skeleton before them stand in the same places. */
export const RECORD_RHYTHM = frozen({
  section: 24,
  headingToRow: 8,
  blockToControl: 12,
  ratingsToCredits: 10,
  gutter: 16,
  /** Between a block and one that belongs to it. */
  attachedStrip: 8,
  episodeTitleTop: 28,
  episodeFactsToActions: 14,
  episodeStripToNav: 8,
  episodeNavToSection: 20,
});

export const RECORD_ROW_ICON_PX = 22;
/**
 * The band that the icon is centred in, without the reach added around it.
 */
export const RECORD_ROW_HEIGHT = 28;

export type RecordRowReach = Readonly<{ top: number; bottom: number }>;

/** How far the touch area of the thin icon row reaches beyond what it takes of the page. */
export const RECORD_ROW_REACH: RecordRowReach = frozen({
  top: RECORD_RHYTHM.attachedStrip,
  bottom: 20 - RECORD_RHYTHM.attachedStrip,
});
/**
 * 28 + 8 + 12 = 48, the full touch height when nothing cuts the reach short.
 */
export const RECORD_ROW_TARGET = RECORD_ROW_HEIGHT + RECORD_ROW_REACH.top + RECORD_ROW_REACH.bottom;

/**
 * Without a provider, cells get the full reach.
 */
export const RecordRowReachContext = createContext<RecordRowReach>(RECORD_ROW_REACH);

/** With something close below, the reach ends where that begins. */
export function recordRowReach(gapBelow: number | null): RecordRowReach {
  if (gapBelow === null) return RECORD_ROW_REACH;
  // Clamped between 0 and 12: a gap of 5 gives 5, a gap of 30 gives 12, and a negative gap gives 0
  // rather than a negative padding.
  const bottom = Math.max(0, Math.min(RECORD_ROW_REACH.bottom, gapBelow));
  return frozen({ top: RECORD_ROW_REACH.top, bottom });
}

export type RecordRowActionProps = {
  Icon: NamedIcon;
  accessibilityLabel: string;
  onPress: () => void;
  testID?: string;
  accessibilityState?: AccessibilityState;
  disabled?: boolean;
  /**
   * Draws the icon in the secondary text colour; it doesn't disable the press.
   */
  muted?: boolean;
};

/** One cell of the icon row. */
export function RecordRowAction({ Icon, muted = false, ...action }: RecordRowActionProps) {
  const { colors } = useTheme();
  // The reach is real padding, not hit slop, so it adds to the cell's layout height. With the
  // default reach the cell is 48 high, and the uneven padding of 8 and 12 keeps the icon in the
  // middle of its 28 band.
  const { top, bottom } = use(RecordRowReachContext);
  return (
    <Pressable
      {...action}
      accessibilityRole="button"
      haptic="tap"
      ripple="borderless"
      style={[
        styles.cell,
        { height: RECORD_ROW_HEIGHT + top + bottom, paddingTop: top, paddingBottom: bottom },
      ]}
    >
      <Icon size={RECORD_ROW_ICON_PX} color={muted ? colors.textSecondary : colors.text} />
    </Pressable>
  );
}

export const RECORD_ACTION = frozen({
  heightPx: 40,
  paddingVerticalPx: 10,
  paddingHorizontalPx: 18,
  labelSizePx: 14,
  radiusPx: 8,
  glyphPx: 16,
  minimumLabelScale: 0.8,
});

/**
 * Half of what the drawn height lacks of the minimum touch target, rounded up so that the two
 * halves together don't fall short: a minimum of 45 would give ceil(2.5) = 3. A minimum below 40
 * gives 0.
 */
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
  /**
   * Also turns the press off, and shows a spinner in place of the icon unless motion is reduced.
   */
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
  // A busy button counts as off too, so it can't be pressed again while its work is going on.
  const off = disabled || busy;

  // An off button ignores pressed in both variants, so its fill gives no press feedback.
  const fill = (pressed: boolean) => {
    if (variant === 'primary') return off ? actionFillDisabled(colors) : actionFill(colors, pressed);
    const backgroundColor = pressed && !off ? colors.surface : 'transparent';
    return { backgroundColor, borderWidth: 1, borderColor: colors.border };
  };
  const primaryLabel = off ? actionLabelDisabled(colors) : actionLabel(colors);
  const glassLabel = { color: off ? colors.textMuted : colors.textSecondary };
  // One colour for both the icon and the label, so that they dim together.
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
  cell: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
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
