export const ANIMATION_THREAD = false;
