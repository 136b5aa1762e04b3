let lastPressAt: number | undefined;

/** A reload in the background waits until the last press is some seconds old. */
export function noteAppPress(clock: () => number = () => performance.now()): void {
  lastPressAt = clock();
}

export function pressedWithin(ms: number, clock: () => number = () => performance.now()): boolean {
  return lastPressAt !== undefined && clock() - lastPressAt < ms;
}
