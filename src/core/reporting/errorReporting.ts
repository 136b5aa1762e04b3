/*
 * Connects the app's log, missing translations, refusal bursts and server failures to the error
 * reporting client. `initMobileSentry` starts the client and then registers the sinks through
 * which the other modules hand over what they notice. A logged error is either dropped, left as a
 * breadcrumb or captured as an event, and events pass through `prepareEvent` before they are sent.
 * Messages already reported are remembered for the life of the process, so a repeat only leaves a
 * trail for the next event.
 */
import type { Breadcrumb, ErrorEvent, Event } from '@sentry/react-native';

import { errorReportClient } from '../../device/errorReportClient';
import { setMissingKeySink } from '../../i18n/translate';
import { isDeviceOffline } from '../api/deviceOffline';
import { settings } from '../app/settings';
import { logger, setBreadcrumbSink, setErrorSink, type ErrorSink } from '../logger';
import { fields } from '../narrow';
import { pathTemplate } from './pathTemplate';
import { registerBurstReporter, type BurstReport } from './refusalBursts';
import { maskText, scrubBreadcrumb, scrubEvent } from './scrub';
import { registerServerFailureReporter, type ServerFailure } from './serverFailures';
import { isTestDevice } from './testDevice';

export const IGNORED_ERROR_NAMES = ['AbortError', 'NetworkError'];
export const LOGGED_ERROR_NAME = 'LoggedError';
export const NORMALIZE_DEPTH = 9;

const reported = new Set<string>();
let started = false;

/** Starts error reporting, once; a start that fails is not tried again. */
export function initMobileSentry({
  apiBaseUrl = settings.apiBaseUrl,
  nativeInitialised = false,
}: { apiBaseUrl?: string; nativeInitialised?: boolean } = {}): void {
  if (started) return;
  started = true;
  try {
    errorReportClient.start({
      dsn: settings.errorReportDsn,
      nativeInitialised,
      ignoredErrors: IGNORED_ERROR_NAMES,
      normalizeDepth: NORMALIZE_DEPTH,
      beforeSend: prepareEvent,
      beforeBreadcrumb: (breadcrumb) => scrubBreadcrumb(breadcrumb),
    });
    // Comes after the start: when the client throws, the sinks stay unset by this call and only
    // the warning below is logged.
    registerLoggerSink();
    registerServerFailureReporter((failure) => reportServerFailure(failure, apiOrigin(apiBaseUrl)));
    if (isTestDevice()) errorReportClient.setTag('test_device', 'true');
  } catch (error) {
    logger.warn('Sentry', 'init failed', error);
  }
}

/** What feeds the reports: the log, the texts that are missing and the requests that keep failing. */
export function registerLoggerSink(): void {
  setMissingKeySink((missing, locale) =>
    trail('i18n', 'warning', 'missing translation key', { missing, locale }),
  );
  setErrorSink(reportError);
  // A breadcrumb whose caller names no level counts as a warning.
  setBreadcrumbSink((namespace, message, data, level = 'warning') =>
    trail('log', level, `[${namespace}] ${maskText(message)}`, maskTrail(data)),
  );
  registerBurstReporter(reportBurst);
}

/** True the first time that a message is seen in this process. */
export function firstThisSession(namespace: string, message: string): boolean {
  // The NUL keeps the two parts apart: 'a' with 'bc' and 'ab' with 'c' would otherwise give the
  // same key.
  const key = `${namespace}\0${message}`;
  if (reported.has(key)) return false;
  reported.add(key);
  return true;
}

/**
 * Stands for a log call that brings no error of its own; the namespace in front tells equal
 * messages of two modules apart.
 */
export function loggedError(namespace: string, message: string): Error {
  return named(LOGGED_ERROR_NAME, `[${namespace}] ${maskText(message)}`);
}

/**
 * Changes strings only. A member called `path` is reduced to its template, so
 * '/catalog/title/mv_1?x=1' becomes '/catalog/title/:id', while a number such as `step: 2` stays
 * as it is.
 */
export function maskTrail<T>(data: Readonly<Record<string, T>>): Record<string, T | string> {
  const masked = Object.entries(data).map(([name, value]) => {
    if (typeof value !== 'string') return [name, value] as const;
    return [name, name === 'path' ? pathTemplate(value) : maskText(value)] as const;
  });
  return Object.fromEntries(masked);
}

/**
 * Scheme, host and port up to the first slash, question mark or hash, in the letter case they came
 * in; null unless the address starts with http or https.
 */
export function apiOrigin(url: string): string | null {
  return /^https?:\/\/[^/?#]+/i.exec(url.trim())?.[0] ?? null;
}

/**
 * One exception marked `handled: false` is enough; an event without exceptions, or whose mechanism
 * says nothing, counts as handled.
 */
export function isUnhandledError(event: Event): boolean {
  return event.exception?.values?.some(({ mechanism }) => mechanism?.handled === false) ?? false;
}

/** A failing server is no crash of ours, although the client files it as one. */
export function markServerErrorsHandled<T extends Event>(event: T): T {
  for (const { mechanism } of event.exception?.values ?? []) {
    if (mechanism?.type?.startsWith('auto.http.client')) mechanism.handled = true;
  }
  return event;
}

/**
 * Crashes, fatal events and events that already name an impact come back untouched, so the 'none'
 * of a burst survives; others get a tagged copy.
 */
export function tagHandledImpact<T extends Event>(event: T): T {
  if (isUnhandledError(event) || event.level === 'fatal' || event.tags?.user_impact) return event;
  return { ...event, tags: { ...event.tags, user_impact: 'risk' } };
}

/**
 * The order counts. A failed request filed as unhandled is first marked as handled and can then be
 * tagged 'risk'; the other way round it would go out without an impact. Scrubbing comes last and
 * sees the event with its tags.
 */
function prepareEvent(event: ErrorEvent): ErrorEvent {
  return scrubEvent(tagHandledImpact(markServerErrorsHandled(event)));
}

const reportError: ErrorSink = (namespace, message, context, error, userImpact = 'risk', fingerprint) => {
  // The checks that drop an error come before `firstThisSession`, which remembers the message. A
  // message that first came with a lost connection can therefore still be reported when it returns
  // with another cause.
  if (error?.name === 'NetworkError' || holdsNetworkError(context)) {
    trail('network', 'warning', message, { namespace });
    return;
  }
  if (isRefusalOrServerFailure(fields(context)?.status)) return;
  // Only namespace and message are compared: the same message with another context or error is a
  // repeat.
  if (!firstThisSession(namespace, message)) {
    trail('log', 'error', `[${namespace}] ${maskText(message)} (repeat)`);
    return;
  }
  errorReportClient.capture({
    error: error ?? loggedError(namespace, message),
    tags: { 'log.namespace': namespace, user_impact: userImpact },
    fingerprint: fingerprint && [...fingerprint],
    contexts: { log: { message: maskText(message), ...(context === '' ? {} : { context }) } },
  });
};

/** The context is a redacted copy by now, so only the name tells what an error was. */
function holdsNetworkError(context: unknown): boolean {
  // Looks at the context and one level into it, so `{ reason: NetworkError }` is found but nothing
  // deeper. Without a context the list holds undefined alone and the answer is false.
  const members = fields(context);
  return [members, ...Object.values(members ?? {})].some((value) => fields(value)?.name === 'NetworkError');
}

/** Those have reports of their own: the bursts, and the server's failures. */
function isRefusalOrServerFailure(status: unknown): boolean {
  // 402 is left out of the refusals and is reported like any other error: 404 and 503 give true,
  // 402 and 302 false.
  return typeof status === 'number' && ((status >= 400 && status <= 499 && status !== 402) || status >= 500);
}

function reportBurst(burst: BurstReport): void {
  // With a dead link the endpoint says nothing about the cause, so such bursts are grouped by kind
  // alone; otherwise method, template and status class keep them apart.
  const { kind, method, pathTemplate: template, statusClass, link, message } = burst;
  errorReportClient.capture({
    error: named(kind === 'timeout-burst' ? 'TimeoutBurst' : 'RefusalBurst', message),
    tags: {
      kind,
      'log.namespace': 'API',
      user_impact: 'none',
      ...(link && { link_state: link }),
    },
    fingerprint: link === 'dead' ? [kind, 'link-dead'] : [kind, method, template, statusClass],
    contexts: { burst: { ...burst, deviceOffline: isDeviceOffline() } },
  });
}

/**
 * The origin goes into the context but not into the fingerprint, so the same failure on two
 * servers falls into one group, while 500 and 503 on one endpoint make two. A request in the
 * background has no impact on the person.
 */
function reportServerFailure({ background, ...request }: ServerFailure, server: string | null): void {
  const { method, pathTemplate: template, status } = request;
  errorReportClient.capture({
    error: named('ServerFailure', `[API] ${status} on ${method} ${template}`),
    tags: { 'log.namespace': 'API', user_impact: background ? 'none' : 'risk' },
    fingerprint: ['server-failure', method, template, String(status)],
    contexts: { request: { ...request, server } },
  });
}

function trail(
  category: string,
  level: Breadcrumb['level'],
  message: string,
  data?: Breadcrumb['data'],
): void {
  errorReportClient.addBreadcrumb({ category, level, message, ...(data && { data }) });
}

/**
 * The own `name` hides the inherited 'Error', so the event shows 'ServerFailure' or 'LoggedError'
 * as its type.
 */
function named(name: string, message: string): Error {
  return Object.assign(new Error(message), { name });
}
