/*
 * Serves drawings as SVG, sized to one of the widths listed for the picture, from a small
 * in-memory store that draws what it lacks. The edition is matched but not read: responses are
 * cached as immutable for a year, so a changed drawing needs a changed address.
 */
import { Hono } from 'hono';

import { Refusal } from '../refusal';
import { drawingOf, type Picture, PICTURES } from './drawings';

const A_YEAR = 365 * 24 * 3600;
const KEPT_DRAWINGS = 400;

/** The drawings asked for last. All widths share one. */
const kept = new Map<string, string>();

function drawn(picture: Picture, ref: string): string | undefined {
  const key = `${picture}/${ref}`;
  const drawing = kept.get(key) ?? drawingOf(picture, ref);
  if (drawing === undefined) return undefined;
  // A Map iterates in insertion order, so putting the key back last leaves the longest unasked one
  // first.
  kept.delete(key);
  kept.set(key, drawing);
  const [oldest] = kept.keys();
  if (kept.size > KEPT_DRAWINGS && oldest !== undefined) kept.delete(oldest);
  return drawing;
}

export const art = new Hono().get('/:edition/:picture/:width/:file', (c) => {
  const picture = Object.keys(PICTURES).find((name): name is Picture => name === c.req.param('picture'));
  const width = Number(c.req.param('width'));
  // A width that isn't a number becomes NaN, which equals nothing, and ends here too.
  if (!picture || !PICTURES[picture].widths.some((served) => served === width)) {
    throw new Refusal(404, 'There is no such picture');
  }
  const drawing = drawn(picture, c.req.param('file').replace(/\.svg$/, ''));
  if (drawing === undefined) throw new Refusal(404, 'There is nothing to draw');

  const height = Math.round((width * PICTURES[picture].height) / PICTURES[picture].width);
  return c.body(drawing.replace('<svg ', `<svg width="${width}" height="${height}" `), 200, {
    'Content-Type': 'image/svg+xml',
    'Cache-Control': `public, max-age=${A_YEAR}, immutable`,
    'Access-Control-Allow-Origin': '*',
  });
});
