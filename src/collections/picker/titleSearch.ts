/*
 * Turns typed text into found titles: the hook trims the text, waits for a pause, sends it, and
 * keeps one answer together with the words it belongs to. What it returns is worked out on each
 * render by comparing those words with the present ones, so an answer to other words isn't shown.
 * A failed request becomes an empty, degraded answer; a cancelled one changes nothing.
 */
import { useEffect, useState } from 'react';

import type { CatalogRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { factLine } from '../../design/factLine';
import { drawableImage } from '../../design/images/sizeLadder';
import type { ImageRecord } from '../../design/images/imageRecord';
import { cardTypeLabelKey } from '../../design/tables/metrics';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  CATALOG_SEARCH_QUERY_MIN_LENGTH,
  CATALOG_TYPEAHEAD_QUERY_MAX_LENGTH,
  suggestCatalogSearch,
} from '../../titles/discovery/discovery';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { catalogKindForPublicId } from '../../titles/records';

/**
 * Typing again within this time drops the waiting request, so a quick word is sent once.
 */
const PAUSE_MS = 300;
/**
 * Asked for before filtering: if 6 of 20 suggestions aren't titles, 14 hits remain.
 */
const HITS = 20;

/** A title that a search found. */
export type TitleHit = {
  publicId: CatalogRef;
  kind: ReturnType<typeof catalogKindForPublicId>;
  title: string;
  year: number | null;
  poster: ImageRecord | null;
  suggestion: CatalogSuggestion;
};

type Answer = { forQuery: string; degraded: boolean; hits: TitleHit[] };

export type TitleSearch = {
  /** As typed. */
  query: string;
  setQuery: (text: string) => void;
  trimmedQuery: string;
  /** Long enough to be sent. */
  searchable: boolean;
  /**
   * Also empty while pending or degraded, so look at those before telling anybody that nothing
   * matched.
   */
  hits: TitleHit[];
  /** The search itself is in trouble. */
  degraded: boolean;
  /**
   * True whenever no answer fits the present words, even if they are too short to be sent; check
   * `searchable` first.
   */
  pending: boolean;
};

/** Searches the catalogue's titles while somebody types. */
export function useTitleSearch(locale: LocaleCode): TitleSearch {
  const [query, setQuery] = useState('');
  // The last answer stays: typing back to its words shows it at once.
  const [held, setHeld] = useState<Answer | null>(null);
  const trimmedQuery = query.trim().slice(0, CATALOG_TYPEAHEAD_QUERY_MAX_LENGTH);
  const searchable = trimmedQuery.length >= CATALOG_SEARCH_QUERY_MIN_LENGTH;

  // The cleanup runs before the next search and on unmount: it stops the timer if that is still
  // waiting, and aborts the request if it is under way.
  useEffect(() => {
    if (!searchable) return;
    const token = new AbortController();
    const pause = setTimeout(async () => {
      const answer = await search(trimmedQuery, locale, token.signal);
      // Checked again because a request can finish, or fail for another reason, just as it is
      // cancelled; its answer must not replace a newer one.
      if (answer && !token.signal.aborted) setHeld(answer);
    }, PAUSE_MS);
    return () => {
      clearTimeout(pause);
      token.abort();
    };
  }, [query, trimmedQuery, searchable, locale]);

  // An answer for "star" still fits "star " after trimming, but not "stars", which is pending
  // until its own arrives.
  const answer = held?.forQuery === trimmedQuery ? held : null;
  return {
    query,
    setQuery,
    trimmedQuery,
    searchable,
    hits: answer?.hits ?? [],
    degraded: answer?.degraded ?? false,
    pending: answer === null,
  };
}

/**
 * Null means cancelled, and nothing else; other failures are logged and come back as degraded.
 */
async function search(forQuery: string, locale: LocaleCode, signal: AbortSignal): Promise<Answer | null> {
  try {
    const { suggestions, degraded } = await suggestCatalogSearch(forQuery, locale, HITS, { signal });
    // Drops empty entries, other kinds and blank ids, since the id becomes the row's key and the
    // staged ref.
    const titles = (suggestions ?? []).filter((entry) => entry?.kind === 'title' && entry.publicId?.trim());
    return { forQuery, degraded: degraded === true, hits: titles.map(titleHit) };
  } catch (error) {
    if (isAbortError(error)) return null;
    logger.warn('library', 'collection picker suggest failed', error);
    return { forQuery, degraded: true, hits: [] };
  }
}

/**
 * The kind is read from the id, and a missing year becomes null, the one value the rows test for.
 */
function titleHit(suggestion: CatalogSuggestion): TitleHit {
  return {
    publicId: suggestion.publicId,
    kind: catalogKindForPublicId(suggestion.publicId),
    title: suggestion.label,
    year: suggestion.year ?? null,
    poster: drawableImage(suggestion.poster),
    suggestion,
  };
}

/**
 * An empty line turns into null, so that a row leaves out its second line.
 */
export function titleHitMeta(locale: LocaleCode, { kind, year }: TitleHit): string | null {
  return factLine([kind && t(locale, cardTypeLabelKey(kind.toUpperCase())), year]) || null;
}

export function suggestionPoster({ poster }: CatalogSuggestion): ImageRecord | null {
  return poster ?? null;
}
