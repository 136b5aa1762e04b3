export type DeviceLog = {
  trace(namespace: string, message: string): void;
  warn(namespace: string, message: string, context?: unknown): void;
  error(namespace: string, message: string, context?: unknown, options?: { userImpact: 'risk' }): void;
};

/** The app's logger lives a floor above and puts itself here; until then the console hears the phone's modules. */
let log: DeviceLog = console;

export function deviceLog(): DeviceLog {
  return log;
}

export function setDeviceLog(next: DeviceLog): void {
  log = next;
}
