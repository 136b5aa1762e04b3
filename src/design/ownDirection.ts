import type { TextStyle } from 'react-native';

import { LINE_END } from '../device/layoutDirection';
import { isLayoutRTL } from '../i18n/layoutDirection';

export type TextDirection = 'ltr' | 'rtl';

/** Whether a text runs the other way than the page on which it stands. */
export function runsAgainstLayout(direction: TextDirection | null): boolean {
  return direction !== null && (direction === 'rtl') !== isLayoutRTL();
}

/** Writes a text its own way, from the edge where it begins; nothing where it runs as the page does. */
export function ownDirection(direction: TextDirection | null): TextStyle | undefined {
  if (direction === null || !runsAgainstLayout(direction)) return undefined;
  return { writingDirection: direction, textAlign: LINE_END };
}
