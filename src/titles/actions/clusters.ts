import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';

/** Between the round controls of a title card. */
export const CLUSTER_GAP = 6;
export const CARD_CLUSTER_CIRCLE_PX = 34;
const CIRCLE_REACH = Math.max(0, (MIN_TOUCH_TARGET - CARD_CLUSTER_CIRCLE_PX) / 2);

/** The touch areas of neighbouring circles meet in the middle of their gap. */
export const CARD_CLUSTER_HIT_SLOP = {
  top: CIRCLE_REACH,
  bottom: CIRCLE_REACH,
  left: CLUSTER_GAP / 2,
  right: CLUSTER_GAP / 2,
};
export const SAVE_FRAME_INSET_PX = CIRCLE_REACH;
export const SAVE_DISC_HIT_SLOP = SAVE_FRAME_INSET_PX;
