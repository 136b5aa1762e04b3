import * as Sentry from '@sentry/react-native';

import type { ErrorReportClient } from './errorReportClient';

export const sentryClient: ErrorReportClient = {
  start({ dsn, nativeInitialised, ignoredErrors, normalizeDepth, beforeSend, beforeBreadcrumb }) {
    Sentry.init({
      dsn,
      enabled: dsn !== '',
      environment: 'production',
      sendDefaultPii: false,
      sampleRate: 1,
      enableAutoPerformanceTracing: false,
      enableAutoSessionTracking: true,
      sessionTrackingIntervalMillis: 30_000,
      enableNative: true,
      enableNativeCrashHandling: true,
      autoInitializeNativeSdk: !nativeInitialised,
      attachViewHierarchy: true,
      normalizeDepth,
      ignoreErrors: [...ignoredErrors],
      beforeSend,
      beforeBreadcrumb,
    });
  },
  isActive: () => Sentry.getClient() !== undefined,
  addBreadcrumb: (breadcrumb) => Sentry.addBreadcrumb(breadcrumb),
  setTag: (name, value) => Sentry.setTag(name, value),
  capture({ error, tags, fingerprint, contexts }) {
    Sentry.withScope((scope) => {
      scope.setLevel('error');
      scope.setTags(tags);
      if (fingerprint) scope.setFingerprint(fingerprint);
      for (const [name, context] of Object.entries(contexts)) scope.setContext(name, context);
      Sentry.captureException(error);
    });
  },
};
