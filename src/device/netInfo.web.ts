import type { NetInfo, NetState } from './netInfo';
import { phone } from './phone/phone';

function read(): NetState {
  const online = navigator.onLine && !phone.get().offline;
  return { type: online ? 'wifi' : 'none', isConnected: online, isInternetReachable: online };
}

export const netInfo: NetInfo = {
  fetch: async () => read(),
  addEventListener(listener) {
    let last: boolean | null = null;
    const tell = () => {
      const state = read();
      if (state.isConnected === last) return;
      last = state.isConnected;
      listener(state);
    };
    const stopPhone = phone.subscribe(tell);
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    // The first reading comes on its own, as on a phone.
    queueMicrotask(tell);
    return () => {
      stopPhone();
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
};
