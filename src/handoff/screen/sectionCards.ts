/*
 * Looks up the catalogue card for each ref, one after another, and passes it to the caller's
 * report. An aborted signal ends the loop and silences further reports.
 */
import { catalogKindFromRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import type { LocaleCode } from '../../i18n/locales';
import { fetchCatalogRecord } from '../../titles/records';
import type { CatalogCard } from '../../titles/types';

type Found = { card: CatalogCard | null; parentYear: number | null };
type Report = (ref: string, card: CatalogCard | null, parentYear: number | null) => void;

const NOTHING: Found = { card: null, parentYear: null };

/** Reads what the catalogue says of each title. The files don't depend on it: a failure only costs the heading. */
export async function readSectionCards(
  refs: readonly string[],
  locale: LocaleCode,
  signal: AbortSignal,
  report: Report,
): Promise<void> {
  for (const ref of refs) {
    if (signal.aborted) return;
    try {
      const { card, parentYear } = await readCard(ref, locale, signal);
      // Checked again, because the signal may have been aborted during the read.
      if (!signal.aborted) report(ref, card, parentYear);
    } catch (error) {
      // An abort error skips this ref without a report, as a cancelled read says nothing about the
      // title.
      if (signal.aborted || isAbortError(error)) continue;
      logger.warn('HandoffScreen', 'card read failed', { error });
      report(ref, null, null);
    }
  }
}

async function readCard(ref: string, locale: LocaleCode, signal: AbortSignal): Promise<Found> {
  const kind = catalogKindFromRef(ref);
  // Unknown refs and people give an empty result without a request; it is still reported.
  if (!kind || kind === 'person') return NOTHING;
  const answer = await fetchCatalogRecord(kind, ref, locale, { signal });
  if (answer.kind !== 'ok') return NOTHING;
  const record = answer.data;
  // Only some records have a parentSeries; a missing parent or year ends up as null.
  const parentYear = 'parentSeries' in record ? record.parentSeries?.year : null;
  return { card: record.summary.card, parentYear: parentYear ?? null };
}
