import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

export const SHEET_MAX_WIDTH = 480;
/** Of the platform's own sheet. */
export const PLATFORM_SHEET_MAX_WIDTH = 640;

/** How much of each side inset a centred sheet reaches into. */
export function sheetSideOverlap(
  windowWidth: number,
  insetLeft: number,
  insetRight: number,
): { left: number; right: number } {
  const margin = (windowWidth - Math.min(windowWidth, SHEET_MAX_WIDTH)) / 2;
  return { left: Math.max(0, insetLeft - margin), right: Math.max(0, insetRight - margin) };
}

/** The content's own side padding, made wider by what the sheet has to keep clear. */
export function sheetSidePadding(
  { start, end }: { start: number; end: number },
  contentStyle: StyleProp<ViewStyle>,
): { paddingStart: number; paddingEnd: number } | null {
  if (start === 0 && end === 0) return null;
  const own = StyleSheet.flatten(contentStyle) ?? {};
  const both = pixels(own.paddingHorizontal) ?? pixels(own.padding) ?? 0;
  return {
    paddingStart: (pixels(own.paddingStart) ?? both) + start,
    paddingEnd: (pixels(own.paddingEnd) ?? both) + end,
  };
}

function pixels(value: unknown): number | undefined {
  return typeof value === 'number' ? value : undefined;
}
