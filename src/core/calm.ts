/** The longest wait for a picture on a page that has none. */
const NO_PICTURE_MS = 2000;
const IDLE_WAIT_MS = 2000;

let calm: () => void = () => {};
const firstPicture = new Promise<void>((resolve) => (calm = resolve));

/** A picture stands on the screen: the person has something to look at, and what can wait may start. */
export function noteFirstPicture(): void {
  calm();
}

/** Settles in the first idle moment after the start, so that nothing competes with the first screen. */
export async function afterStart(): Promise<void> {
  await Promise.race([firstPicture, new Promise((resolve) => setTimeout(resolve, NO_PICTURE_MS))]);
  await idleMoment();
}

export function idleMoment(): Promise<void> {
  return new Promise((resolve) => {
    // Outside an app, as in a test, there is nobody to keep waiting.
    if (typeof requestIdleCallback === 'undefined') setTimeout(resolve, 0);
    else requestIdleCallback(() => resolve(), { timeout: IDLE_WAIT_MS });
  });
}
