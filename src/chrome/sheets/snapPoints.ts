export type SnapPoint = number | string;

/** "50%" is a fraction of the window; a number or any other text is a height. */
export function parseSnapPoint(point: SnapPoint): { type: 'height' | 'fraction'; value: number } {
  if (typeof point === 'number') return { type: 'height', value: point };
  const value = parseFloat(point);
  return point.endsWith('%') ? { type: 'fraction', value: value / 100 } : { type: 'height', value };
}

/** The stop nearest to a position; heights and fractions can't be compared. */
export function nearestStop(snapPoints: readonly SnapPoint[], position: SnapPoint): number {
  const target = parseSnapPoint(position);
  let nearest = -1;
  let least = Infinity;
  snapPoints.map(parseSnapPoint).forEach(({ type, value }, index) => {
    const distance = Math.abs(value - target.value);
    if (type !== target.type || !(distance < least)) return;
    nearest = index;
    least = distance;
  });
  if (nearest >= 0) return nearest;
  return typeof position === 'number' ? Math.max(0, snapPoints.length - 1) : 0;
}
