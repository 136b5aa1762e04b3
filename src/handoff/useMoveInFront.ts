import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

/**
 * Makes `move` wait until its page is in front: replacing works on the page that the reader sees, which may by then be
 * the sign-in or the policy.
 */
export function useMoveInFront(move: () => void): () => void {
  const isInFront = useIsFocused();
  const [isDue, setDue] = useState(false);
  const go = useEffectEvent(move);
  useEffect(() => {
    if (isDue && isInFront) go();
  }, [isDue, isInFront]);
  return () => setDue(true);
}
