let offline = false;
const listeners = new Set<(offline: boolean) => void>();

/** Whether the device has no network connection, as the network information last said. */
export function isDeviceOffline(): boolean {
  return offline;
}

export function setDeviceOffline(next: boolean): void {
  if (next === offline) return;
  offline = next;
  for (const listener of [...listeners]) listener(next);
}

export function subscribeDeviceOffline(listener: (offline: boolean) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
