import { textLineHeight } from '../../design/bones';
import { FontSize, MIN_TOUCH_TARGET } from '../../design/theme/tokens';

export const ROW_HEAD_LINK_PAINT_PX = textLineHeight(17);
export const TEXT_LINK_PAINT_PX = textLineHeight(FontSize.small);
export const TEXT_LINK_PRESSED_OPACITY = 0.5;

/** A link paints one line of text; its touch area reaches above and below without moving what stands there. */
export function textLinkHitSlop(paint: number) {
  const reach = Math.max(0, Math.ceil((MIN_TOUCH_TARGET - paint) / 2));
  return { top: reach, bottom: reach, left: 0, right: 0 };
}

/** The same reach as a box of full height, whose margins give the extra height back. */
export function textLinkInBoundsBox(paint: number) {
  return textLinkInBoundsBoxBelow(paint, Infinity);
}

/** For a link with little room under it: what doesn't fit there goes above. */
export function textLinkInBoundsBoxBelow(paint: number, roomBelow: number) {
  const slack = Math.max(0, MIN_TOUCH_TARGET - paint);
  const below = Math.min(slack / 2, Math.max(0, roomBelow));
  return {
    minHeight: Math.max(MIN_TOUCH_TARGET, paint),
    marginTop: 0 - (slack - below),
    marginBottom: 0 - below,
  };
}

export function textLinkPressedStyle(pressed: boolean) {
  return pressed ? { opacity: TEXT_LINK_PRESSED_OPACITY } : undefined;
}
