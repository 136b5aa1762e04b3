import { useRef } from 'react';

import { useOnceInFront } from '../chrome/screen/screenEvents';
import type { CatalogRef } from '../core/catalogRefs';
import { useOnEvent } from '../core/state/event';
import type { PagedList } from '../lists/paged/pagedList';
import type { LibraryEntry } from '../titles/marks/libraryEntry';
import { titleMarked } from '../titles/marks/titleMarked';

/**
 * Lets the rows of a member's list follow the marks of their titles, wherever in the app those change. A title that is
 * taken off leaves the list, and comes back to its place when it is put back. One that is new to the list needs a read,
 * which waits until somebody looks at the list.
 */
export function useRowsByMarks({
  mark,
  list,
  scope = '',
  onChange,
}: {
  mark: 'inWatchlist' | 'notInterested';
  list: PagedList<LibraryEntry>;
  /** Order and filter of the rows: a row's place counts only while they are the same. */
  scope?: string;
  onChange?: (by: 1 | -1) => void;
}): void {
  const takenOut = useRef(new Map<CatalogRef, { row: LibraryEntry; index: number; scope: string }>());
  const readNewRow = useOnceInFront(list.check);

  useOnEvent(titleMarked, (ref, { [mark]: isOn }) => {
    if (isOn === undefined) return;
    const index = list.items.findIndex(({ id }) => id === ref);
    const row = list.items[index];
    if (!isOn) {
      // A page that is on its way may still hold it.
      list.remove(ref);
      if (!row) return;
      takenOut.current.set(ref, { row, index, scope });
      onChange?.(-1);
      return;
    }
    if (row) return;

    const gone = takenOut.current.get(ref);
    takenOut.current.delete(ref);
    if (gone?.scope === scope) list.restore(gone.row, gone.index);
    else readNewRow();
    onChange?.(1);
  });
}
