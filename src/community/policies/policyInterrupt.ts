import { createContext, use } from 'react';

/** Whether policies that a member has yet to agree to stand in place of the community's screen. */
export const PolicyInterruptContext = createContext(false);

export function usePolicyInterrupting(): boolean {
  return use(PolicyInterruptContext);
}
