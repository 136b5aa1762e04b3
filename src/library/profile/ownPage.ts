import { useOnceInFront, useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import { ownPageChanged } from '../../core/session/ownPage';
import { useOnEvent } from '../../core/state/event';
import { titleMarked } from '../../titles/marks/titleMarked';

/**
 * For screens that show what a member's page says of its owner, who changes it everywhere in the app: called at each
 * return, and when a slow write lands only then.
 */
export function useOwnPageChanges(readAgain: () => void): void {
  useOnScreenRefocus(readAgain);
  const readOnceInFront = useOnceInFront(readAgain);
  useOnEvent(titleMarked, readOnceInFront);
  useOnEvent(ownPageChanged, readOnceInFront);
}

/** For lists of what a member wrote, which may grow while another page is above them. */
export function useNewestOfOwn(kind: 'posts' | 'replies', isOwn: boolean, readNewest: () => void): void {
  const readOnceInFront = useOnceInFront(readNewest);
  useOnEvent(ownPageChanged, (changed) => {
    if (isOwn && changed === kind) readOnceInFront();
  });
}
