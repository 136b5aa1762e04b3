import { MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';

/** The controls below a post are low; their touch area reaches over and under them. */
export const COMMUNITY_DENSE_CONTROL_HEIGHT = 28;
export const COMMUNITY_DENSE_REACH = Math.ceil((MIN_TOUCH_TARGET - COMMUNITY_DENSE_CONTROL_HEIGHT) / 2);
export const DENSE_SLOP = { top: COMMUNITY_DENSE_REACH, bottom: COMMUNITY_DENSE_REACH } as const;

export const COMMUNITY_PEEK_COMPACT_MARGIN_TOP = Spacing.two;
export const COMMUNITY_AUTHOR_AVATAR_PX = 36;
