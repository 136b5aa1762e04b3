import { useEffect, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';

import { ANIMATION_THREAD } from '../../device/animationThread';
import { useUncoveredSideInsets } from '../contentInsets';
import { Pressable } from '../Pressable';
import { useTheme } from '../theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../theme/tokens';
import type { ToastAction, ToastTone } from './toaster';

const TONE_COLOR = { success: 'success', error: 'danger', info: 'accent' } as const;
const ENTRANCE_MS = 180;

export function ToastView({
  message,
  tone,
  action,
  bottom,
  onDismiss,
}: {
  message: string;
  tone: ToastTone;
  action?: ToastAction;
  bottom: number;
  onDismiss: () => void;
}) {
  const { colors } = useTheme();
  const sides = useUncoveredSideInsets();
  const [entrance] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(entrance, {
      toValue: 1,
      duration: ENTRANCE_MS,
      useNativeDriver: ANIMATION_THREAD,
    }).start();
  }, [entrance]);

  return (
    <View
      style={[
        styles.layer,
        { bottom, paddingStart: Spacing.three + sides.start, paddingEnd: Spacing.three + sides.end },
      ]}
    >
      <Animated.View
        style={[
          styles.card,
          { backgroundColor: colors.surfaceElevated, borderLeftColor: colors[TONE_COLOR[tone]] },
          {
            opacity: entrance,
            transform: [
              { translateY: entrance.interpolate({ inputRange: [0, 1], outputRange: [Spacing.three, 0] }) },
            ],
          },
        ]}
      >
        <Pressable role="alert" aria-live="polite" onPress={onDismiss} style={styles.message}>
          <Text style={[Type.sub, { color: colors.text }]}>{message}</Text>
        </Pressable>
        {action && (
          <Pressable
            role="button"
            hitSlop={Spacing.two}
            style={styles.action}
            onPress={() => {
              onDismiss();
              action.onPress();
            }}
          >
            <Text style={[styles.actionLabel, { color: colors.text }]}>{action.label}</Text>
          </Pressable>
        )}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', left: 0, right: 0, pointerEvents: 'box-none' },
  card: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.md,
    borderLeftWidth: 4,
  },
  message: { flex: 1, paddingVertical: Spacing.three },
  action: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.two,
    alignItems: 'center',
    justifyContent: 'center',
  },
  actionLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
