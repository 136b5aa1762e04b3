import { Platform } from 'react-native';

import { nativeCoreModule as core, type NativeEvents } from './nativeCoreModule';

export type Subscription = { remove(): void };

export type StoreUpdateInfo = {
  available: boolean;
  inProgress: boolean;
  availableVersionCode: number;
  updatePriority: number;
  clientVersionStalenessDays: number | null;
  installStatus: string;
  immediateAllowed: boolean;
  flexibleAllowed: boolean;
};

export type StoreInstallState = NativeEvents['onStoreInstallState'];

export type GoogleIdTokenResult = {
  status: 'ok' | 'cancelled' | 'unavailable' | 'failed';
  idToken?: string;
  errorClass?: string;
  errorType?: string;
};

export type MemoryReading = { lowMemory: boolean; availBytes: number; thresholdBytes: number };
export type MemoryTrim = { level: 'background' | 'complete' };

export const NO_STORE_UPDATE: Readonly<StoreUpdateInfo> = {
  available: false,
  inProgress: false,
  availableVersionCode: 0,
  updatePriority: 0,
  clientVersionStalenessDays: null,
  installStatus: 'unknown',
  immediateAllowed: false,
  flexibleAllowed: false,
};

const NO_SUBSCRIPTION: Subscription = { remove: () => {} };
/** Android 13, the first with a language for each app. */
const APP_LANGUAGE_API_LEVEL = 33;

/** For questions whose failure is an answer of its own. */
function answerOr<T>(ask: () => T, failed: T): T {
  try {
    return ask();
  } catch {
    return failed;
  }
}

async function answerLaterOr<T>(ask: () => Promise<T>, failed: T): Promise<T> {
  try {
    return await ask();
  } catch {
    return failed;
  }
}

function record(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? { ...value } : {};
}

export function isCookieJarAvailable(): boolean {
  return core !== null;
}

export function configureCookieJar(origin: string, cookieName: string, paths: readonly string[]): boolean {
  return core?.configure(origin, cookieName, [...paths]) ?? false;
}

export function readCapturedCookie(): string | null {
  return core?.readCapturedCookie() ?? null;
}

export function clearCapturedCookie(): void {
  core?.clearCapturedCookie();
}

export function isAppLanguageAvailable(): boolean {
  return (
    Platform.OS === 'android' &&
    Platform.Version >= APP_LANGUAGE_API_LEVEL &&
    Boolean(core?.readAppLanguage && core.writeAppLanguage)
  );
}

export function readAppLanguage(): string | null {
  return (isAppLanguageAvailable() && core?.readAppLanguage?.()) || null;
}

export function writeAppLanguage(tag: string | null): boolean {
  return isAppLanguageAvailable() && Boolean(core?.writeAppLanguage?.(tag));
}

export function reportScreen(route: string): void {
  core?.reportScreen?.(route);
}

export function takeRestoredScreen(): string | null {
  return core?.takeRestoredScreen?.() ?? null;
}

export function processToken(): string | null {
  return answerOr(() => core?.processToken?.() ?? null, null);
}

export function pauseHostIfActivityNotResumed(): Promise<string> {
  return answerLaterOr(async () => core?.pauseHostIfActivityNotResumed?.() ?? 'unavailable', 'failed');
}

export function isWindowFocusKeyboardAvailable(): boolean {
  return Boolean(core?.showKeyboardWhenWindowFocused);
}

export function showKeyboardWhenWindowFocused(viewTag: number): boolean {
  return Boolean(core?.showKeyboardWhenWindowFocused?.(viewTag));
}

export function copySensitiveText(text: string): boolean {
  return Boolean(core?.copySensitiveText?.(text));
}

/** Null when the phone can't tell. */
export function isPackageInstalled(packageName: string): boolean | null {
  return answerOr(
    () => (core?.isPackageInstalled ? Boolean(core.isPackageInstalled(packageName)) : null),
    null,
  );
}

export function checkStoreUpdate(): Promise<StoreUpdateInfo> {
  return answerLaterOr(async () => {
    const answer = record(await core?.checkStoreUpdate?.());
    return {
      ...NO_STORE_UPDATE,
      ...answer,
      clientVersionStalenessDays:
        typeof answer.clientVersionStalenessDays === 'number' ? answer.clientVersionStalenessDays : null,
    };
  }, NO_STORE_UPDATE);
}

export function startStoreUpdate(flow: 'immediate' | 'flexible'): Promise<string> {
  return answerLaterOr(
    async () => (core?.checkStoreUpdate && core.startStoreUpdate?.(flow)) ?? 'unavailable',
    'failed',
  );
}

export function completeStoreUpdate(): Promise<boolean> {
  return answerLaterOr(
    async () => Boolean(core?.checkStoreUpdate && (await core.completeStoreUpdate?.())),
    false,
  );
}

export function addStoreInstallStateListener(listener: (state: StoreInstallState) => void): Subscription {
  return (core?.checkStoreUpdate && core.addListener?.('onStoreInstallState', listener)) ?? NO_SUBSCRIPTION;
}

export function requestInAppReview(): Promise<'completed' | 'unavailable'> {
  return answerLaterOr(
    async () => ((await core?.requestInAppReview?.()) === 'completed' ? 'completed' : 'unavailable'),
    'unavailable',
  );
}

export function displayName(code: string, kind: 'language' | 'region', locale: string): string | null {
  const name = answerOr(() => core?.displayName?.(code, kind, locale), null);
  return typeof name === 'string' && name !== '' ? name : null;
}

/** The SIM's country as two capital letters. */
export function simCountry(): string | null {
  const country = answerOr(() => core?.simCountry?.(), null);
  return typeof country === 'string' && /^[A-Z]{2}$/.test(country) ? country : null;
}

export function isFirebaseTestLab(): boolean {
  return answerOr(() => core?.isFirebaseTestLab?.() === true, false);
}

export function isGoogleIdTokenAvailable(): boolean {
  return Boolean(core?.googleIdToken);
}

export function googleIdToken(clientId: string, nonce: string): Promise<GoogleIdTokenResult> {
  return answerLaterOr<GoogleIdTokenResult>(
    async () => {
      if (!core?.googleIdToken || clientId.trim() === '') return { status: 'unavailable' };
      const answer = record(await core.googleIdToken(clientId, nonce));
      const { status, idToken, errorClass, errorType } = answer;
      if (status === 'ok' && typeof idToken === 'string' && idToken !== '')
        return { ...answer, status, idToken };
      return {
        status: status === 'cancelled' || status === 'unavailable' ? status : 'failed',
        ...(typeof errorClass === 'string' && { errorClass }),
        ...(typeof errorType === 'string' && { errorType }),
      };
    },
    { status: 'unavailable' },
  );
}

export function memoryState(): MemoryReading | null {
  const { lowMemory, availBytes, thresholdBytes } = record(answerOr(() => core?.memoryState?.(), null));
  return typeof lowMemory === 'boolean' && isFiniteNumber(availBytes) && isFiniteNumber(thresholdBytes)
    ? { lowMemory, availBytes, thresholdBytes }
    : null;
}

function isFiniteNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

export function addMemoryTrimListener(listener: (trim: MemoryTrim) => void): Subscription {
  const hear = ({ level }: NativeEvents['onMemoryTrim']) => {
    if (level === 'background' || level === 'complete') listener({ level });
  };
  return (core?.memoryState && core.addListener?.('onMemoryTrim', hear)) ?? NO_SUBSCRIPTION;
}
