import { useEffect, useRef, useState, type RefObject } from 'react';

import { useReduceMotion } from '../../design/deviceSignals';
import type { CatalogListHandle } from '../../lists/CatalogList';
import type { CommunityReply } from '../model/records/posts';

/** Of the list's height; a little of what came before stays in sight. */
const FOCUS_POSITION = 0.2;

/** Brings the reply that somebody came for into sight once it has been read, and marks it for a moment. */
export function useReplyFocus(
  focusReplyId: string | null,
  replies: readonly CommunityReply[],
  list: RefObject<CatalogListHandle | null>,
): { highlighted: string | null; endHighlight: () => void } {
  const reduceMotion = useReduceMotion();
  const [lastSeen, setLastSeen] = useState<string | null>(null);
  const scrolledTo = useRef<string | null>(null);
  const index = focusReplyId === null ? -1 : replies.findIndex(({ id }) => id === focusReplyId);

  useEffect(() => {
    if (index < 0 || scrolledTo.current === focusReplyId) return;
    scrolledTo.current = focusReplyId;
    list.current?.scrollToIndex(index, { animated: !reduceMotion, viewPosition: FOCUS_POSITION });
  }, [focusReplyId, index, list, reduceMotion]);

  return {
    highlighted: index >= 0 && focusReplyId !== lastSeen ? focusReplyId : null,
    endHighlight: () => setLastSeen(focusReplyId),
  };
}
