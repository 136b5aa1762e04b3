import { setDeviceLog } from '../device/deviceLog';
import { entryOf } from './narrow';
import { redact, summaryText } from './reporting/redaction';

export type UserImpact = 'risk' | 'shown' | 'none';
export type LogOptions = { userImpact?: UserImpact | null; fingerprint?: string[] };
/** What a warning says of a failure. */
export type Warning = { namespace: string; message: string };
export type BreadcrumbData = Record<string, string | number>;
export type BreadcrumbLevel = 'warning' | 'info';

export type Logger = {
  trace(namespace: string, message: string): void;
  debug(namespace: string, message: string, context?: unknown): void;
  warn(namespace: string, message: string, context?: unknown, options?: LogOptions): void;
  error(namespace: string, message: string, context?: unknown, options?: LogOptions): void;
};

export type ErrorSink = (
  namespace: string,
  message: string,
  context: unknown,
  error: Error | undefined,
  userImpact: UserImpact,
  fingerprint?: string[],
) => void;

export type BreadcrumbSink = (
  namespace: string,
  message: string,
  data: BreadcrumbData,
  level: BreadcrumbLevel,
) => void;

/** What a report under a namespace means for the person, unless the call says otherwise. */
export const NAMESPACE_IMPACT: Readonly<Record<string, UserImpact>> = {
  ADS: 'risk',
  API: 'risk',
  auth: 'risk',
  AuthFlow: 'risk',
  'refresh-token': 'risk',
  'session-store': 'risk',
  Notice: 'shown',
  AppImage: 'shown',
  CommunityFeed: 'shown',
};

export const ESCALATE_UNEXPECTED_WARN_ERRORS = true;

const EXPECTED_FAILURES = new Set([
  'ApiError',
  'NetworkError',
  'AbortError',
  'HandoffIdentityUnavailableError',
  'SessionPersistenceError',
]);
const PROGRAM_ERRORS = new Set([
  'TypeError',
  'ReferenceError',
  'RangeError',
  'SyntaxError',
  'EvalError',
  'URIError',
]);
const PLAY_SERVICES_FAILURE =
  /Google Play services|GooglePlayServices|SERVICE_MISSING|MISSING_INSTANCEID_SERVICE/i;
const NETWORK_TYPE_ERROR = /network request failed|fetch failed|failed to fetch|load failed/i;
/** What a phone does to a sound program: full storage, a missing app for a link, an undecodable picture. */
const PLATFORM_FAILURES = [
  /install(?:ation)? referrer/i,
  /database or disk is full|SQLITE_FULL|No space left on device|\bENOSPC\b|\bset\b[^:]*: Failed to set value/i,
  /^Could not open URL '/,
  /Could not load the image|Loading bitmap failed/i,
  /Keystore (?:operation|key generation) failed/,
];

const ERROR_MEMBERS = ['error', 'err', 'cause', 'e'];
const SUMMARY_MEMBERS = ['status', 'errorCode', 'path', 'reason'];

let errorSink: ErrorSink | undefined;
let breadcrumbSink: BreadcrumbSink | undefined;
let reporting = false;
let leavingBreadcrumb = false;

export function setErrorSink(sink: ErrorSink): void {
  errorSink = sink;
}

export function setBreadcrumbSink(sink: BreadcrumbSink): void {
  breadcrumbSink = sink;
}

/** Whether error tracking has started. */
export function hasErrorSink(): boolean {
  return errorSink !== undefined;
}

export function resolveUserImpact(namespace: string, options?: LogOptions): UserImpact {
  return options?.userImpact ?? entryOf(NAMESPACE_IMPACT, namespace) ?? 'risk';
}

/** The error that a context is or carries. */
export function originalError(value: unknown): Error | undefined {
  if (value instanceof Error) return value;
  for (const name of ERROR_MEMBERS) {
    const member = memberOf(value, name);
    if (member instanceof Error) return member;
  }
  return undefined;
}

export function warnSummary(context: unknown): BreadcrumbData {
  const summary: BreadcrumbData = {};
  const error = originalError(context);
  if (error) summary.error = summaryText(`${error.name}: ${error.message}`);
  if (context instanceof Error) return summary;
  for (const name of SUMMARY_MEMBERS) {
    const value = memberOf(context, name);
    if (typeof value === 'number' && Number.isFinite(value)) summary[name] = value;
    if (typeof value === 'string' && value !== '') summary[name] = summaryText(value);
  }
  return summary;
}

/** The program error that a warning carries although nobody expected it: it deserves a report of its own. */
export function escalatedWarnError(context: unknown, namespace = ''): Error | undefined {
  const error = originalError(context);
  if (!error) return undefined;
  try {
    const name = String(error.name);
    const message = String(error.message);
    if (EXPECTED_FAILURES.has(name) || PLAY_SERVICES_FAILURE.test(message)) return undefined;
    if (name === 'TypeError' && NETWORK_TYPE_ERROR.test(message)) return undefined;
    if (PROGRAM_ERRORS.has(name)) return error;
    const excused = namespace === 'ADS' || PLATFORM_FAILURES.some((failure) => failure.test(message));
    return excused ? undefined : error;
  } catch {
    return undefined;
  }
}

/** Leaves a note of normal progress for the next error report. */
export function breadcrumb(namespace: string, message: string, data: Record<string, unknown> = {}): void {
  leaveBreadcrumb(namespace, message, 'info', () => {
    const flat: BreadcrumbData = {};
    for (const [name, value] of Object.entries(data)) {
      if (typeof value === 'number' && Number.isFinite(value)) flat[name] = value;
      if (typeof value === 'string') flat[name] = summaryText(value);
    }
    return flat;
  });
}

export const logger: Logger = {
  trace(namespace, message) {
    console.log(`[${namespace}] ${message}`);
  },
  debug() {},
  warn(namespace, message, context, options) {
    leaveBreadcrumb(namespace, message, 'warning', () => warnSummary(context));
    showDeveloper(namespace, message, context);
    if (!errorSink || !ESCALATE_UNEXPECTED_WARN_ERRORS) return;
    const error = escalatedWarnError(context, namespace);
    if (error) report(namespace, message, redact(context), error, options);
  },
  error(namespace, message, context, options) {
    showDeveloper(namespace, message, context);
    if (!errorSink) return;
    report(namespace, message, context === undefined ? '' : redact(context), originalError(context), options);
  },
};

setDeviceLog(logger);

/** A mistake in the code that a screen has caught says where it is, also where no reports are sent. */
function showDeveloper(namespace: string, message: string, context: unknown): void {
  if (process.env.NODE_ENV === 'production') return;
  const error = escalatedWarnError(context, namespace);
  // Tests let other errors happen on purpose.
  const isMeant = process.env.NODE_ENV === 'test' && !PROGRAM_ERRORS.has(String(error?.name));
  if (error && !isMeant) console.error(`[${namespace}] ${message}`, error);
}

/** A sink that logs while it delivers gets no second delivery, so a failing report can't feed itself. */
function report(
  namespace: string,
  message: string,
  context: unknown,
  error: Error | undefined,
  options?: LogOptions,
): void {
  if (!errorSink || reporting) return;
  reporting = true;
  try {
    const impact = resolveUserImpact(namespace, options);
    if (options?.fingerprint) errorSink(namespace, message, context, error, impact, options.fingerprint);
    else errorSink(namespace, message, context, error, impact);
  } catch {
    // Logging never fails its caller, and there is nobody left to tell.
  } finally {
    reporting = false;
  }
}

function leaveBreadcrumb(
  namespace: string,
  message: string,
  level: BreadcrumbLevel,
  data: () => BreadcrumbData,
): void {
  if (!breadcrumbSink || leavingBreadcrumb) return;
  leavingBreadcrumb = true;
  try {
    breadcrumbSink(namespace, message, data(), level);
  } catch {
    // As above.
  } finally {
    leavingBreadcrumb = false;
  }
}

function memberOf(value: unknown, name: string): unknown {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return undefined;
  try {
    return Reflect.get(value, name);
  } catch {
    return undefined;
  }
}
