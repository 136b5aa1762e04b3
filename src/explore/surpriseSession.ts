import { keptOfPerson, registerOnSessionReset } from '../core/session/sessionReset';
import { createStore, useStore } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { surpriseCatalog } from '../titles/discovery/discovery';
import type { CatalogFacetState } from '../titles/discovery/facets';
import type { CatalogCard } from '../titles/types';

/** What the explore screen and a picked title's page know of each other's draws, for as long as the process lives. */

/** The backend takes no longer list. */
export const SURPRISE_EXCLUDE_MAX_CHARS = 3000;
/** A draw that is over at once doesn't look like one. */
export const SURPRISE_SHUFFLE_MIN_MS = 600;

export type SurprisePick = {
  kind: 'pick';
  card: CatalogCard;
  /** Every candidate had been picked before, so the draw started over. */
  poolReset: boolean;
  message: string | null;
  /** Filter values that the catalogue no longer knows, and ignored. */
  dropped: string[];
  facets: CatalogFacetState;
};
export type SurpriseDraw = SurprisePick | { kind: 'none'; message: string | null; dropped: string[] };

const drawn = keptOfPerson<{ ids: readonly string[]; facets: CatalogFacetState }>(() => ({
  ids: [],
  facets: {},
}));
const currentPick = createStore<string | null>(null);

registerOnSessionReset(clearSurprisePick);

/** Without facets, it draws with those of the last pick. */
export async function drawSurprise(
  locale: LocaleCode,
  { facets = drawn.now.facets, signal }: { facets?: CatalogFacetState; signal?: AbortSignal } = {},
): Promise<SurpriseDraw> {
  const params = { facets, exclude: excludeWithinBudget(drawn.now.ids) };
  const {
    result,
    message = null,
    droppedValues,
    poolExhausted,
  } = await surpriseCatalog(params, locale, { signal });
  const dropped = (droppedValues ?? []).map(({ value }) => value);
  if (!result) return { kind: 'none', message, dropped };
  return {
    kind: 'pick',
    card: result,
    poolReset: poolExhausted,
    message: poolExhausted ? message : null,
    dropped,
    facets,
  };
}

/** A draw that lasts long enough to be seen. */
export async function shuffledDraw(
  locale: LocaleCode,
  options?: { facets: CatalogFacetState },
): Promise<SurpriseDraw> {
  const shuffled = new Promise((resolve) => setTimeout(resolve, SURPRISE_SHUFFLE_MIN_MS));
  const [draw] = await Promise.all([drawSurprise(locale, options), shuffled]);
  return draw;
}

/** For a pick that is shown to its reader. */
export function commitSurprisePick({ card, poolReset, facets }: SurprisePick): void {
  drawn.now = { ids: rememberSurprisePick(drawn.now.ids, card.id, poolReset), facets };
  currentPick.set(card.id);
}

export function isSurprisePick(cardId: string | null | undefined): boolean {
  return Boolean(cardId) && cardId === currentPick.get();
}

/** The same for a page, which hears when the pick moves on. */
export function useIsSurprisePick(cardId: string): boolean {
  return useStore(currentPick) === cardId;
}

export function clearSurprisePick(): void {
  currentPick.set(null);
}

export function surprisePickHref(
  locale: LocaleCode,
  { canonicalPath }: Pick<CatalogCard, 'canonicalPath'>,
): string {
  return `/${locale}${canonicalPath}?from=surprise`;
}

/** The newest ids that fit into a request. */
export function excludeWithinBudget(ids: readonly string[]): string[] {
  let length = -1;
  const overflow = ids.findIndex((id) => (length += 1 + id.length) > SURPRISE_EXCLUDE_MAX_CHARS);
  return ids.slice(0, overflow < 0 ? ids.length : overflow);
}

export function rememberSurprisePick(ids: readonly string[], cardId: string, poolReset: boolean): string[] {
  if (poolReset) return [cardId];
  return ids.includes(cardId) ? [...ids] : [cardId, ...ids];
}
