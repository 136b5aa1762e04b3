import { useState } from 'react';

import { useOnDoubt } from '../../core/state/inDoubt';

type Lost<Sent extends unknown[]> = { error: unknown; sent: Sent };

/**
 * Where even the look for a lost text failed: it is looked for whenever what is shown is read again, so that no form
 * says that something failed which stands published behind it.
 */
export function useLookAgain<Sent extends unknown[]>(
  look: (error: unknown, ...sent: Sent) => Promise<unknown>,
) {
  const [lost, setLost] = useState<Lost<Sent> | null>(null);
  useOnDoubt(() => {
    if (!lost) return;
    look(lost.error, ...lost.sent).then(
      () => setLost((now) => (now === lost ? null : now)),
      () => {},
    );
  });
  return {
    note: (error: unknown, ...sent: Sent) => setLost({ error, sent }),
    forget: () => setLost(null),
  };
}
