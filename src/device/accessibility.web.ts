import type { HostInstance } from 'react-native';

import type { AccessibilitySetting } from './accessibility';
import { phone } from './phone/phone';

/** What the person asked their browser for holds as well as what the phone was set to. */
const browserReducesMotion = window.matchMedia('(prefers-reduced-motion: reduce)');

function setting(isOn: () => boolean): AccessibilitySetting {
  return {
    read: async () => isOn(),
    onChange(listener) {
      let last = isOn();
      const look = () => {
        if (isOn() === last) return;
        last = !last;
        listener(last);
      };
      browserReducesMotion.addEventListener('change', look);
      const stopPhone = phone.subscribe(look);
      return () => {
        browserReducesMotion.removeEventListener('change', look);
        stopPhone();
      };
    },
  };
}

export const reducedMotion = setting(() => phone.get().reducedMotion || browserReducesMotion.matches);
export const screenReader = setting(() => phone.get().screenReader);
/** The simulated phone has none but its screen reader. */
export const accessibilityServices = screenReader;

/** A browser's screen reader follows the keyboard's focus, which only belongs there while one is on. */
export function focusForScreenReader(view: HostInstance | null): void {
  if (!(view instanceof HTMLElement) || !phone.get().screenReader) return;
  if (view.tabIndex < 0) view.tabIndex = -1;
  view.focus();
}

/** What is announced stands in a live region, which a browser's screen reader reads by itself. */
export function announce(_text: string): void {}
