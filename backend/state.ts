const resets: (() => void)[] = [];

/** State that requests change. `make` gives it afresh whenever the backend is reset. */
export function resettable<T>(make: () => T): { current: T } {
  const state = { current: make() };
  resets.push(() => {
    state.current = make();
  });
  return state;
}

export function resetBackend(): void {
  for (const reset of resets) reset();
}
