import { createStore, useStore } from '../../core/state/store';

/** How many sign-ups are showing the terms themselves. */
const active = createStore(0);

/** Keeps the consent gate away until the answer is called. */
export function beginSignUpConsent(): () => void {
  active.set(active.get() + 1);
  let isHeld = true;
  return () => {
    if (isHeld) active.set(active.get() - 1);
    isHeld = false;
  };
}

export function useSignUpConsentActive(): boolean {
  return useStore(active) > 0;
}
