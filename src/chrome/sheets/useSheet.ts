import { useState } from 'react';

/**
 * A sheet, and what it was opened about. Lists have many cards, and most sheets stay closed for ever: each is drawn from
 * its first opening on.
 */
export function useSheet<About>() {
  const [{ about, isOpen, opening }, setState] = useState<{
    about: About | null;
    isOpen: boolean;
    opening: number;
  }>({ about: null, isOpen: false, opening: 0 });
  return {
    about,
    isOpen,
    /** Which opening this is: the key of a content that starts afresh with each. */
    opening,
    open: (next: About) => setState((last) => ({ about: next, isOpen: true, opening: last.opening + 1 })),
    close: () => setState((now) => ({ ...now, isOpen: false })),
  };
}
