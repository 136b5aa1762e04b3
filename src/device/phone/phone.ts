import type { AdSupply } from '../adSupply';
import { openBrowserStorage } from '../browserStorage';
import type { NativeEvents } from '../nativeCoreModule';

/** An app that a phone would have started, with what it was given. */
export type StartedApp = {
  packageName?: string;
  className?: string;
  link: string;
  extras: Readonly<Record<string, unknown>>;
};

export type StoreUpdate = { versionCode: number; priority: number; stalenessDays: number | null };

/** Where the law asks for consent to ads, a person is asked once. */
export type AdConsentAnswer = 'notNeeded' | 'notAsked' | 'given' | 'refused';

/** A refusal can be asked about once more, until it is for good. */
export type PushPermissionAnswer = 'notAsked' | 'allowed' | 'refused' | 'refusedForGood';

export type PhoneState = {
  /** Android package names; see apps.ts for those worth offering. */
  installedApps: readonly string[];
  hasStore: boolean;
  /** The update that the store offers for this app. */
  storeUpdate: StoreUpdate | null;
  offline: boolean;
  /** Two capital letters; null without a SIM card. */
  simCountry: string | null;
  lowMemory: boolean;
  reducedMotion: boolean;
  /** How much larger than usual the person wants texts; the app takes it at its next start. */
  textScale: number;
  screenReader: boolean;
  /** The app chooses its network when it starts, so a change from or to `none` counts from the next start. */
  adSupply: AdSupply;
  adConsent: AdConsentAnswer;
  pushPermission: PushPermissionAnswer;
  /** What the push service says when the app asks for its token. */
  pushToken: 'given' | 'noBuildKey' | 'noPlayServices' | 'failing';
  /** Each renewed token is another one. */
  pushTokenNumber: number;
  /** The notification that last brought the app forward, or started it. */
  lastTap: { id: string; data: Readonly<Record<string, string>> } | null;
  /** In front of this app until the person comes back. */
  startedApp: StartedApp | null;
};

export type PushMessage = { title: string; body: string; data: Readonly<Record<string, string>> };

/** What happens to a phone at a moment, with what it brings. */
export type PhoneMoments = NativeEvents & {
  back: undefined;
  link: string;
  push: PushMessage;
  newPushToken: undefined;
  /** The system ends the process in the background; the person then opens the app again. */
  processEnd: undefined;
};

const STORE_PACKAGE = 'com.android.vending';

const FRESH_PHONE: PhoneState = {
  installedApps: ['com.dv.adm'],
  hasStore: true,
  storeUpdate: null,
  offline: false,
  simCountry: 'GB',
  lowMemory: false,
  reducedMotion: false,
  textScale: 1,
  screenReader: false,
  adSupply: 'none',
  adConsent: 'notNeeded',
  pushPermission: 'notAsked',
  pushToken: 'given',
  pushTokenNumber: 1,
  lastTap: null,
  startedApp: null,
};

function createPhone() {
  // A tab is one phone: what was set outlives a reload of the app, and a new tab starts fresh.
  const storage = openBrowserStorage('phone', sessionStorage);
  const events = new EventTarget();
  let state: PhoneState = { ...FRESH_PHONE, ...JSON.parse(storage.get('state') ?? '{}'), startedApp: null };

  return {
    get: () => state,
    set(change: Partial<PhoneState>) {
      state = { ...state, ...change };
      storage.set('state', JSON.stringify(state));
      events.dispatchEvent(new Event('state'));
    },
    subscribe(listener: () => void) {
      events.addEventListener('state', listener);
      return () => events.removeEventListener('state', listener);
    },
    /** Plays a moment: `phone.signal('link', '/en/explore')`. */
    signal<M extends keyof PhoneMoments>(
      moment: M,
      ...[detail]: PhoneMoments[M] extends undefined ? [] : [detail: PhoneMoments[M]]
    ) {
      events.dispatchEvent(new CustomEvent(`moment.${moment}`, { detail }));
    },
    on<M extends keyof PhoneMoments>(moment: M, listener: (detail: PhoneMoments[M]) => void) {
      const heard = (event: Event) => event instanceof CustomEvent && listener(event.detail);
      events.addEventListener(`moment.${moment}`, heard);
      return () => events.removeEventListener(`moment.${moment}`, heard);
    },
  };
}

/** The simulated phone that the browser run lives on. Journeys reach it as `window.phone`. */
export const phone = createPhone();

declare global {
  interface Window {
    phone: typeof phone;
  }
}

window.phone = phone;
// Before the app hears of it, and also where it doesn't listen.
phone.on('newPushToken', () => phone.set({ pushTokenNumber: phone.get().pushTokenNumber + 1 }));

export function isOnPhone(packageName: string): boolean {
  const { hasStore, installedApps } = phone.get();
  return packageName === STORE_PACKAGE ? hasStore : installedApps.includes(packageName);
}
