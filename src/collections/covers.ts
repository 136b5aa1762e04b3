import type { ImageRecord } from '../design/images/imageRecord';
import type { CollectionRecord } from './records';

/** A collection's cover is made of the posters of what it holds. */

export type CollectionCoverTiles = {
  kind: 'empty' | 'single' | 'duo' | 'trio' | 'mosaic';
  /** As many as the kind says. */
  posters: ImageRecord[];
};

type Poster = ImageRecord | string | null | undefined;

const KINDS = ['empty', 'single', 'duo', 'trio', 'mosaic'] as const;

export function collectionCoverSource({
  coverPosters,
  coverPosterUrls,
}: Pick<CollectionRecord, 'coverPosters' | 'coverPosterUrls'>): readonly Poster[] {
  return coverPosters ?? coverPosterUrls ?? [];
}

export function collectionCoverArtTiles(posters: readonly Poster[]): CollectionCoverTiles {
  const distinct = new Map<string, ImageRecord>();
  for (const poster of posters) {
    const record = typeof poster === 'string' ? { url: poster, width: null, height: null } : poster;
    const url = typeof record?.url === 'string' ? record.url.trim() : '';
    if (record && url && !distinct.has(url)) distinct.set(url, { ...record, url });
  }
  const drawn = [...distinct.values()].slice(0, KINDS.length - 1);
  return { kind: KINDS[drawn.length] ?? 'empty', posters: drawn };
}
