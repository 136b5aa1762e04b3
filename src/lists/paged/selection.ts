import { useState } from 'react';

import { useBackPress } from '../../chrome/sheets/backPress';
import { haptic } from '../../device/haptics';

export type ListSelection = {
  selecting: boolean;
  /** The selected rows that are in the list now, in the order they were selected. */
  selected: ReadonlySet<string>;
  count: number;
  isSelected(id: string): boolean;
  /** The long press on a row. */
  enter(id: string): void;
  toggle(id: string): void;
  selectAll(): void;
  exit(): void;
  /** Takes rows out of the selection, such as those that a bulk action is done with. */
  drop(ids: readonly string[]): void;
};

type Marked = { selecting: boolean; ids: ReadonlySet<string> };

const NOTHING: Marked = { selecting: false, ids: new Set() };

/** Which rows of a list are selected for an action on all of them. The mode ends with the last selected row. */
export function useListSelection({
  ids,
  enabled = true,
  back = true,
  scope,
}: {
  ids: readonly string[];
  enabled?: boolean;
  /** The system's back button leaves the mode instead of the screen. */
  back?: boolean;
  /** What the list shows; another scope has nothing selected. */
  scope?: unknown;
}): ListSelection {
  const [marked, setMarked] = useState(NOTHING);
  const [seenScope, setSeenScope] = useState(() => ({ scope }));

  // A row that left may come back, by an undo: its id stays marked while the mode lasts.
  const present = new Set(ids);
  const selected = new Set([...marked.ids].filter((id) => present.has(id)));
  const sameScope = Object.is(scope, seenScope.scope);
  const holds = sameScope && enabled && marked.selecting && selected.size > 0;
  if (!sameScope) setSeenScope({ scope });
  if (!holds && marked !== NOTHING) setMarked(NOTHING);

  const exit = () => setMarked(NOTHING);
  useBackPress(() => {
    exit();
    return true;
  }, holds && back);

  const toggle = (id: string) => {
    haptic('toggle');
    setMarked((now) => ({ ...now, ids: toggled(now.ids, id) }));
  };

  return {
    selecting: holds,
    selected,
    count: selected.size,
    isSelected: (id) => selected.has(id),
    enter(id) {
      if (holds) return toggle(id);
      haptic('longPress');
      setMarked({ selecting: true, ids: new Set([id]) });
    },
    toggle,
    selectAll() {
      haptic('toggle');
      setMarked((now) => ({ ...now, ids: present }));
    },
    exit,
    drop: (done) => setMarked((now) => ({ ...now, ids: without(now.ids, done) })),
  };
}

/** What a row says of itself while rows are being selected. */
export function selectionRowProps(selection: Pick<ListSelection, 'isSelected'>, id: string, label: string) {
  return {
    accessibilityRole: 'checkbox',
    accessibilityLabel: label,
    accessibilityState: { checked: selection.isSelected(id) },
  } as const;
}

function toggled(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return ids.has(id) ? without(ids, [id]) : new Set([...ids, id]);
}

function without(ids: ReadonlySet<string>, gone: readonly string[]): ReadonlySet<string> {
  return new Set([...ids].filter((id) => !gone.includes(id)));
}
