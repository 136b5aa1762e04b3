import type { LocaleCode } from '../../i18n/locales';
import { CATALOG_ROUTE_SEGMENTS, catalogRecordRoute } from '../../titles/links';

const SEGMENTS: Readonly<Record<string, (typeof CATALOG_ROUTE_SEGMENTS)[number]>> = {
  SERIES: 'series',
  MINI_SERIES: 'series',
  SPECIAL: 'series',
  SEASON: 'season',
  EPISODE: 'episode',
  PERSON: 'person',
};

/** The page of a hit. Two slashes at the start would lead out of the app. */
export function recordHref(
  locale: LocaleCode,
  { type, publicId, canonicalPath }: { type?: string; publicId: string; canonicalPath?: string | null },
): string {
  if (canonicalPath && /^\/(?!\/)/.test(canonicalPath)) return catalogRecordRoute(locale, canonicalPath);
  return `/${locale}/${SEGMENTS[type ?? ''] ?? 'movie'}/${encodeURIComponent(publicId)}`;
}
