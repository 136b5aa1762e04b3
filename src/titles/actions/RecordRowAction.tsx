import { createContext, use } from 'react';
import { StyleSheet, type AccessibilityState } from 'react-native';

import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { frozen } from '../../design/tables/frozen';
import { useTheme } from '../../design/theme/ThemeProvider';

/** Between a block of a title page and the strip that belongs to it. */
export const RECORD_STRIP_GAP_PX = 8;

export const RECORD_ROW_ICON_PX = 22;
export const RECORD_ROW_HEIGHT = 28;

export type RecordRowReach = Readonly<{ top: number; bottom: number }>;

/** How far the touch area of the thin icon row reaches beyond what it takes of the page. */
export const RECORD_ROW_REACH: RecordRowReach = frozen({
  top: RECORD_STRIP_GAP_PX,
  bottom: 20 - RECORD_STRIP_GAP_PX,
});
export const RECORD_ROW_TARGET = RECORD_ROW_HEIGHT + RECORD_ROW_REACH.top + RECORD_ROW_REACH.bottom;

export const RecordRowReachContext = createContext<RecordRowReach>(RECORD_ROW_REACH);

/** With something close below, the reach ends where that begins. */
export function recordRowReach(gapBelow: number | null): RecordRowReach {
  if (gapBelow === null) return RECORD_ROW_REACH;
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
  muted?: boolean;
};

/** One cell of the icon row. */
export function RecordRowAction({ Icon, muted = false, ...action }: RecordRowActionProps) {
  const { colors } = useTheme();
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

const styles = StyleSheet.create({
  cell: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
