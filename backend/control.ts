import { Hono, type MiddlewareHandler } from 'hono';

import { fields, list, number, text, type Fields } from '../src/core/narrow';
import { Refusal } from './refusal';
import { resetBackend, resettable } from './state';

const KINDS = ['slow', 'limited', 'broken', 'malformed', 'silent', 'stalled', 'lost', 'error'] as const;

/** What goes wrong, on one path of the API or on all, for the next `times` requests or until it is lifted. */
export type Fault = {
  kind: (typeof KINDS)[number];
  path?: string;
  method?: string;
  times: number;
  /** Numbers and texts of the kind: `delayMs`, `retryAfter`, or the `status`, `message`, … of an error. */
  details: Fields;
};

const faults = resettable<Fault[]>(() => []);

/**
 * `POST /reset` puts everything back to the start. `POST /faults` with {kind, path?, method?, times?, …} makes trouble:
 * slow {delayMs}, limited {retryAfter}, broken, malformed, silent (no answer), stalled (a body that never ends), lost (it
 * was done, and the answer doesn't say so), error {status, message, errorCode, errors,
 * metadata, retryAfter}. `DELETE /faults` lifts it all.
 */
export const control = new Hono()
  .post('/reset', (c) => {
    resetBackend();
    return c.body(null, 204);
  })
  .post('/faults', async (c) => {
    faults.current.push(fault(await c.req.json()));
    return c.body(null, 204);
  })
  .delete('/faults', (c) => {
    faults.current = [];
    return c.body(null, 204);
  });

/** The last fault that fits a request wins. */
export const makeTrouble: MiddlewareHandler = async (c, next) => {
  const path = c.req.path.replace(/^\/api\/v1/, '');
  const found = faults.current.findLast(
    (entry) =>
      entry.times > 0 && (entry.path ?? path) === path && (entry.method ?? c.req.method) === c.req.method,
  );
  if (!found) return next();
  found.times -= 1;

  const { kind, details } = found;
  switch (kind) {
    case 'slow':
      await new Promise((resolve) => setTimeout(resolve, number(details.delayMs) ?? 2000));
      return next();
    case 'limited':
      throw new Refusal(429, 'Too many requests', { retryAfter: number(details.retryAfter) ?? 30 });
    case 'broken':
      throw new Refusal(500, 'Something broke');
    case 'malformed':
      return c.body('{"data": ', 200, { 'Content-Type': 'application/json' });
    case 'silent':
      return new Promise<never>(() => undefined);
    case 'stalled':
      return c.body(new ReadableStream(), 200, { 'Content-Type': 'application/json' });
    case 'lost':
      await next();
      throw new Refusal(502, 'The answer got lost');
    case 'error':
      throw givenError(details);
  }
};

function fault(value: unknown): Fault {
  const { kind, path, method, times, ...details } = fields(value) ?? {};
  const known = KINDS.find((name) => name === kind);
  if (!known) throw new Refusal(400, `kind must be one of ${KINDS.join(', ')}`);
  return { kind: known, path: text(path), method: text(method), times: number(times) ?? Infinity, details };
}

function givenError({ status, message, errorCode, errors, metadata, retryAfter }: Fields): Refusal {
  const code = [400, 401, 402, 403, 404, 409, 410, 413, 422, 429, 500, 502, 503] as const;
  return new Refusal(code.find((known) => known === status) ?? 500, text(message) ?? '', {
    errorCode: text(errorCode),
    errors: list(errors, (entry) => {
      const { field, message: what } = fields(entry) ?? {};
      return typeof field === 'string' && typeof what === 'string' ? { field, message: what } : undefined;
    }),
    metadata: fields(metadata),
    retryAfter: number(retryAfter),
  });
}
