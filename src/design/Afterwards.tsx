import { useDeferredValue, type ReactNode } from 'react';

/** Draws its children right after what stands around them: what nobody sees yet must not hold up what is in sight. */
export function Afterwards({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) && children;
}
