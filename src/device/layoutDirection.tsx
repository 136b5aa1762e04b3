import type { ReactNode } from 'react';
import { I18nManager } from 'react-native';

/** Whether the layout runs right to left since the app's scripts started. */
export function isRightToLeft(): boolean {
  return I18nManager.getConstants().isRTL;
}

/** Takes effect when the app's scripts start again. */
export function setRightToLeft(rightToLeft: boolean): void {
  I18nManager.allowRTL(rightToLeft);
  I18nManager.forceRTL(rightToLeft);
}

/**
 * How a text is aligned to the edge at which the layout's lines end. Android turns left and right around by itself where
 * the layout runs from the right.
 */
export const LINE_END: 'left' | 'right' = 'right';

/** Gives the screens below the layout's direction, and tells in which language they speak. The phone knows both. */
export function LayoutDirection({ children }: { language: string; children: ReactNode }) {
  return children;
}
