import { fetchHomeCompositionConditional } from './homeApi';
import { HOME_VIEWPORT, homePlanKeyFor, homePlanStore, type HomePlace } from './planStore';

type Answer = ReturnType<typeof fetchHomeCompositionConditional>;

let ahead: { key: string; answer: Answer } | null = null;

/** Asks for a home that nothing is kept of while its screen is still being built. */
export function readHomeAhead({ app, locale }: HomePlace): void {
  const key = homePlanKeyFor({ app, locale, viewport: HOME_VIEWPORT });
  if (homePlanStore.readForFirstPaint(key)) return;
  const answer = fetchHomeCompositionConditional({ app, viewport: HOME_VIEWPORT }, locale);
  // Whoever takes the answer hears of a failure, too.
  answer.catch(() => {});
  ahead = { key, answer };
}

/** The answer that is on its way; only the first who asks gets it, and only for the same page. */
export function takeHomeAhead(key: string): Answer | null {
  const taken = ahead?.key === key ? ahead.answer : null;
  ahead = null;
  return taken;
}
