import { ApiError } from '../errors';
import { logger } from '../logger';
import { fields } from '../narrow';
import { guardAccess, guardSession } from './accessGuards';
import { noteDeferredRefusal } from './deferredRefusal';
import type { Exchange } from './exchange';

export const EMPTY_BODY_ERROR_CODE = 'EMPTY_BODY';

/** An answer with what is known of its request. */
export type Sent = Exchange & {
  path: string;
  method: string;
  sentCookie: string | null;
};

type Suppressed = {
  suppressUnauthorized?: boolean;
  suppressForcedAction?: boolean;
  silentRefusal?: boolean;
};

/** The typed error of a refused request, after the guards that concern the whole app have seen it. */
export function refusal(sent: Sent, body: unknown, options: Suppressed): ApiError {
  const { method, path, response, sentCookie } = sent;
  if (response.status >= 500) logger.warn('API', 'server error', { path, status: response.status });
  const error = apiError(sent, body);
  guardSession(error, path, sentCookie, options.suppressUnauthorized);
  if (sent.refusalDeferred) noteDeferredRefusal(error, method, path);
  if (!options.silentRefusal) guardAccess(error, path, options.suppressForcedAction);
  return error;
}

function apiError(sent: Sent, body: unknown): ApiError {
  const { status, headers } = sent.response;
  const retryAfter = Number.parseInt(headers.get('Retry-After') ?? '', 10);
  const wait = Number.isNaN(retryAfter) ? undefined : { retryAfter };
  const known = fields(body);
  if (!known) return synthesisedError(sent, wait ?? null);
  return new ApiError({
    ...known,
    status,
    ...(wait && { metadata: { ...fields(known.metadata), ...wait } }),
  });
}

/** An ok answer that had to say something, and didn't. It concerns its caller alone. */
export function emptyBodyError(sent: Sent): ApiError {
  return synthesisedError(sent, { errorCode: EMPTY_BODY_ERROR_CODE });
}

function synthesisedError({ path, response }: Sent, metadata: Record<string, unknown> | null): ApiError {
  return new ApiError({
    timestamp: new Date().toISOString(),
    status: response.status,
    error: response.statusText,
    message: '',
    path,
    errors: [],
    metadata,
    traceId: null,
  });
}
