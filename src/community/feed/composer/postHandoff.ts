import { useEffect, useState } from 'react';

import { communityStorage } from '../../communityStorage';
import { requestHandoffKey, type CommunityMentionHandoff } from '../../requests/requestHandoff';

const SPENT_KEY = 'compose-handoff-spent';

/** The last hand-off that was applied in this run. */
let spent: string | null = null;

export function __resetComposeHandoffLatch(): void {
  spent = null;
}

/** Gives a hand-off for one drawing of its screen. Going back to the same link brings nothing. */
export function usePostHandoff(handoff: CommunityMentionHandoff | null | undefined): {
  fresh: CommunityMentionHandoff | null;
  spentKey: string | null;
} {
  const [spentKey, setSpentKey] = useState(() => spent ?? communityStorage.read(SPENT_KEY));
  const key = handoff ? requestHandoffKey(handoff) : null;
  const fresh = handoff && key !== spentKey ? handoff : null;
  if (fresh) setSpentKey(key);
  useEffect(() => {
    if (spentKey === null || spentKey === spent) return;
    spent = spentKey;
    if (spentKey.startsWith('n:')) communityStorage.write(SPENT_KEY, spentKey);
  }, [spentKey]);
  return { fresh, spentKey };
}
