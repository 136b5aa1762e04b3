import * as Sentry from '@sentry/react-native';

export type ErrorReportSettings = {
  /** Without an address nothing is sent. */
  dsn: string;
  /** The Android application has started the native side before any script ran. */
  nativeInitialised: boolean;
  ignoredErrors: readonly string[];
  normalizeDepth: number;
  beforeSend: (event: Sentry.ErrorEvent) => Sentry.ErrorEvent;
  beforeBreadcrumb: (breadcrumb: Sentry.Breadcrumb) => Sentry.Breadcrumb | null;
};

export type ErrorReport = {
  error: Error;
  tags: Record<string, string>;
  fingerprint?: string[];
  contexts: Record<string, Record<string, unknown>>;
};

export type ErrorReportClient = {
  start(settings: ErrorReportSettings): void;
  isActive(): boolean;
  addBreadcrumb(breadcrumb: Sentry.Breadcrumb): void;
  /** On every later report. */
  setTag(name: string, value: string): void;
  capture(report: ErrorReport): void;
};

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
