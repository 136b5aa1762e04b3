import { createContext, use, useDeferredValue } from 'react';
import { StyleSheet, View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';

import { isLowRamDevice, useReduceMotionAnswer } from './deviceSignals';
import { gradientBackground } from './gradient';
import { withAlpha } from './sharedStyles';
import { SweepLayer, useSweep } from './sweep';
import type { ThemeColors, ThemeMode } from './theme/palettes';
import { useTheme } from './theme/ThemeProvider';
import { Radius } from './theme/tokens';

export const BONE_ALPHA = { dark: 0.1, light: 0.07 } as const;
const SHIMMER_HIGHLIGHT_ALPHA = { dark: 0.08, light: 0.5 } as const;
export const TEXT_LINE_FACTOR = 1.33;
const TEXT_BAR_FACTOR = 0.8;

/** True freezes the bones below it. */
export const BoneStillContext = createContext(false);

/** The line height of text throughout the app. */
export function textLineHeight(fontSize: number, lineHeight?: number): number {
  return Math.round(lineHeight ?? fontSize * TEXT_LINE_FACTOR);
}

export function boneColor(colors: ThemeColors, mode: ThemeMode): string {
  return withAlpha(colors.text, BONE_ALPHA[mode]);
}

export type BoneProps = {
  width?: DimensionValue;
  height?: number;
  radius?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** A block that stands where content will be. */
export function Bone({ width, height, radius = Radius.sm, style, testID }: BoneProps) {
  const { colors, mode } = useTheme();
  const { onLayout, motion } = useSweep(useSweeps());

  return (
    <View
      testID={testID}
      onLayout={onLayout}
      style={[
        { width, height, borderRadius: radius, overflow: 'hidden', backgroundColor: boneColor(colors, mode) },
        style,
      ]}
    >
      {motion && (
        <SweepLayer
          testID={testID ? `${testID}-shimmer` : 'bone-shimmer'}
          style={[StyleSheet.absoluteFill, styles.highlight, highlight(colors, mode), motion]}
        />
      )}
    </View>
  );
}

/** Only a definite "no" to less motion lets a bone shine, and only where there is memory to spare. */
function useSweeps(): boolean {
  const still = use(BoneStillContext);
  const reduceMotion = useReduceMotionAnswer();
  // The page must stand before it shines: many bones are gone again by then.
  return useDeferredValue(!still && reduceMotion === false && !isLowRamDevice(), false);
}

function highlight(colors: ThemeColors, mode: ThemeMode): ViewStyle {
  const color = withAlpha(mode === 'light' ? colors.background : colors.text, SHIMMER_HIGHLIGHT_ALPHA[mode]);
  return gradientBackground(`linear-gradient(90deg, transparent 0%, ${color} 50%, transparent 100%)`);
}

/** Bars that stand for lines of text and take exactly their room. */
export function TextBone({
  fontSize,
  lineHeight,
  width = '100%',
  lines = 1,
  lastWidth = width,
  testID,
}: {
  fontSize: number;
  lineHeight?: number;
  width?: DimensionValue;
  lines?: number;
  lastWidth?: DimensionValue;
  testID?: string;
}) {
  return (
    <View testID={testID}>
      {Array.from({ length: lines }, (_, line) => (
        <View key={line} style={{ height: textLineHeight(fontSize, lineHeight), justifyContent: 'center' }}>
          <Bone
            width={line === lines - 1 ? lastWidth : width}
            height={Math.round(fontSize * TEXT_BAR_FACTOR)}
          />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ highlight: { pointerEvents: 'none' } });
