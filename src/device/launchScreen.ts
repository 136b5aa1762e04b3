import { requireOptionalNativeModule } from 'expo';

/** Covers the window from the moment the process starts. It answers `attach` alone; everything else is only told. */
export type LaunchScreen = {
  /** Milliseconds since the launch. */
  attach(): unknown;
  hide(): void;
  setLabels(
    pleaseWait: string,
    almostReady: string,
    newVersion: string,
    version: string,
    failedTitle: string,
    restart: string,
  ): void;
  /** An advertisement is about to cover the launch screen. */
  adPending(): void;
  consentOpen(open: boolean): void;
  adLoading?(loading: boolean): void;
};

export const launchScreen = requireOptionalNativeModule<LaunchScreen>('LumoraLaunchScreen');
