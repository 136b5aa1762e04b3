import { keptOfPerson } from '../../core/session/sessionReset';
import { listCatalogGenres } from '../../titles/discovery/discovery';
import { fetchHomeCompositionConditional } from './homeApi';
import { HOME_VIEWPORT, homePlanKeyFor, homePlanStore, isHomePlanFresh, type HomePlace } from './planStore';

type Answer = ReturnType<typeof fetchHomeCompositionConditional>;

const ahead = keptOfPerson<{ key: string; answer: Answer; askedAt: number } | null>(() => null);

/**
 * Asks for a home that nothing is kept of while its screen is still being built. If all of it is there first, the
 * screen finds it like the last visit's.
 */
export function readHomeAhead({ app, locale }: HomePlace): void {
  const key = homePlanKeyFor({ app, locale, viewport: HOME_VIEWPORT });
  if (homePlanStore.readForFirstPaint(key)) return;
  const answer = fetchHomeCompositionConditional({ app, viewport: HOME_VIEWPORT }, locale);
  const asked = { key, answer, askedAt: Date.now() };
  ahead.now = asked;
  Promise.all([answer, listCatalogGenres(locale)]).then(
    ([home, { genres }]) => {
      if (ahead.now !== asked || home.status !== 200) return;
      const { tail, nextCursor, rows, rowSetVersion, spotlightSeed } = home.data;
      const plan = { tail, nextCursor, rows, rowSetVersion, spotlightSeed, firstChunkRowCount: rows.length };
      homePlanStore.write(key, { ...plan, genres, etag: home.etag, fetchedAt: Date.now() });
    },
    () => {}, // whoever takes the answer hears of a failure, too
  );
}

/** The answer that is on its way; only the first who asks gets it, and only for the same page. */
export function takeHomeAhead(key: string): Answer | null {
  const asked = ahead.now;
  ahead.now = null;
  // A start can lead to another screen after all, and home opens much later.
  return asked?.key === key && isHomePlanFresh({ fetchedAt: asked.askedAt }) ? asked.answer : null;
}
