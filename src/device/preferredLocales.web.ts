import type { PreferredLocale } from './preferredLocales';

/** By the browser's plain list: the package also works out calendars, currencies and units, and takes its time. */
export function preferredLocales(): PreferredLocale[] {
  return navigator.languages.map((tag) => ({
    tag,
    language: tag.split('-')[0] ?? null,
    region: /-([A-Z]{2})\b/.exec(tag)?.[1] ?? null,
  }));
}
