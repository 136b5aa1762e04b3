import { use, useCallback, useEffect, useState, type RefObject } from 'react';
import { StyleSheet, type View } from 'react-native';

import { pushedScreenHandle, ScreenRoleContext } from './screenRoleContext';
import type { ThemeColors } from './theme/palettes';

export const HAIRLINE = StyleSheet.hairlineWidth;

/** The primary action is drawn inverted: a fill in the text colour, its label in the background's. */
export function actionFill(colors: ThemeColors, pressed: boolean) {
  return { backgroundColor: colors.text, opacity: pressed ? 0.85 : 1 };
}

export function actionLabel(colors: ThemeColors) {
  return { color: colors.background };
}

export function actionFillDisabled(colors: ThemeColors) {
  return { backgroundColor: colors.surfaceSelected, opacity: 1 };
}

export function actionLabelDisabled(colors: ThemeColors) {
  return { color: colors.textSecondary };
}

export function screenKeyboardBehavior() {
  return 'padding' as const;
}

export function modalKeyboardBehavior() {
  return 'padding' as const;
}

/** How far below the window's top a view stands, which a keyboard-avoiding view has to know. */
export function useWindowKeyboardOffset(viewRef: RefObject<View | null>) {
  const [offset, setOffset] = useState(0);
  const header = pushedScreenHandle(use(ScreenRoleContext));

  const measure = useCallback(() => {
    viewRef.current?.measureInWindow((_x, y) => {
      if (Number.isFinite(y)) setOffset(Math.max(0, y));
    });
  }, [viewRef]);

  // A pushed screen is laid out while it still slides in: only the end of the slide shows its place.
  useEffect(() => header?.addListener?.('transitionEnd', measure), [header, measure]);

  return { onLayout: measure, offset };
}

const HEX_COLOR = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i;

/** A six-digit hex colour with an opacity; any other colour comes back as it is. */
export function withAlpha(color: string, alpha: number): string {
  const channels = HEX_COLOR.exec(color)?.slice(1);
  if (!channels || !(alpha >= 0 && alpha <= 1)) return color;
  return `rgba(${channels.map((channel) => parseInt(channel, 16)).join(', ')}, ${alpha})`;
}
