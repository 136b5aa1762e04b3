/*
 * Turns a catalog reference into the one line that names the reported title. The hook reads a
 * single card and makes the label inside the read, so what it keeps is the finished text and not
 * the card. A card that is missing and a read that failed both give a null label.
 */
import type { CatalogRef } from '../../core/catalogRefs';
import { useRead } from '../../core/state/useRead';
import { useSharedRetry } from '../../design/sharedRetry';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogCard } from '../../titles/types';
import { fetchCatalogCards } from './catalogCards';

/** The reported title by name: "The Kingdom S1:E2", "The Kingdom Season 1", "Nosferatu (1922)". */
export function reportSubjectLabel(card: CatalogCard, locale: LocaleCode): string {
  const { type, title, seriesTitle, year, seasonNumber: season, episodeNumber: episode } = card;
  const isKnown = (value: number | null | undefined) => value !== null && value !== undefined;
  // Zero counts as known, so season 0 still gets its code. If one of the three parts is missing,
  // the episode falls through to its own title and year.
  if (type === 'EPISODE' && seriesTitle && isKnown(season) && isKnown(episode)) {
    return `${seriesTitle} ${t(locale, 'catalog.unit.episodeCode', { season, episode })}`;
  }
  if (type === 'SEASON' && isKnown(season)) {
    return `${seriesTitle ?? title} ${t(locale, 'catalog.unit.seasonNumber', { season })}`;
  }
  return year ? `${title} (${year})` : title;
}

/** What is being reported: loading, its name, or null where nobody can say. */
export function useReportSubject(
  contentRef: CatalogRef | null,
  locale: LocaleCode,
  logNamespace: string,
): { loading: boolean; label: string | null } {
  const { phase, value, retry } = useRead(
    contentRef,
    async (signal) => {
      const [card] = await fetchCatalogCards([contentRef ?? ''], locale, { signal });
      return card ? reportSubjectLabel(card, locale) : null;
    },
    { again: locale, warning: { namespace: logNamespace, message: 'the reported title could not be read' } },
  );
  // Without a connection, no title is found.
  useSharedRetry(phase !== 'loading' && value === null ? retry : undefined);
  // Without a reference nothing counts as loading, whatever the phase says.
  return { loading: contentRef !== null && phase === 'loading', label: phase === 'ready' ? value : null };
}
