/*
 * Cuts a finished list into pages, by cursor or by page number, and converts just the entries on
 * the page. A cursor holds a position, not a snapshot, so the list must keep its order between
 * requests.
 */
import type { Context } from 'hono';

import { Refusal } from '../refusal';
import { wholeNumber } from './reader';

/** One page of a listing; `nextCursor` is null on the last one. */
export function cursorPage<T, Entry>(
  c: Context,
  all: readonly T[],
  entryOf: (entry: T) => Entry,
  { cursor = 'cursor', size: sizeName = 'size', max = 50, or = 20 } = {},
) {
  const size = wholeNumber(c, sizeName, { min: 1, max, or });
  const start = offsetOf(c.req.query(cursor));
  // For 130 entries at size 50 the cursors carry 50 and 100; the third page would end at 150, so
  // it gets null.
  const end = start + size;
  return {
    items: all.slice(start, end).map(entryOf),
    nextCursor: end < all.length ? Buffer.from(`after:${end}`).toString('base64url') : null,
  };
}

/** One page by its number, the first being 0. */
export function numberedPage<T, Entry>(c: Context, all: readonly T[], entryOf: (entry: T) => Entry) {
  const page = wholeNumber(c, 'page', { or: 0 });
  const size = wholeNumber(c, 'size', { min: 1, max: 50, or: 20 });
  return {
    items: all.slice(page * size, (page + 1) * size).map(entryOf),
    page,
    totalPages: Math.max(1, Math.ceil(all.length / size)),
    totalElements: all.length,
  };
}

function offsetOf(cursor: string | undefined): number {
  if (cursor === undefined) return 0;
  // Buffer skips invalid base64url characters without throwing, so this pattern does the checking.
  const offset = /^after:(\d+)$/.exec(Buffer.from(cursor, 'base64url').toString())?.[1];
  if (offset === undefined) throw new Refusal(400, 'The cursor is not one of ours');
  return Number(offset);
}
