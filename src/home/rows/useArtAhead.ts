import { useEffect, useRef } from 'react';

import { prefetchAppImages } from '../../design/images/prefetch';
import { ladderUrlFor } from '../../design/images/sizeLadder';
import { sizeForWidth } from '../../design/tables/metrics';
import { portraitArtFor } from '../../titles/captions';
import { posterTileWidthFor } from '../../titles/cards/posterGrid';
import { TITLE_ROW_THUMB_WIDTH } from '../../titles/cards/TitleRow';
import type { HomeRow } from '../feed/homeRecords';

export const HOME_PREFETCH_ROWS = 2;
export const HOME_PREFETCH_ITEMS_PER_ROW = 4;

/** Fetches the art of what a person sees next: the first rows of a new page, and rows that join it. */
export function useArtAhead(
  rows: readonly HomeRow[],
  fetchedAt: number,
  width: number,
  poster: boolean,
): void {
  const seen = useRef({ fetchedAt, rowCount: rows.length });
  const artWidth =
    poster || sizeForWidth(width) !== 'mobile' ? posterTileWidthFor(width) : TITLE_ROW_THUMB_WIDTH;

  useEffect(() => {
    const before = seen.current;
    seen.current = { fetchedAt, rowCount: rows.length };
    const titles = rows.filter(({ kind }) => kind !== 'SPOTLIGHT' && kind !== 'COLLECTION');
    const wanted =
      fetchedAt !== before.fetchedAt
        ? titles.filter(({ items }) => items.length > 0).slice(0, HOME_PREFETCH_ROWS)
        : titles.filter((row) => rows.indexOf(row) >= before.rowCount);
    prefetchAppImages(
      wanted
        .flatMap(({ items }) => items.slice(0, HOME_PREFETCH_ITEMS_PER_ROW))
        .map((card) => ladderUrlFor(portraitArtFor(card), artWidth, artWidth * 1.5)),
    );
  }, [rows, fetchedAt, artWidth]);
}
