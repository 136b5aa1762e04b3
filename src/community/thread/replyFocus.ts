import { useEffect, useRef, useState, type RefObject } from 'react';

import { useReduceMotion } from '../../design/deviceSignals';
import type { CatalogListHandle } from '../../lists/CatalogList';
import type { CommunityReply } from '../model/records/posts';

/** Of the list's height; a little of what came before stays in sight. */
const FOCUS_POSITION = 0.2;

/** Brings a reply into sight, once, as soon as it has been read. True from then on. */
export function useScrollToReply(
  replyId: string | null,
  replies: readonly CommunityReply[],
  list: RefObject<CatalogListHandle | null>,
): boolean {
  const reduceMotion = useReduceMotion();
  const scrolledTo = useRef<string | null>(null);
  const index = replyId === null ? -1 : replies.findIndex(({ id }) => id === replyId);

  useEffect(() => {
    if (index < 0 || scrolledTo.current === replyId) return;
    scrolledTo.current = replyId;
    list.current?.scrollToIndex(index, { animated: !reduceMotion, viewPosition: FOCUS_POSITION });
  }, [replyId, index, list, reduceMotion]);

  return index >= 0;
}

/** The reply that somebody came for is marked until they have seen it. */
export function useReplyHighlight(
  focusReplyId: string | null,
  isThere: boolean,
): { highlighted: string | null; endHighlight: () => void } {
  const [lastSeen, setLastSeen] = useState<string | null>(null);
  return {
    highlighted: isThere && focusReplyId !== lastSeen ? focusReplyId : null,
    endHighlight: () => setLastSeen(focusReplyId),
  };
}
