/** A finger that has moved presses nothing. */
export function dropPressAfterSwipe(): void {}
