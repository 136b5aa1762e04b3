import { Hono } from 'hono';

import { fields, flag, number } from '../../src/core/narrow';
import { growCatalogue } from '../data/catalogue';
import { resettable } from '../state';

/** States that the catalogue can't show by itself. */
export const switches = resettable(() => ({ degradedSearches: 0, emptyWindows: 0, closed: false }));

/**
 * `POST /catalogue` with any of: `extraTitles` (so many invented ones), `degradedSearches` (the next so many answer in
 * reduced mode), `emptyWindows` (the next so many explore windows after the first come back empty), `closed` (the
 * catalogue isn't open yet).
 */
export const catalogueSwitches = new Hono().post('/catalogue', async (c) => {
  const wanted = fields(await c.req.json()) ?? {};
  const extraTitles = number(wanted.extraTitles);
  if (extraTitles !== undefined) growCatalogue(extraTitles);
  const { degradedSearches, emptyWindows, closed } = switches.current;
  switches.current = {
    degradedSearches: number(wanted.degradedSearches) ?? degradedSearches,
    emptyWindows: number(wanted.emptyWindows) ?? emptyWindows,
    closed: flag(wanted.closed) ?? closed,
  };
  return c.body(null, 204);
});

/** Whether this request is one of those that a switch still counts down. */
export function takeOne(name: 'degradedSearches' | 'emptyWindows'): boolean {
  if (switches.current[name] <= 0) return false;
  switches.current[name] -= 1;
  return true;
}
