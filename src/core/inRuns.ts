/** For lists that go to the backend, or into rows, only so many at a time. */
export function inRuns<T>(items: readonly T[], most: number): T[][] {
  return Array.from({ length: Math.ceil(items.length / most) }, (_, run) =>
    items.slice(run * most, (run + 1) * most),
  );
}
