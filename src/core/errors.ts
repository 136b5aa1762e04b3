import { t } from '../i18n/translate';
import { isDeviceOffline } from './api/deviceOffline';
import { fields, number, text } from './narrow';
import { returns } from './session/returns';

/** A refused form's complaint about one of its fields. */
export type ApiFieldError = { field: string; message: string };

/** What the backend sends with an answer that isn't ok. */
export type ApiErrorBody = {
  timestamp?: string;
  status?: number;
  error?: string;
  message?: string;
  path?: string;
  errors?: ApiFieldError[];
  metadata?: Record<string, unknown> | null;
  traceId?: string | null;
  code?: string | null;
};

export const FORCED_ACTION_CODES = {
  MUST_CHANGE_PASSWORD: 'auth.password.change.required',
  MUST_VERIFY_EMAIL: 'auth.email.verification.required',
  PENDING_DELETION: 'account.pending.deletion',
  MUST_ACCEPT_TERMS: 'consent.acceptance.required',
} as const;

export const ACCOUNT_SUSPENDED_CODE = 'ACCOUNT_SUSPENDED';
export const IP_BLOCKED_CODE = 'IP_BLOCKED';
export const ALREADY_SET_ERROR_CODES = {
  USERNAME: 'USERNAME_ALREADY_SET',
  PASSWORD: 'PASSWORD_ALREADY_SET',
} as const;
export const USERNAME_ERROR_CODES = { COOLDOWN: 'USERNAME_CHANGE_COOLDOWN' } as const;

/** Older refusals name a field instead of a code; the first that applies is met first. */
const FORCED_ACTION_FIELDS = [
  ['password', FORCED_ACTION_CODES.MUST_CHANGE_PASSWORD],
  ['email', FORCED_ACTION_CODES.MUST_VERIFY_EMAIL],
  ['account', FORCED_ACTION_CODES.PENDING_DELETION],
  ['consent', FORCED_ACTION_CODES.MUST_ACCEPT_TERMS],
] as const;

const DEFAULT_RETRY_AFTER_S = 60;

/** The backend answered, and refused or failed. */
export class ApiError extends Error {
  readonly status: number;
  readonly statusText: string;
  readonly path: string;
  readonly errors: ApiFieldError[];
  readonly metadata: Record<string, unknown> | null;
  readonly traceId: string | null;
  readonly timestamp: string;
  readonly code: string | null;
  readonly metAt = returns.get();

  constructor(body: ApiErrorBody) {
    super(text(body.message) ?? '');
    this.name = 'ApiError';
    this.status = body.status ?? 0;
    this.statusText = body.error ?? '';
    this.path = body.path ?? '';
    this.errors = Array.isArray(body.errors) ? body.errors.filter(fields) : [];
    this.metadata = body.metadata ?? null;
    this.traceId = body.traceId ?? null;
    this.timestamp = body.timestamp ?? '';
    this.code = body.code ?? null;
  }

  get errorCode(): string | null {
    const code = this.metadata?.errorCode;
    return typeof code === 'string' ? code : null;
  }

  /** What the member has to do before the backend serves them again. */
  get forcedActionCode(): string | null {
    if (this.status !== 403) return null;
    const named = Object.values(FORCED_ACTION_CODES).find((code) => code === this.errorCode);
    const implied = FORCED_ACTION_FIELDS.find(([field]) =>
      this.errors.some((error) => error.field === field),
    );
    return named ?? implied?.[1] ?? null;
  }

  get isRateLimited(): boolean {
    return this.status === 429;
  }

  /** Seconds to wait; null unless the caller was too fast. */
  get retryAfter(): number | null {
    return this.isRateLimited ? (number(this.metadata?.retryAfter) ?? DEFAULT_RETRY_AFTER_S) : null;
  }

  get isUnauthorized(): boolean {
    return this.status === 401;
  }

  getFieldError(field: string): string | null {
    return this.errors.find((error) => error.field === field)?.message ?? null;
  }

  get hasFieldErrors(): boolean {
    return this.errors.length > 0;
  }
}

/** How many seconds the backend wants to be left alone; null after any other failure. */
export function rateLimitWait(error: unknown): number | null {
  return error instanceof ApiError ? error.retryAfter : null;
}

/** No usable answer: the transport failed, a deadline passed or the session can't be renewed right now. */
export class NetworkError extends Error {
  readonly metAt = returns.get();

  constructor(message = 'Network request failed') {
    super(message);
    this.name = 'NetworkError';
  }
}

/** The stored session can't be read or kept on this device. */
export class SessionPersistenceError extends Error {
  constructor(message = 'The session could not be persisted on this device') {
    super(message);
    this.name = 'SessionPersistenceError';
  }
}

export function isAbortError(value: unknown): boolean {
  return typeof value === 'object' && value !== null && 'name' in value && value.name === 'AbortError';
}

export function isAccountSuspendedError(error: ApiError): boolean {
  return error.status === 403 && error.errorCode === ACCOUNT_SUSPENDED_CODE;
}

export function isIpBlockedError(error: ApiError): boolean {
  if (error.status !== 403 || error.forcedActionCode || isAccountSuspendedError(error)) return false;
  return (
    error.errorCode === IP_BLOCKED_CODE ||
    (/\bip\b/i.test(error.message) && /\bblocked\b/i.test(error.message))
  );
}

export function isPendingDeletion(status: string | null | undefined): boolean {
  return status?.toUpperCase() === 'PENDING_DELETION';
}

/** Whether the same call may well succeed a little later. */
export function isTransientFailure(error: unknown): boolean {
  if (error instanceof ApiError) return error.status >= 500 || error.isRateLimited;
  return error instanceof NetworkError;
}

/** Whether an error spoke of a state that has ended: there was no connection, or nobody was signed in. */
export function isOver(error: unknown, now: ReturnType<typeof returns.get>): boolean {
  if (error instanceof NetworkError) return error.metAt.online !== now.online;
  return error instanceof ApiError && error.isUnauthorized && error.metAt.signedIn !== now.signedIn;
}

/** The text to show for a failure. */
export function errorMessage(error: unknown, locale: string): string {
  if (error instanceof ApiError && error.message) return error.message;
  if (error instanceof NetworkError)
    return t(locale, isDeviceOffline() ? 'errors.offline' : 'errors.network');
  return t(locale, 'errors.unexpected');
}
