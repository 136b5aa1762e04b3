import { PixelRatio } from 'react-native';

import type { ImageRecord, ImageRung } from './imageRecord';

/** Of a picture's sized variants, its ladder, the smallest that is sharp enough for its box is loaded. */

export type Fit = 'cover' | 'contain' | 'fill' | 'none' | 'scale-down';

type Size = { width: number | null; height: number | null };

export function fillsBox(fit: Fit = 'cover'): boolean {
  return fit === 'cover' || fit === 'fill';
}

export function drawableImage(image: ImageRecord | null | undefined): ImageRecord | null {
  return image?.url.trim() ? image : null;
}

/** The usable variants, smallest first. */
export function ladderOf(image: Pick<ImageRecord, 'srcset'>): ImageRung[] {
  return (image.srcset ?? [])
    .filter(({ url, width }) => url !== '' && width > 0)
    .sort((a, b) => a.width - b.width);
}

/** Device pixels of width that the picture needs to look sharp in the box. */
export function requiredPixelWidth(
  image: Size,
  boxWidth: number,
  boxHeight: number | null | undefined,
  pixelRatio: number,
  fit: Fit = 'cover',
): number {
  const aspect =
    image.width && image.height && image.width > 0 && image.height > 0 ? image.width / image.height : null;
  let width = boxWidth;
  if (aspect !== null && boxHeight && boxHeight > 0) {
    const fitted = boxHeight * aspect;
    width = fillsBox(fit) ? Math.max(boxWidth, fitted) : Math.min(boxWidth, fitted);
  }
  return Math.ceil(width * pixelRatio);
}

function baseRung(ladder: readonly ImageRung[], required: number): ImageRung | undefined {
  return ladder.find(({ width }) => width >= required) ?? ladder.at(-1);
}

export function pickRungUrl(image: ImageRecord, required: number): string {
  return baseRung(ladderOf(image), required)?.url ?? image.url;
}

export function ladderUrlFor(
  image: ImageRecord | null | undefined,
  boxWidth: number,
  boxHeight?: number | null,
  fit: Fit = 'cover',
): string | null {
  return image
    ? pickRungUrl(image, requiredPixelWidth(image, boxWidth, boxHeight, PixelRatio.get(), fit))
    : null;
}

/**
 * What to load after `failed` didn't: the next larger variant, then the plain picture, neither wider than twice the
 * need. A smaller one would look blurred for good. Null when nothing is left.
 */
export function nextLoadable(
  ladder: readonly ImageRung[],
  image: ImageRecord,
  required: number,
  failed: ReadonlySet<string>,
): string | null {
  const baseUrl = baseRung(ladder, required)?.url ?? image.url;
  if (!failed.has(baseUrl)) return baseUrl;
  const baseWidth = ladder.find(({ url }) => url === baseUrl)?.width ?? Infinity;
  const fits = (width: number) => width > baseWidth && width <= 2 * required;

  const larger = ladder.find(({ url, width }) => fits(width) && !failed.has(url));
  if (larger) return larger.url;
  const plainIsNew = !failed.has(image.url) && !ladder.some(({ url }) => url === image.url);
  return image.width !== null && fits(image.width) && plainIsNew ? image.url : null;
}

export function ladderPlaceholder(image: ImageRecord | null | undefined): { thumbhash: string } | undefined {
  return image?.thumbhash ? { thumbhash: image.thumbhash } : undefined;
}
