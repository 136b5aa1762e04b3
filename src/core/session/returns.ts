import { subscribeDeviceOffline } from '../api/deviceOffline';
import { createStore, patchStore } from '../state/store';
import { memberArrived } from './holder';

/** How often the phone came back online, and somebody signed in: what errors said of the lack of it is over then. */
export const returns = countReturns();

function countReturns() {
  const counts = createStore({ online: 0, signedIn: 0 });
  const count = (what: 'online' | 'signedIn') => patchStore(counts, { [what]: counts.get()[what] + 1 });
  subscribeDeviceOffline((offline) => !offline && count('online'));
  memberArrived.listen(() => count('signedIn'));
  return counts;
}
