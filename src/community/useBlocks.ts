import { useOnceInFront } from '../chrome/screen/screenEvents';
import { useOnEvent } from '../core/state/event';
import { memberBack, memberBlocked } from './model/client/relationships';
import type { CommunityAuthor, Maybe } from './model/records/posts';

/**
 * For lists of what members wrote or did: drops a member's rows as soon as they are blocked, and reads again, in place,
 * once that is taken back.
 */
export function useBlocks(
  drop: (isTheirs: (author: Maybe<CommunityAuthor>) => boolean) => void,
  readAgain: () => void,
): void {
  useOnEvent(memberBlocked, drop);
  useOnEvent(memberBack, useOnceInFront(readAgain));
}
