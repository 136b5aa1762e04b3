import { useEffect, useState } from 'react';

/** How far beyond its edge a list draws rows: in a browser as on a phone, where by itself it would go twice as far. */
export const DRAW_AHEAD_PX = 250;

/** By then the first screenful's pictures are there, and nobody has begun to scroll. */
const REST_MS = 300;

/** The first screenful is drawn alone, and can be pressed sooner: the rows below its edge follow after a short rest. */
export function useDrawAhead(distance: number, { firstRowsShown }: { firstRowsShown: boolean }): number {
  const [rested, setRested] = useState(false);
  useEffect(() => {
    if (!firstRowsShown) return;
    const rest = setTimeout(setRested, REST_MS, true);
    return () => clearTimeout(rest);
  }, [firstRowsShown]);
  return rested ? distance : 0;
}
