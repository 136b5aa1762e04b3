import { requireOptionalNativeModule } from 'expo';

export type NativeEvents = {
  onStoreInstallState: {
    installStatus: string;
    bytesDownloaded: number;
    totalBytesToDownload: number;
    installErrorCode: number;
  };
  onMemoryTrim: { level: string };
};

/** What the phone's native half can do. A build may lack it, or any of its optional calls; answers are unchecked. */
export type NativeCoreModule = {
  configure(origin: string, cookieName: string, paths: string[]): boolean;
  readCapturedCookie(): string | null;
  clearCapturedCookie(): void;
  readAppLanguage?(): string | null;
  writeAppLanguage?(tag: string | null): unknown;
  reportScreen?(route: string): void;
  takeRestoredScreen?(): string | null;
  processToken?(): string | null;
  pauseHostIfActivityNotResumed?(): Promise<string>;
  showKeyboardWhenWindowFocused?(viewTag: number): unknown;
  copySensitiveText?(text: string): unknown;
  isPackageInstalled?(packageName: string): unknown;
  checkStoreUpdate?(): Promise<unknown>;
  startStoreUpdate?(flow: 'immediate' | 'flexible'): Promise<string>;
  completeStoreUpdate?(): Promise<unknown>;
  requestInAppReview?(): Promise<unknown>;
  displayName?(code: string, kind: 'language' | 'region', locale: string): unknown;
  simCountry?(): unknown;
  isFirebaseTestLab?(): unknown;
  googleIdToken?(clientId: string, nonce: string): Promise<unknown>;
  memoryState?(): unknown;
  addListener?<E extends keyof NativeEvents>(
    event: E,
    listener: (payload: NativeEvents[E]) => void,
  ): { remove(): void };
};

export const nativeCoreModule = requireOptionalNativeModule<NativeCoreModule>('TavorinNativeCore');
