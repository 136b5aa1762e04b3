/** Whether animations may run beside the app's own thread: a phone can, a browser page can't. */
export const ANIMATION_THREAD = true;
