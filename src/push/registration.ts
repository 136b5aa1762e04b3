/*
 * Registers this phone with the backend for push messages, stores the device id that comes back
 * and removes the registration again. One closure holds the shared state: the port, the epoch, the
 * requests and the numbers that put answers in order. Turning push on, syncing a session and
 * following a renewed token all lead through `registerToken` to `storeRegistration`. A port must
 * be set before anything can be registered. At sign-out, `unregisterPushBeforeSignOut` has to run
 * before the session reset, which clears the stored id.
 */
import { apiDelete, apiPost, type ApiRequestOptions } from '../core/api/apiClient';
import { holdOtaReload } from '../core/app/reloadGuard';
import { ApiError, NetworkError } from '../core/errors';
import { logger } from '../core/logger';
import { fields, text } from '../core/narrow';
import { registerOnSessionReset } from '../core/session/sessionReset';
import { onAppActive } from '../device/appState';
import { asyncStore } from '../device/asyncStore';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { NOTIFICATIONS_DEVICES_PATH, notificationDeviceDeletePath } from './notificationPaths';
import type { PushPort } from './pushPort';

/**
 * `promptRefused` marks an `off` that comes from the prompt just shown, as opposed to push that
 * simply isn't turned on.
 */
export type PushState =
  | { kind: 'unavailable' }
  | { kind: 'denied' }
  | { kind: 'off'; promptRefused?: true }
  | { kind: 'on'; deviceId: string };

/**
 * Holds the id that the backend gave the registration, not the push token.
 */
export const PUSH_DEVICE_ID_KEY = 'tavorin.push.deviceId';
const OPTED_OUT_KEY = 'tavorin.push.optedOut';

/** The member's choice for this phone: it outlives their session, so that the next sign-in registers again. */
export function pushEnabledKey(userId: string): string {
  return `tavorin.push.enabledFor.${userId}`;
}

const LOG = 'Push';
const RESYNC_INTERVAL_MS = 60_000;
const DEVICE_LIMIT_CODE = 'DEVICE_LIMIT_EXCEEDED';
/**
 * Two patterns, because a fault of the build is logged as an error at first, while a phone without
 * the service gets just a warning.
 */
const BUILD_LACKS_TOKENS = /FirebaseApp|google-services/i;
const PHONE_LACKS_TOKENS = /MISSING_INSTANCEID_SERVICE|Google Play services|GooglePlayServices/i;

/** Numbered in the order in which they were asked for: a late answer never replaces a newer one. */
type Registration = { id: string; number: number };
type Request = {
  token: string;
  epoch: number;
  /**
   * The bare result of the request. Sign-out needs it because `kept` gives null once the epoch has
   * moved on, although the backend did create a device.
   */
  answer: Promise<Registration>;
  kept: Promise<Registration | null>;
};

/**
 * Keeps this phone registered for a member's messages exactly while the member wants them here, the phone allows them
 * and the push service has a token. Whatever began before a sign-out or a session's end stays without effect: each
 * step compares the epoch that it began in.
 */
function createPushRegistration() {
  let port: PushPort | null = null;
  // Goes up when a session ends. Work notes the epoch before its first await and compares it after
  // later ones.
  let epoch = 0;
  let inFlight: Request | null = null;
  // Finished requests stay in the list too, so that sign-out can delete whatever they created.
  let requests: Request[] = [];
  let lastToken: string | null = null;
  let needsResync = false;
  // This counter and the two marks below are not reset with the session. Numbers therefore keep
  // rising, and a new request is never mistaken for an old one.
  let requestCount = 0;
  let newestAccepted = 0;
  let newestStored = 0;
  // The tail of the queue of writes to the store.
  let storing: Promise<unknown> = Promise.resolve();
  let buildFaultReported = false;

  // The epoch stays as it is, so changing the port doesn't end work already begun.
  function setPushPort(next: PushPort | null): void {
    port = next;
    forgetRequests();
    buildFaultReported = false;
  }

  function forgetRequests(): void {
    inFlight = null;
    requests = [];
    lastToken = null;
    needsResync = false;
  }

  function forgetSession(): void {
    epoch += 1;
    forgetRequests();
  }

  function androidPort(): PushPort | null {
    // Only an Android port can register. The device name and the taps are read from whatever port
    // is set.
    return port?.platform === 'android' ? port : null;
  }

  function readPushDeviceName(): string | null {
    return port?.deviceName ?? null;
  }

  function readNotificationTaps(): Required<
    Pick<PushPort, 'onNotificationTap' | 'lastNotificationTap' | 'clearNotificationTap'>
  > | null {
    const { onNotificationTap, lastNotificationTap, clearNotificationTap } = port ?? {};
    if (!onNotificationTap || !lastNotificationTap || !clearNotificationTap) return null;
    return { onNotificationTap, lastNotificationTap, clearNotificationTap };
  }

  async function readPushState(): Promise<PushState> {
    const phone = androidPort();
    if (!phone) return { kind: 'unavailable' };
    const permission = await phone.getPermission();
    if (permission === 'denied') return { kind: 'denied' };
    const deviceId = await storedDeviceId('stored registration unreadable');
    // An id without permission reads as `off`, and so does permission without an id.
    return deviceId && permission === 'granted' ? { kind: 'on', deviceId } : { kind: 'off' };
  }

  async function enablePush(
    userId: string | null | undefined,
    options: ApiRequestOptions = {},
  ): Promise<PushState> {
    const phone = androidPort();
    if (!phone) return { kind: 'unavailable' };
    // Noted before the prompt, so that a sign-out while the question is open counts as well.
    const began = epoch;

    const permission = await askedPermission(phone);
    if (permission === 'denied') return { kind: 'denied' };
    if (permission !== 'granted') return { kind: 'off', promptRefused: true };

    let token: string;
    try {
      token = await phone.getToken();
    } catch (error) {
      // A failure that may pass is thrown, so the caller can offer another try; a lasting one
      // becomes a state.
      if (!isDefinitiveTokenFailure(error)) throw new NetworkError('push token not fetched; try again');
      reportMissingTokens(error);
      return { kind: 'unavailable' };
    }

    const registration = await registerToken(phone, token, began, options);
    // The session may have ended while the request was under way. Going on would record the choice
    // to have push after the member has left.
    if (began !== epoch) return { kind: 'off' };
    try {
      // The id comes first: if it can't be stored, the member's choice isn't stored either. The
      // phone is registered all the same, so the answer below is still `on`.
      if (registration) await storeRegistration(registration, began);
      if (userId) await asyncStore.setItem(pushEnabledKey(userId), '1');
    } catch (error) {
      logger.warn(LOG, 'registration id not persisted', error);
    }
    // Without a registration of its own, this call may have lost to a newer one, whose id is then
    // looked up in the store.
    const deviceId = registration?.id ?? (await storedDeviceId('stored registration unreadable'));
    return deviceId ? { kind: 'on', deviceId } : { kind: 'off' };
  }

  function reportMissingTokens(error: unknown): void {
    if (!BUILD_LACKS_TOKENS.test(failureText(error))) {
      logger.warn(LOG, 'this device cannot mint a push token (no Google Play services)', error);
      return;
    }
    const message = 'this build cannot mint a push token';
    // Reported as an error once, then as a warning until another port is set.
    if (buildFaultReported) logger.warn(LOG, message, error);
    else logger.error(LOG, message, error, { userImpact: 'risk' });
    buildFaultReported = true;
  }

  /** Null when the registration isn't the one to keep: the session ended, or a newer one was answered first. */
  async function registerToken(
    phone: PushPort,
    token: string,
    began: number,
    options: ApiRequestOptions,
  ): Promise<Registration | null> {
    if (began !== epoch) return null;
    // A second call for the same token in the same epoch shares the first one's result, so two
    // presses don't create two devices.
    if (inFlight?.token === token && inFlight.epoch === began) return inFlight.kept;

    // Counted before any await, so the numbers follow the order of the requests and not of the
    // answers.
    requestCount += 1;
    const answer = postRegistration(phone, token, requestCount, options);
    const kept = answer.then((registration) => {
      if (began !== epoch) return null;
      // If request 2 is answered before request 1, the mark stands at 2. The answer to 1 then
      // fails 1 < 2, its device is deleted and its caller gets null.
      if (registration.number < newestAccepted) {
        void deleteRegistration(registration.id, 'superseded registration', options);
        return null;
      }
      newestAccepted = registration.number;
      lastToken = token;
      return registration;
    });
    const request: Request = { token, epoch: began, answer, kept };
    inFlight = request;
    // Listed before the first await, so a sign-out at any later moment finds the request.
    requests.push(request);
    try {
      return await kept;
    } finally {
      // A newer request may have taken the place meanwhile, and it must stay there.
      if (inFlight === request) inFlight = null;
    }
  }

  /** One after another, in the order of the calls: what is stored last must be the newest. */
  function storeRegistration({ id, number }: Registration, began: number): Promise<void> {
    const step = storing.then(async () => {
      // Checked after the wait in the queue and again after the read, because the session may end
      // during either. Without it an id could be written back after the reset had cleared it.
      if (began !== epoch) return;
      if (number < newestStored) return void deleteRegistration(id, 'superseded registration');
      const before = await asyncStore.getItem(PUSH_DEVICE_ID_KEY);
      if (began !== epoch) return;
      await asyncStore.setItem(PUSH_DEVICE_ID_KEY, id);
      // Raised after the write has succeeded, so a failed write doesn't make a later one look
      // outdated.
      newestStored = number;
      // With equal ids there is nothing to replace, and deleting would remove the registration
      // just stored.
      if (before && before !== id) void deleteRegistration(before, 'replaced registration');
    });
    // The queue swallows the failure so that the next write still runs, while `step` passes it on
    // to this caller.
    storing = step.catch(() => undefined);
    return step;
  }

  async function registerForMember(
    phone: PushPort,
    userId: string,
    token: string,
    began: number,
    options: ApiRequestOptions,
  ): Promise<void> {
    const registration = await registerToken(phone, token, began, { ...options, suppressUnauthorized: true });
    if (!registration) return;
    // Read after the request because `disablePush` doesn't raise the epoch: a member who turned
    // push off meanwhile would otherwise keep a device.
    if (await asyncStore.getItem(pushEnabledKey(userId))) await storeRegistration(registration, began);
    else void deleteRegistration(registration.id, 'registration made while push was turned off', options);
  }

  /** Registers this phone again for a member who wants its messages. */
  async function syncPushRegistration(userId: string, options: ApiRequestOptions = {}): Promise<void> {
    const phone = androidPort();
    if (!phone) return;
    const began = epoch;
    try {
      if (!(await asyncStore.getItem(pushEnabledKey(userId)))) return;
      if ((await phone.getPermission()) !== 'granted') return;
      await registerForMember(phone, userId, await phone.getToken(), began, options);
      // Work from an earlier session must neither clear nor set the flag of the present one.
      if (began === epoch) needsResync = false;
    } catch (error) {
      if (began === epoch) needsResync = true;
      reportBackgroundFailure('registration not re-synced for this session', error);
    }
  }

  /** Follows the token as the push service renews it, and makes up for what failed when the person comes back. */
  function watchPushTokenRotation(userId: string, options: ApiRequestOptions = {}): () => void {
    const phone = androidPort();
    if (!phone) return () => {};
    const began = epoch;
    // Null lets the first retry run at once.
    let lastResync: number | null = null;

    // Drops tokens that are already registered or on their way, and whatever arrives after the
    // session has ended.
    const isNew = (token: string) => began === epoch && token !== lastToken && token !== inFlight?.token;
    const takeUp = async (token: string) => {
      try {
        if (!(await asyncStore.getItem(pushEnabledKey(userId)))) return;
        // Asked again after the two awaits, since `enablePush` may have taken the same token in
        // the meantime.
        if ((await phone.getPermission()) !== 'granted' || !isNew(token)) return;
        await registerForMember(phone, userId, token, began, options);
        if (began === epoch) needsResync = false;
      } catch (error) {
        if (began === epoch) needsResync = true;
        reportBackgroundFailure('rotated token not registered', error);
      }
    };

    const stopToken = phone.onTokenChange((token) => {
      if (isNew(token)) void takeUp(token);
    });
    const stopForeground = onAppActive(() => {
      if (!needsResync || began !== epoch) return;
      const sinceLast = lastResync === null ? Infinity : Date.now() - lastResync;
      // After 30 seconds the retry is held back, after 60 it runs. A negative span means that the
      // clock was set back; it runs then too, so that retries aren't blocked until the clock
      // catches up.
      if (sinceLast >= 0 && sinceLast < RESYNC_INTERVAL_MS) return;
      // Set before the attempt, so that failed ones are spaced out as well.
      lastResync = Date.now();
      void syncPushRegistration(userId, options);
    });
    // Ends the listeners only. A registration already under way runs on until the epoch changes.
    return () => {
      stopToken();
      stopForeground();
    };
  }

  /** The channel's name in the system's settings, in the app's language. */
  function syncPushChannel(locale: LocaleCode): void {
    void androidPort()?.ensureChannel(t(locale, 'notification.push.channelName'));
  }

  /** While the session still works: whoever signs out gets no more messages here. */
  async function unregisterPushBeforeSignOut(options: ApiRequestOptions = {}): Promise<void> {
    // Must be taken before `forgetSession` puts an empty list in its place.
    const ending = requests;
    forgetSession();
    const stored = await storedDeviceId('stored registration unreadable at sign-out');
    // Waits for requests still under way, since their ids are known only once they are answered. A
    // failed request yields no id and is passed over.
    const answers = await Promise.allSettled(ending.map(({ answer }) => answer));
    const made = answers.flatMap((each) => (each.status === 'fulfilled' ? [each.value.id] : []));
    // The set deletes an id once even if it is both stored and answered. A failure is logged and
    // the loop goes on to the next id.
    for (const id of new Set([stored, ...made])) {
      if (!id) continue;
      try {
        await removeDevice(id, options);
      } catch (error) {
        const message = 'registration not deleted at sign-out; this device stays registered';
        logger.error(LOG, message, error, { userImpact: 'risk' });
      }
    }
  }

  return {
    forgetSession,
    setPushPort,
    readPushDeviceName,
    readNotificationTaps,
    readPushState,
    enablePush,
    syncPushRegistration,
    watchPushTokenRotation,
    syncPushChannel,
    unregisterPushBeforeSignOut,
  };
}

const thisPhone = createPushRegistration();
export const setPushPort = thisPhone.setPushPort;
export const readPushDeviceName = thisPhone.readPushDeviceName;
export const readNotificationTaps = thisPhone.readNotificationTaps;
export const readPushState = thisPhone.readPushState;
export const enablePush = thisPhone.enablePush;
export const syncPushRegistration = thisPhone.syncPushRegistration;
export const watchPushTokenRotation = thisPhone.watchPushTokenRotation;
export const syncPushChannel = thisPhone.syncPushChannel;
export const unregisterPushBeforeSignOut = thisPhone.unregisterPushBeforeSignOut;

registerOnSessionReset(() => {
  // The epoch goes up at once, while the store is cleared in the background, where a failure is
  // only logged.
  thisPhone.forgetSession();
  Promise.all([PUSH_DEVICE_ID_KEY, OPTED_OUT_KEY].map((key) => asyncStore.removeItem(key))).catch(
    (error: unknown) => logger.warn(LOG, 'stored registration not cleared on session reset', error),
  );
});

/** Null where nothing is registered, and where the store can't say. */
async function storedDeviceId(warning: string): Promise<string | null> {
  try {
    return await asyncStore.getItem(PUSH_DEVICE_ID_KEY);
  } catch (error) {
    logger.warn(LOG, warning, error);
    return null;
  }
}

async function askedPermission(phone: PushPort) {
  const permission = await phone.getPermission();
  if (permission === 'granted') return permission;
  // An update must not reload the app from under the system's question.
  const release = holdOtaReload();
  try {
    return await phone.requestPermission();
  } finally {
    // Runs even if the prompt throws; otherwise the reload would stay held.
    release();
  }
}

function failureText(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}

/** This phone or this build will never have a token. */
export function isDefinitiveTokenFailure(error: unknown): boolean {
  // `TIMEOUT` matches neither pattern and may be tried again; `MISSING_INSTANCEID_SERVICE` is
  // final.
  const reason = failureText(error);
  return BUILD_LACKS_TOKENS.test(reason) || PHONE_LACKS_TOKENS.test(reason);
}

async function postRegistration(
  phone: PushPort,
  token: string,
  number: number,
  options: ApiRequestOptions,
): Promise<Registration> {
  const { platform, deviceName } = phone;
  // A null or empty name adds no key, so the body then holds just the token and the platform.
  const body = { token, platform, ...(deviceName && { deviceName }) };
  const answer = await apiPost(NOTIFICATIONS_DEVICES_PATH, body, { ...options, expectBody: true });
  const id = text(fields(fields(answer)?.data)?.id);
  // Without an id the device could never be deleted again, so the registration counts as failed.
  if (!id) throw new Error('the registration has no id');
  return { id, number };
}

/** A device that the backend no longer knows is as good as removed. */
async function removeDevice(id: string, options: ApiRequestOptions): Promise<void> {
  try {
    await apiDelete(notificationDeviceDeletePath(id), options);
  } catch (error) {
    if (!(error instanceof ApiError && error.status === 404)) throw error;
  }
}

/**
 * Catches its own failures, which is why callers can start it with `void`.
 */
async function deleteRegistration(
  id: string,
  reason: string,
  options: ApiRequestOptions = {},
): Promise<void> {
  try {
    await removeDevice(id, { ...options, suppressUnauthorized: true });
  } catch (error) {
    logger.warn(LOG, `${reason}: not deleted`, error);
  }
}

export async function disablePush(
  deviceId: string,
  userId: string | null | undefined,
  options: ApiRequestOptions = {},
): Promise<PushState> {
  const stored = await storedDeviceId('stored registration unreadable at disable');
  // Covers both ids, as the caller's may be older than the stored one. This comes before the store
  // is cleared: if a deletion throws, the stored id and the choice remain, and the member can try
  // again.
  for (const id of new Set([deviceId, stored])) if (id) await removeDevice(id, options);
  // The devices are gone from the backend by now, so a failure here is logged and the answer is
  // still `off`.
  try {
    await asyncStore.removeItem(PUSH_DEVICE_ID_KEY);
    if (userId) await asyncStore.removeItem(pushEnabledKey(userId));
  } catch (error) {
    logger.warn(LOG, 'stored registration not cleared', error);
  }
  return { kind: 'off' };
}

function reportBackgroundFailure(message: string, error: unknown): void {
  // A 400 means that the request itself was wrong, unless the member has reached the device limit.
  // That limit, a 500 or a lost connection gets just a warning.
  const isOurFault =
    error instanceof ApiError && error.status === 400 && error.errorCode !== DEVICE_LIMIT_CODE;
  if (isOurFault) logger.error(LOG, message, error, { userImpact: 'risk' });
  else logger.warn(LOG, message, error);
}
