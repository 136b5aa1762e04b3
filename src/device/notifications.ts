import * as Notifications from 'expo-notifications';

type Permission = { status: string; canAskAgain?: boolean };
type Subscription = { remove(): void };

/** A tap on a notification. */
export type NotificationResponse = {
  notification: { request: { identifier: string; content: { data?: Record<string, unknown> | null } } };
};

export const IMPORTANCE_HIGH = 6;

/** What the app asks of the phone's notifications. */
export type PlatformNotifications = {
  setNotificationHandler(handler: {
    handleNotification(): Promise<{
      shouldShowBanner: boolean;
      shouldShowList: boolean;
      shouldPlaySound: boolean;
      shouldSetBadge: boolean;
    }>;
  }): void;
  getPermissionsAsync(): Promise<Permission>;
  requestPermissionsAsync(): Promise<Permission>;
  getDevicePushTokenAsync(): Promise<{ data: unknown }>;
  setNotificationChannelAsync(id: string, channel: { name: string; importance: number }): Promise<unknown>;
  addPushTokenListener(listener: (event: { data: unknown }) => void): Subscription;
  addNotificationResponseReceivedListener?(listener: (response: NotificationResponse) => void): Subscription;
  getLastNotificationResponse?(): NotificationResponse | null;
  clearLastNotificationResponse?(): void;
};

export const platformNotifications: PlatformNotifications = Notifications;
