import { createEvent } from '../state/event';

let offline = false;
const changed = createEvent<[offline: boolean]>();

/** Whether the device has no network connection, as the network information last said. */
export function isDeviceOffline(): boolean {
  return offline;
}

export function setDeviceOffline(next: boolean): void {
  if (next === offline) return;
  offline = next;
  changed.tell(next);
}

export const subscribeDeviceOffline = changed.listen;
