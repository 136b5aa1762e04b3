import { apiGet } from '../../core/api/apiClient';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, isAbortError, NetworkError } from '../../core/errors';
import { inRuns } from '../../core/inRuns';
import { fields, text } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import type { ReadOptions } from '../../titles/answers';
import type { CatalogCard } from '../../titles/types';
import { CATALOG_CARDS_MAX_IDS, catalogAlignmentKey } from './catalogCardIds';

/**
 * The titles that the references name, in their order. What the backend doesn't answer for is left out; only a
 * cancellation or an answer that makes no sense fails the whole.
 */
export async function fetchCatalogCards(
  ids: readonly CatalogRef[],
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<CatalogCard[]> {
  const reads = await Promise.allSettled(
    chunkCatalogCardIds(ids).map((chunk) => readCards(chunk, locale, options)),
  );
  const failures: unknown[] = reads.flatMap((read) => (read.status === 'rejected' ? [read.reason] : []));
  const grave = failures.find(isAbortError) ?? failures.find((failure) => !isRefusal(failure));
  if (grave) throw grave;
  return alignCatalogCards(
    ids,
    reads.flatMap((read) => (read.status === 'fulfilled' ? read.value : [])),
  );
}

async function readCards(
  ids: readonly CatalogRef[],
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<CatalogCard[]> {
  const query = new URLSearchParams([
    ['ids', ids.join(',')],
    ['locale', locale],
  ]);
  const cards = fields(await apiGet(`/catalog/cards?${query}`, { ...options, auth: false }))?.cards;
  if (!Array.isArray(cards) || !cards.every((card) => text(fields(card)?.id))) {
    throw new TypeError('The answer holds no list of title cards');
  }
  return cards;
}

const isRefusal = (failure: unknown) => failure instanceof ApiError || failure instanceof NetworkError;

/** What one request may ask for at a time. */
export function chunkCatalogCardIds(ids: readonly CatalogRef[]): CatalogRef[][] {
  const wanted = [...new Set(ids.map((id) => id.trim()))].filter((id) => id !== '');
  return inRuns(wanted, CATALOG_CARDS_MAX_IDS);
}

/** One card for each title that was asked for, where it was first asked for. */
export function alignCatalogCards(ids: readonly CatalogRef[], cards: readonly CatalogCard[]): CatalogCard[] {
  const byKey = new Map(cards.map((card) => [catalogAlignmentKey(card.id), card]));
  return [...new Set(ids.map(catalogAlignmentKey))].flatMap((key) => byKey.get(key) ?? []);
}
