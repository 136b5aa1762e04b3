import type { NotificationResponse, PlatformNotifications } from './notifications';
import { showPhoneBanner } from './phone/banner';
import { showPhoneDialog } from './phone/dialog';
import { phone, type PhoneState } from './phone/phone';
import { randomId } from './randomId';

export type { NotificationResponse, PlatformNotifications } from './notifications';

export const IMPORTANCE_HIGH = 6;

/** A phone asks twice; who refuses both times is never asked again. */
const PERMISSIONS: Record<PhoneState['pushPermission'], { status: string; canAskAgain: boolean }> = {
  notAsked: { status: 'undetermined', canAskAgain: true },
  allowed: { status: 'granted', canAskAgain: true },
  refused: { status: 'denied', canAskAgain: true },
  refusedForGood: { status: 'denied', canAskAgain: false },
};

const TOKEN_FAILURES: Partial<Record<PhoneState['pushToken'], string>> = {
  noBuildKey: 'Default FirebaseApp is not initialized in this process',
  noPlayServices: 'java.io.IOException: MISSING_INSTANCEID_SERVICE',
  failing: 'java.io.IOException: TIMEOUT',
};

const permission = () => PERMISSIONS[phone.get().pushPermission];
const taps = new Set<(response: NotificationResponse) => void>();

function ask(): Promise<void> {
  return new Promise((resolve) => {
    const answer = (pushPermission: PhoneState['pushPermission']) => () => {
      phone.set({ pushPermission });
      resolve();
    };
    const refusal = phone.get().pushPermission === 'refused' ? 'refusedForGood' : 'refused';
    showPhoneDialog({
      testId: 'phone-permission',
      title: 'Allow Lumora to send you notifications?',
      buttons: [
        { label: 'Don’t allow', testId: 'phone-permission-refuse', onPress: answer(refusal) },
        { label: 'Allow', testId: 'phone-permission-allow', onPress: answer('allowed') },
      ],
    });
  });
}

phone.on('push', (message) => {
  if (permission().status !== 'granted') return;
  showPhoneBanner(message, () => {
    const tap = { id: randomId(), data: message.data };
    phone.set({ lastTap: tap });
    for (const listener of [...taps]) listener(responseOf(tap));
  });
});

function responseOf({ id, data }: NonNullable<PhoneState['lastTap']>): NotificationResponse {
  return { notification: { request: { identifier: id, content: { data } } } };
}

/** The simulated phone's notifications. */
export const platformNotifications: PlatformNotifications = {
  setNotificationHandler() {},
  getPermissionsAsync: async () => permission(),
  async requestPermissionsAsync() {
    const { status, canAskAgain } = permission();
    if (status !== 'granted' && canAskAgain) await ask();
    return permission();
  },
  async getDevicePushTokenAsync() {
    const { pushToken, pushTokenNumber } = phone.get();
    const failure = TOKEN_FAILURES[pushToken];
    if (failure) throw new Error(failure);
    return { data: `phone-token-${pushTokenNumber}` };
  },
  setNotificationChannelAsync: async () => null,
  addPushTokenListener(listener) {
    const stop = phone.on('newPushToken', () =>
      listener({ data: `phone-token-${phone.get().pushTokenNumber}` }),
    );
    return { remove: stop };
  },
  addNotificationResponseReceivedListener(listener) {
    taps.add(listener);
    return { remove: () => void taps.delete(listener) };
  },
  getLastNotificationResponse() {
    const { lastTap } = phone.get();
    return lastTap && responseOf(lastTap);
  },
  clearLastNotificationResponse: () => phone.set({ lastTap: null }),
};
