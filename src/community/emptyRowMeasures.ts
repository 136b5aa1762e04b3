import { textLineHeight } from '../design/bones';
import { FontSize } from '../design/theme/tokens';

/** A discussion without posts, in one row; what stands in for it while it loads is as tall. */
export const COMMUNITY_EMPTY_COMPACT_PAD_PX = 12;
export const COMMUNITY_EMPTY_COMPACT_GLYPH_PX = 20;

const PILL_PADDING = 9;
const PILL_BORDER = 1;
export const DISCUSSION_ADD_POST_PILL_PX = textLineHeight(FontSize.small) + 2 * (PILL_PADDING + PILL_BORDER);
