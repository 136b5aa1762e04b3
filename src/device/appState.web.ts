import type { AppStateStatus } from 'react-native';

import { phone } from './phone/phone';

/** Another tab in front is the same to the app as another app. */
export function currentAppState(): AppStateStatus {
  return document.hidden || phone.get().startedApp ? 'background' : 'active';
}

export function onAppStateChange(listener: (state: AppStateStatus) => void): () => void {
  let last = currentAppState();
  const look = () => {
    const state = currentAppState();
    if (state === last) return;
    last = state;
    listener(state);
  };
  const stopPhone = phone.subscribe(look);
  document.addEventListener('visibilitychange', look);
  return () => {
    stopPhone();
    document.removeEventListener('visibilitychange', look);
  };
}

export function onAppActive(listener: () => void): () => void {
  return onAppStateChange((state) => {
    if (state === 'active') listener();
  });
}
