import { createContext, use, type ReactNode } from 'react';

/** How this home app presents itself where the apps of the family differ. */
export type ChromePosture = {
  /** "none": no account control in any bar. */
  account: 'shown' | 'none';
  /** A save shows at once, before the backend has answered. */
  optimisticSave: boolean;
  /** A home row opens its full list from its head. */
  homeRowDoor: boolean;
};

export const DEFAULT_CHROME_POSTURE: ChromePosture = Object.freeze({
  account: 'shown',
  optimisticSave: false,
  homeRowDoor: false,
});

export const LUMORA_POSTURE: ChromePosture = { account: 'none', optimisticSave: true, homeRowDoor: true };

const PostureContext = createContext(DEFAULT_CHROME_POSTURE);

export function ChromePostureProvider({ value, children }: { value: ChromePosture; children: ReactNode }) {
  return <PostureContext value={value}>{children}</PostureContext>;
}

export function useChromePosture(): ChromePosture {
  return use(PostureContext);
}

export function useAccountInBars(): boolean {
  return use(PostureContext).account !== 'none';
}
