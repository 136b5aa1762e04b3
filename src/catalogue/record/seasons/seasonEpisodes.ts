/*
 * Reads a season's episodes one page after the other, as each request needs the cursor that came
 * with the page before. Cards are cut down to a few fields, and a flag tells whether the list is
 * complete.
 */
import { isAbortError } from '../../../core/errors';
import { logger } from '../../../core/logger';
import type { LocaleCode } from '../../../i18n/locales';
import { hasMoreCatalogPages } from '../../../titles/listings';
import { fetchCatalogEpisodes } from '../../../titles/records';
import type { CatalogCard } from '../../../titles/types';

export type SeasonEpisode = Pick<
  CatalogCard,
  'id' | 'canonicalPath' | 'title' | 'episodeNumber' | 'seasonNumber' | 'runtimeMinutes' | 'hasFile'
>;

/** `truncated`: the season has more episodes than were read. */
export type SeasonEpisodes = { episodes: SeasonEpisode[]; truncated: boolean };

const PAGE_SIZE = 50;
/**
 * With 50 to a page, one read asks for 500 episodes at most.
 */
const MOST_PAGES = 10;

/** The episodes of a season. What came before a failure is kept; without anything, the failure is the caller's. */
export async function readSeasonEpisodes(
  seasonRef: string,
  locale: LocaleCode,
  signal: AbortSignal,
): Promise<SeasonEpisodes> {
  const episodes: SeasonEpisode[] = [];
  let cursor: string | null = null;
  try {
    for (let pages = 0; pages < MOST_PAGES; pages += 1) {
      const page = await fetchCatalogEpisodes(seasonRef, locale, { size: PAGE_SIZE, cursor }, { signal });
      // An answer other than ok on the first page gives an empty list with truncated false; on the
      // third, the first two pages are kept with true.
      if (page.kind !== 'ok') return { episodes, truncated: pages > 0 };
      episodes.push(...page.data.items.map(({ summary }) => episodeOf(summary.card)));
      if (!hasMoreCatalogPages(page.data)) return { episodes, truncated: false };
      cursor = page.data.nextCursor ?? null;
    }
  } catch (error) {
    // An abort is passed on even after some pages, so a cancelled read does not pass for a partial
    // one.
    if (isAbortError(error)) throw error;
    logger.warn('SeasonEpisodeList', 'season episodes read failed', error);
    if (episodes.length === 0) throw error;
  }
  // Reached when the tenth page has more after it, or when an error came after some episodes.
  return { episodes, truncated: true };
}

function episodeOf({
  id,
  canonicalPath,
  title,
  episodeNumber,
  seasonNumber,
  runtimeMinutes,
  hasFile,
}: CatalogCard): SeasonEpisode {
  return { id, canonicalPath, title, episodeNumber, seasonNumber, runtimeMinutes, hasFile };
}
