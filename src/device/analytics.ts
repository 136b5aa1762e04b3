import { requireOptionalNativeModule } from 'expo';

type AnalyticsModule = {
  applyConsent?(
    analyticsStorage: boolean,
    adStorage: boolean,
    adUserData: boolean,
    adPersonalization: boolean,
  ): void;
  logEvent?(name: string, params: Readonly<Record<string, string | number>>): void;
};

/** The app's analytics, in builds that have them. */
export function analyticsModule(): AnalyticsModule | null {
  return requireOptionalNativeModule<AnalyticsModule>('LumoraAnalytics');
}
