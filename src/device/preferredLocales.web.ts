/** By the browser's plain list: the package also works out calendars, currencies and units, and takes its time. */
export function preferredLocales(): { tag: string | null; language: string | null }[] {
  return navigator.languages.map((tag) => ({ tag, language: tag.split('-')[0] ?? null }));
}
