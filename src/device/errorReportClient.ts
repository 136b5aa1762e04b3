import type { Breadcrumb, ErrorEvent } from '@sentry/react-native';

import { sentryClient } from './sentryClient';

export type ErrorReportSettings = {
  /** Without an address nothing is sent. */
  dsn: string;
  /** The Android application has started the native side before any script ran. */
  nativeInitialised: boolean;
  ignoredErrors: readonly string[];
  normalizeDepth: number;
  beforeSend: (event: ErrorEvent) => ErrorEvent;
  beforeBreadcrumb: (breadcrumb: Breadcrumb) => Breadcrumb | null;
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
  addBreadcrumb(breadcrumb: Breadcrumb): void;
  /** On every later report. */
  setTag(name: string, value: string): void;
  capture(report: ErrorReport): void;
};

export const errorReportClient: ErrorReportClient = sentryClient;
