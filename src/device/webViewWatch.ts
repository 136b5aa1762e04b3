import { requireOptionalNativeModule } from 'expo';

/** Watches the process that draws ads: when it dies, loaded ads die with it, and open ones stay blank. */
type WebViewWatch = {
  /** True once the watch is in place. */
  arm(): Promise<unknown>;
  disarm(): Promise<unknown>;
  /** Whether the process has gone since the last call. */
  takeRendererGone(): unknown;
  /** A full-screen ad is about to show. True when it could be ended from here. */
  markAdShowing?(): Promise<unknown>;
  clearAdShowing?(): void;
  /** Ends the blank ad, and answers how many screens that were. */
  rescueBlankAd?(): Promise<unknown>;
};

/** Asked anew each time: a build may lack it. */
export function webViewWatch(): WebViewWatch | null {
  return requireOptionalNativeModule<WebViewWatch>('LumoraWebViewWatch');
}
