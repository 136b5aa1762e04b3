import { subscribeDeviceOffline } from '../api/deviceOffline';
import { createStore, patchStore } from '../state/store';
import { memberArrived } from './holder';

/** How often the phone came back online, and somebody signed in: what errors said of the lack of it is over then. */
export const returns = createStore({ online: 0, signedIn: 0 });

subscribeDeviceOffline((offline) => {
  if (!offline) patchStore(returns, { online: returns.get().online + 1 });
});
memberArrived.listen(() => patchStore(returns, { signedIn: returns.get().signedIn + 1 }));
