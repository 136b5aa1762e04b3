/*
 * Opens trailers, builds their addresses and picks the video size for a connection. Opening tries
 * the YouTube app first and the web page second, and reports the outcome as a boolean. The size is
 * chosen by turning the network information into a target height and taking the rendition closest
 * to it.
 */
import { settings } from '../../../core/app/settings';
import { logger } from '../../../core/logger';
import { link } from '../../../core/narrow';
import { canOpenLink, openLink } from '../../../device/openLink';
import type { CatalogTrailer } from '../../../titles/types';

export const TRAILER_DEFAULT_HEIGHT = 720;
export const TRAILER_CONSTRAINED_HEIGHT = 360;
export const YOUTUBE_EMBED_ORIGIN = `https://${settings.hosts.youtubeEmbed}`;

export type TrailerRendition = { height?: number | null };

export type TrailerNetworkInfo = {
  saveData?: boolean;
  effectiveType?: string;
  downlinkMbps?: number;
  wifi?: boolean;
  cellularGeneration?: string | null;
};

/** True when the video's app or its web page opened. */
export async function openYouTubeTrailer({ youtubeKey, watchUrl }: CatalogTrailer): Promise<boolean> {
  const appLink = youtubeAppUrl(youtubeKey, 'android');
  try {
    // When the app can't be opened, or the attempt throws, control falls through to the web page
    // below.
    if (await canOpenLink(appLink)) {
      await openLink(appLink);
      return true;
    }
  } catch (error) {
    logger.warn('YouTubeTrailer', 'YouTube app hand-off failed; falling back to the watch URL', error);
  }
  try {
    const page = link(watchUrl, 'https://');
    // Thrown so that a missing address takes the same path as a failed opening: logged, then
    // reported as `false`.
    if (!page) throw new TypeError('a trailer has no address on the web');
    await openLink(page);
    return true;
  } catch (error) {
    logger.warn('YouTubeTrailer', 'trailer open failed', error);
    return false;
  }
}

/**
 * Every platform other than "ios" gets the `vnd.youtube:` form. The key is encoded, so characters
 * like "&" or "/" can't change the address.
 */
export function youtubeAppUrl(key: string, platform: string): string {
  const video = encodeURIComponent(key);
  return platform === 'ios' ? `youtube://${settings.hosts.youtube}/watch?v=${video}` : `vnd.youtube:${video}`;
}

/**
 * The origin is left out when it is absent or empty, and encoded otherwise because it contains
 * "://".
 */
export function youtubeEmbedUrl(key: string, origin?: string): string {
  const player = `${YOUTUBE_EMBED_ORIGIN}/embed/${encodeURIComponent(key)}`;
  const options = 'autoplay=1&modestbranding=1&rel=0&iv_load_policy=3&playsinline=1';
  return `${player}?${options}${origin ? `&origin=${encodeURIComponent(origin)}` : ''}`;
}

export function youtubePosterUrl(key: string): string {
  return `https://${settings.hosts.youtubePosters}/vi/${encodeURIComponent(key)}/hqdefault.jpg`;
}

export function trailerPath(id: string): string {
  return `/catalog/trailers/${encodeURIComponent(id)}`;
}

export function isConstrainedTrailerNetwork(info: TrailerNetworkInfo): boolean {
  // Unknown values count as unconstrained: a missing downlink is infinite and a missing type
  // matches none of the slow ones.
  const { saveData, effectiveType = '', downlinkMbps = Infinity, wifi, cellularGeneration } = info;
  // These signs count even over Wi-Fi. A downlink of 1.9 is constrained, one of exactly 2 is not.
  if (saveData || ['slow-2g', '2g', '3g'].includes(effectiveType) || downlinkMbps < 2) return true;
  // The cellular generation matters only off Wi-Fi, so a phone with "3g" that is on Wi-Fi still
  // gets the usual size.
  return !wifi && ['2g', '3g'].includes(cellularGeneration ?? '');
}

/** The size nearest to what the connection carries; of two equally near ones the smaller. */
export function pickTrailerRendition<T extends TrailerRendition>(
  renditions: readonly T[],
  info: TrailerNetworkInfo,
): T | undefined {
  const target = isConstrainedTrailerNetwork(info) ? TRAILER_CONSTRAINED_HEIGHT : TRAILER_DEFAULT_HEIGHT;
  // Renditions without a numeric height have no distance to compare, so they are left out of the
  // ranking.
  const sized = renditions.flatMap((rendition) =>
    typeof rendition.height === 'number' ? [{ rendition, height: rendition.height }] : [],
  );
  const distance = (height: number) => Math.abs(height - target);
  // Sorts the new array, so the caller's order stays untouched. For a target of 720, 900 and 540
  // tie at 180 and the second comparison puts 540 first.
  sized.sort((a, b) => distance(a.height) - distance(b.height) || a.height - b.height);
  // Without any known height the first rendition is taken as listed; an empty list gives
  // undefined.
  return sized[0]?.rendition ?? renditions[0];
}

/**
 * A missing list gives false, and renditions of unknown height don't count towards the two.
 */
export function trailerHasQualityChoice(renditions: readonly TrailerRendition[] | null | undefined): boolean {
  return (renditions ?? []).filter(({ height }) => typeof height === 'number').length >= 2;
}
