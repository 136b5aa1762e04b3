import { useCallback, useEffect, useMemo, useState } from 'react';

import { onAppActive } from '../device/appState';

/** The time at which a screen was first drawn: its labels never move while somebody reads them. */
export function useCommunityNow(): number {
  const [now] = useState(() => Date.now());
  return now;
}

/** A clock that only moves with `touch`, when new data arrives, and when the app returns to the foreground. */
export function useCommunityClock(): { now: number; touch: () => void } {
  const [now, setNow] = useState(() => Date.now());
  const touch = useCallback(() => setNow(Date.now()), []);
  useEffect(() => onAppActive(touch), [touch]);
  // Every card of a list depends on it.
  return useMemo(() => ({ now, touch }), [now, touch]);
}
