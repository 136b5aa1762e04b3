import { createStore, useStore } from '../../core/state/store';

/** How far the tab bar has grown upwards; toasts stay clear of it. */
const lift = createStore(0);

export const setTabBarLift = (px: number): void => lift.set(px);

export const readTabBarLift = (): number => lift.get();

export function useTabBarLift(): number {
  return useStore(lift);
}
