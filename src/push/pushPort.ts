/*
 * Wraps the platform's notification module in a small port, so that the registration code deals
 * with plain words, tokens and taps instead of the module's objects. Creating the port also
 * installs the handler for messages that arrive while the app is open. Each listener function
 * returns another that ends the subscription. The functions for taps join the port only if the
 * module offers all three.
 */
import { logger } from '../core/logger';
import { fields, text } from '../core/narrow';
import {
  IMPORTANCE_HIGH,
  type NotificationResponse,
  type PlatformNotifications,
} from '../device/notifications';

export type PushPermission = 'granted' | 'denied' | 'undetermined';

export type NotificationTap = { id: string; data: Record<string, unknown> | null };

type NotificationTaps = {
  onNotificationTap(listener: (tap: NotificationTap) => void): () => void;
  /** The tap that opened the app or last brought it forward. */
  lastNotificationTap(): NotificationTap | null;
  clearNotificationTap(): void;
};

/** The phone's side of push messages. The functions for taps are there together or not at all. */
export type PushPort = {
  platform: string;
  deviceName: string | null;
  getPermission(): Promise<PushPermission>;
  requestPermission(): Promise<PushPermission>;
  getToken(): Promise<string>;
  ensureChannel(name: string): Promise<void>;
  onTokenChange(listener: (token: string) => void): () => void;
} & Partial<NotificationTaps>;

export const PUSH_CHANNEL_ID = 'default';

/** While the app is open, a message is seen but not heard. */
const QUIET_BANNER = {
  shouldShowBanner: true,
  shouldShowList: true,
  shouldPlaySound: false,
  shouldSetBadge: false,
};

export function createFcmPushPort(
  notifications: PlatformNotifications,
  { deviceName }: { deviceName?: string | null },
): PushPort {
  notifications.setNotificationHandler({ handleNotification: async () => QUIET_BANNER });
  return {
    platform: 'android',
    deviceName: deviceName ?? null,
    getPermission: async () => permissionOf(await notifications.getPermissionsAsync()),
    requestPermission: async () => permissionOf(await notifications.requestPermissionsAsync()),
    async getToken() {
      // A missing or non-text token ends in the error below. Its wording matches neither pattern
      // in the registration code, so `enablePush` treats it as a failure that may pass.
      const token = text((await notifications.getDevicePushTokenAsync())?.data);
      if (!token) throw new Error('the device returned no FCM token');
      return token;
    },
    async ensureChannel(name) {
      // A failure is logged and goes no further, so callers may leave the promise unawaited.
      try {
        await notifications.setNotificationChannelAsync(PUSH_CHANNEL_ID, {
          name,
          importance: IMPORTANCE_HIGH,
        });
      } catch (error) {
        logger.warn('Push', 'notification channel not created', error);
      }
    },
    onTokenChange(listener) {
      const subscription = notifications.addPushTokenListener(({ data }) => {
        const token = text(data);
        // Events without a usable token are dropped, so the listener gets a non-empty string.
        if (token) listener(token);
      });
      return () => subscription.remove();
    },
    ...tapsOf(notifications),
  };
}

function permissionOf({ status, canAskAgain }: { status: string; canAskAgain?: boolean }): PushPermission {
  if (status === 'granted') return 'granted';
  // What may be asked once more isn't decided yet.
  return status === 'denied' && canAskAgain === false ? 'denied' : 'undetermined';
}

function tapsOf(notifications: PlatformNotifications): NotificationTaps | null {
  const {
    addNotificationResponseReceivedListener: listen,
    getLastNotificationResponse: last,
    clearLastNotificationResponse: clear,
  } = notifications;
  // Spreading null into the port adds no keys, which keeps the three functions together or absent.
  // Past this check the three constants are known to be functions, also inside the closures below.
  if (!listen || !last || !clear) return null;
  return {
    onNotificationTap(listener) {
      const subscription = listen((response) => listener(tapOf(response)));
      return () => subscription.remove();
    },
    lastNotificationTap() {
      const response = last();
      return response && tapOf(response);
    },
    clearNotificationTap: () => clear(),
  };
}

function tapOf({ notification: { request } }: NotificationResponse): NotificationTap {
  // Data from which `fields` gets nothing becomes null, so a listener must be ready for a tap that
  // has only an id.
  return { id: request.identifier, data: fields(request.content.data) ?? null };
}
