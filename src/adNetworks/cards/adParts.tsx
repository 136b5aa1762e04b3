import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, Text, type StyleProp, type TextProps, type ViewStyle } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Type } from '../../design/theme/tokens';

type Words = (look: Pick<TextProps, 'style' | 'numberOfLines'>) => ReactElement;
type Box = { style: StyleProp<ViewStyle>; testID?: string };

/**
 * An ad in parts. Its network draws each, since it has to know where the part is: it counts what can be seen, and takes
 * the presses. What the ad lacks is null.
 */
export type AdParts = {
  /** Holds all others. */
  frame(box: Box & { children: ReactNode }): ReactElement;
  headline: Words;
  advertiser: Words | null;
  body: Words | null;
  callToAction: Words | null;
  icon:
    ((box: { width: number; height: number; borderRadius: number; testID: string }) => ReactElement) | null;
  media: ((box: Box) => ReactElement) | null;
  /** The network's mark, where the app has to leave it a place. */
  options?: (box: Box) => ReactElement;
};

export function AdBadge({ label }: { label: string }) {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      numberOfLines={1}
      style={[Type.caption, styles.badge, { color: colors.textSecondary, borderColor: colors.border }]}
    >
      {label}
    </Text>
  );
}

/** Where every card has the network's mark. */
export const OPTIONS_SIZE = 20;
/** What a line below the mark leaves free at its end. */
const MARK_CLEARANCE = 24;

export const adStyles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  besideMark: { paddingEnd: MARK_CLEARANCE },
  headline: { ...Type.subMedium, fontFamily: FontFamily.semibold, flexShrink: 1 },
  callToAction: {
    ...Type.smallSemibold,
    borderWidth: 1,
    borderRadius: 16,
    paddingHorizontal: 12,
    paddingVertical: 6,
    overflow: 'hidden',
  },
});

const styles = StyleSheet.create({
  badge: {
    flexShrink: 0,
    fontFamily: FontFamily.bold,
    borderWidth: 1,
    borderRadius: Radius.sm,
    paddingHorizontal: 4,
    overflow: 'hidden',
  },
});
