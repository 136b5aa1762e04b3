import { useState } from 'react';

/**
 * A sheet, and what it was opened about. Lists have many cards, and most sheets stay closed for ever: each is drawn from
 * its first opening on.
 */
export function useSheet<About>() {
  const [{ about, isOpen }, setState] = useState<{ about: About | null; isOpen: boolean }>({
    about: null,
    isOpen: false,
  });
  return {
    about,
    isOpen,
    open: (next: About) => setState({ about: next, isOpen: true }),
    close: () => setState((now) => ({ ...now, isOpen: false })),
  };
}
