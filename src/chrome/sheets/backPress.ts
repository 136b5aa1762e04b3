import { NavigationContext } from 'expo-router/react-navigation';
import { createContext, use, useEffect, useEffectEvent } from 'react';

import { onBackPress } from '../../device/backPress';

type BackListener = () => boolean;

/** Where content registers for the back button: with the phone, or with the sheet's window around it. */
export const BackPressContext = createContext<(listener: BackListener) => () => void>(onBackPress);

/**
 * While `active`, offers each back press; true takes it, and neither screen nor sheet closes. A screen that another one
 * covers, or another tab, hears nothing.
 */
export function useBackPress(onBack: BackListener, active = true): void {
  const register = use(BackPressContext);
  const screen = use(NavigationContext);
  const offer = useEffectEvent(() => screen?.isFocused() !== false && onBack());
  useEffect(() => (active ? register(() => offer()) : undefined), [active, register]);
}

/** The back presses of one window: the latest listener is asked first. */
export function createBackPresses() {
  const listeners: BackListener[] = [];
  return {
    register(listener: BackListener) {
      listeners.push(listener);
      return () => void listeners.splice(listeners.indexOf(listener), 1);
    },
    offer: () => [...listeners].reverse().some((listener) => listener()),
  };
}
