import { Hono, type Context } from 'hono';

import { anonymous, originOf, readerOf, type Reader } from '../catalogue/reader';
import { titleCard } from '../catalogue/cards';
import { similarTo } from '../catalogue/similar';
import { switches } from '../catalogue/switches';
import { catalogue } from '../data/catalogue';
import { hashOf } from '../data/random';
import { marksOf } from '../library/marks';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { language } from '../requests';
import { homeRow, ROWS } from './rows';

const ROWS_IN_A_CHUNK = 4;
const APPS = ['seravin-to', 'lumora', 'tavorina'];
const VIEWPORTS = ['compact', 'regular', 'wide'];
const DAY_MS = 24 * 3600 * 1000;

export const home = new Hono()
  .get('/catalog/home', anonymous, (c) => {
    if (switches.current.closed) {
      throw new Refusal(403, 'The catalogue is not open yet', { errorCode: 'CATALOG_ROUTES_DISABLED' });
    }
    const app = oneOf(c, 'app', APPS);
    const onPhone = oneOf(c, 'viewport', VIEWPORTS) === 'compact';
    const reader = readerOf(c);
    const now = Date.now();
    // A new day brings new rows, and whoever still reads yesterday's starts again.
    const rowSetVersion = `rows-${Math.floor(now / DAY_MS)}`;
    const known = c.req.query('rowSetVersion');
    const start = known === undefined || known === rowSetVersion ? startOf(c.req.query('cursor')) : 0;

    const plans = ROWS.filter(({ kind }) => kind !== 'SPOTLIGHT' || app === 'seravin-to');
    const end = start + ROWS_IN_A_CHUNK;
    const composition = {
      rows: plans.slice(start, end).map((plan) => homeRow(plan, reader, now, onPhone)),
      nextCursor: end < plans.length ? `row-${end}` : null,
      rowSetVersion,
      tail: '/api/v1/catalog/explore?type=MOVIE&sort=newest',
      spotlightSeed: rowSetVersion,
    };
    const etag = `"${hashOf(JSON.stringify(composition)).toString(16)}"`;
    c.header('ETag', etag);
    return c.req.header('If-None-Match') === etag ? c.body(null, 304) : c.json(composition);
  })
  .get('/catalog/home/rows/:rowKey', anonymous, (c) => {
    oneOf(c, 'app', APPS);
    const plan = ROWS.find(({ rowKey }) => rowKey === c.req.param('rowKey'));
    if (!plan) throw new Refusal(404, 'There is no such row');
    return c.json({ ...homeRow(plan, readerOf(c), Date.now()), nextCursor: null });
  })
  .get('/library/home', (c) => {
    const { watchlist, notInterested } = marksOf(requireMember(c));
    const reader = { locale: language(c), origin: originOf(c) };
    const unwanted = new Set([...watchlist.keys(), ...notInterested.keys()]);
    const picked = pickedAfter([...watchlist.keys()].at(-1), reader).filter(({ id }) => !unwanted.has(id));
    const rows = [
      { rowKey: 'picked-for-you', items: picked, continueWatching: [], seeAll: null, reason: null },
    ];
    return c.json({ rows, personalisationEnabled: true });
  });

/** More like what the member saved last; what has the best marks for those who saved nothing yet. */
function pickedAfter(ref: string | undefined, reader: Reader) {
  const saved = ref === undefined ? undefined : catalogue().titleByRef.get(ref);
  if (saved) return similarTo(saved, 20, reader).similar.map(({ card }) => card);
  return catalogue()
    .titles.filter(({ score }) => (score ?? 0) >= 7.8)
    .slice(0, 20)
    .map((title) => titleCard(title, reader));
}

function oneOf(c: Context, name: string, allowed: readonly string[]): string {
  const value = allowed.find((known) => known === c.req.query(name));
  if (value === undefined) throw new Refusal(400, `${name} must be one of ${allowed.join(', ')}`);
  return value;
}

function startOf(cursor: string | undefined): number {
  if (cursor === undefined) return 0;
  const start = /^row-(\d+)$/.exec(cursor)?.[1];
  if (start === undefined) throw new Refusal(400, 'The cursor is not one of ours');
  return Number(start);
}
