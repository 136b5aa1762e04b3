import type { Context } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

import { entryOf } from '../src/core/narrow';
import { REFUSAL_WORDS } from './refusalWords';

type Details = {
  errorCode?: string;
  /** What is wrong with single fields of a form. */
  errors?: { field: string; message: string }[];
  /** Seconds; also sent as the `Retry-After` header. */
  retryAfter?: number;
  metadata?: Record<string, unknown>;
};

const STATUS_TEXTS: Partial<Record<number, string>> = {
  400: 'Bad Request',
  401: 'Unauthorized',
  403: 'Forbidden',
  404: 'Not Found',
  409: 'Conflict',
  410: 'Gone',
  415: 'Unsupported Media Type',
  429: 'Too Many Requests',
  500: 'Internal Server Error',
  503: 'Service Unavailable',
};

/** Thrown by an endpoint to answer with an error body. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
    readonly details: Details = {},
  ) {
    super(message);
  }
}

export function errorAnswer(c: Context, { status, message, details }: Refusal): Response {
  const { errorCode, errors = [], retryAfter, metadata } = details;
  const said = (text: string) =>
    entryOf<string>(entryOf(REFUSAL_WORDS, text) ?? {}, c.req.header('Accept-Language') ?? '') ?? text;
  if (retryAfter !== undefined) c.header('Retry-After', String(retryAfter));
  const facts = {
    ...metadata,
    ...(errorCode && { errorCode }),
    ...(retryAfter !== undefined && { retryAfter }),
  };
  return c.json(
    {
      timestamp: new Date().toISOString(),
      status,
      error: STATUS_TEXTS[status] ?? 'Error',
      message: said(message),
      path: c.req.path,
      errors: errors.map((error) => ({ ...error, message: said(error.message) })),
      metadata: Object.keys(facts).length ? facts : null,
      traceId: crypto.randomUUID(),
    },
    status,
  );
}
