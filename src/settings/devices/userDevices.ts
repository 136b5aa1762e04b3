import { apiDelete, apiGet, type ApiRequestOptions } from '../../core/api/apiClient';
import { fields, flag, listOf, oneOf, text } from '../../core/narrow';
import { needed } from '../../core/needed';

/** A device that the backend links to the member's account. Times are ISO texts. */
export type UserDevice = {
  id: string;
  label: string | null;
  kind: string;
  lastSeenAt: string | null;
  createdAt: string | null;
  revokedAt: string | null;
  pushTokenId: string | null;
  /** Undefined where the backend doesn't say. */
  pushExpired: boolean | undefined;
};

export type UserDeviceRevokeResult = {
  /** It gets no notifications any more. */
  pushRevoked: boolean;
  /** Nothing is watched on it any more. */
  playbackRevoked: boolean;
};

export const USER_DEVICES_PATH = '/user/devices';
export const NOTIFICATION_DEVICES_PATH = '/notifications/devices';
export const LIBRARY_DEVICES_PATH = '/library/devices';
/** The list holds every kind of device. */
export const USER_DEVICES_IS_STREAMING_ONLY = false;
export const USER_DEVICE_KINDS = ['push', 'playback', 'linked'] as const;

export function userDeviceRevokePath(id: string): string {
  return `${USER_DEVICES_PATH}/${encodeURIComponent(id)}`;
}

export async function fetchUserDevices(options?: ApiRequestOptions): Promise<{ data: UserDevice[] }> {
  const answer = fields(await apiGet(USER_DEVICES_PATH, { ...options, expectBody: true }));
  return { data: needed(listOf(userDevice)(answer?.data)) };
}

export async function revokeUserDevice(
  id: string,
  options?: ApiRequestOptions,
): Promise<UserDeviceRevokeResult> {
  const answer = fields(await apiDelete(userDeviceRevokePath(id), { ...options, expectBody: true }));
  return {
    pushRevoked: flag(answer?.pushRevoked) ?? false,
    playbackRevoked: flag(answer?.playbackRevoked) ?? false,
  };
}

export function isKnownDeviceKind(kind: string): boolean {
  return oneOf<string>(USER_DEVICE_KINDS, kind) !== undefined;
}

export function isRevoked({ pushRevoked, playbackRevoked }: UserDeviceRevokeResult): boolean {
  return pushRevoked || playbackRevoked;
}

export function isAlreadyRevoked({ revokedAt }: Pick<UserDevice, 'revokedAt'>): boolean {
  return revokedAt !== null;
}

export function isPushExpired({ pushExpired }: Pick<UserDevice, 'pushExpired'>): boolean {
  return pushExpired === true;
}

export function canReceivePush(
  device: Pick<UserDevice, 'pushTokenId' | 'pushExpired' | 'revokedAt'>,
): boolean {
  return device.pushTokenId !== null && device.pushExpired === false && !isAlreadyRevoked(device);
}

function userDevice(value: unknown): UserDevice | undefined {
  const entry = fields(value);
  const id = text(entry?.id);
  if (!entry || !id) return undefined;
  return {
    id,
    label: text(entry.label) ?? null,
    kind: text(entry.kind) ?? '',
    lastSeenAt: text(entry.lastSeenAt) ?? null,
    createdAt: text(entry.createdAt) ?? null,
    revokedAt: text(entry.revokedAt) ?? null,
    pushTokenId: text(entry.pushTokenId) ?? null,
    pushExpired: flag(entry.pushExpired),
  };
}
