/*
 * Pure helpers that shape catalogue listings for display: they tell whether another page follows,
 * group episodes, split credits and choose message keys. The label functions return keys, some
 * with parameters, rather than finished text, so the language is settled where they are rendered.
 * Where one returns null, no key fits and the caller has to fall back on something else.
 */
import type { CatalogCredit } from './types';

/** A text of the message catalogue that the caller renders in its own language. */
export type Rendering = { key: string; params?: Record<string, string | number> };

export function hasMoreCatalogPages(page: { nextCursor?: string | null } | null | undefined): boolean {
  return typeof page?.nextCursor === 'string' && page.nextCursor !== '';
}

/** Runs of the same season, as sent: a season that comes back later opens a group of its own. */
export function groupEpisodesBySeason<T>(
  items: readonly T[],
  seasonOf: (item: T) => number | null | undefined,
): { seasonNumber: number | null; episodes: T[] }[] {
  const groups: { seasonNumber: number | null; episodes: T[] }[] = [];
  for (const item of items) {
    // Undefined must become null here. For the first item `current?.seasonNumber` is undefined
    // too, and a match would push onto a group that doesn't exist.
    const seasonNumber = seasonOf(item) ?? null;
    const current = groups.at(-1);
    if (current?.seasonNumber === seasonNumber) current.episodes.push(item);
    else groups.push({ seasonNumber, episodes: [item] });
  }
  return groups;
}

/**
 * Just the exact type 'CAST' counts as cast. Any other value lands in crew, so no credit is lost,
 * and both lists keep the order received.
 */
export function splitCatalogCredits(credits: readonly CatalogCredit[]) {
  return {
    cast: credits.filter(({ creditType }) => creditType === 'CAST'),
    crew: credits.filter(({ creditType }) => creditType !== 'CAST'),
  };
}

const DEPARTMENT_KEYS = new Map([
  ['acting', 'catalog.credits.department.acting'],
  ['directing', 'catalog.credits.department.directing'],
  ['writing', 'catalog.credits.department.writing'],
  ['production', 'catalog.credits.department.production'],
  ['camera', 'catalog.credits.department.camera'],
  ['editing', 'catalog.credits.department.editing'],
  ['art', 'catalog.credits.department.art'],
  ['costume & make-up', 'catalog.credits.department.costumeMakeUp'],
  ['sound', 'catalog.credits.department.sound'],
  ['visual effects', 'catalog.credits.department.visualEffects'],
  ['lighting', 'catalog.credits.department.lighting'],
  ['crew', 'catalog.credits.department.crew'],
]);

/**
 * A shorter list than the one above: costume, visual effects, lighting and crew have no key here,
 * so their lookup gives null.
 */
const KNOWN_FOR_KEYS = new Map(
  ['acting', 'directing', 'writing', 'production', 'camera', 'sound', 'editing', 'art'].map((department) => [
    department,
    `catalog.person.knownFor.${department}`,
  ]),
);

/** Null for a department that has no text of its own: it is shown as sent. */
export function catalogDepartmentLabelKey(department: string | null | undefined): string | null {
  // ' Sound ' is looked up as `sound`, so case and outer spaces don't matter.
  return DEPARTMENT_KEYS.get(department?.trim().toLowerCase() ?? '') ?? null;
}

export function catalogKnownForLabelKey(department: string | null | undefined): string | null {
  return KNOWN_FOR_KEYS.get(department?.trim().toLowerCase() ?? '') ?? null;
}

export function catalogSeasonLabelKey(season: number | null | undefined): Rendering {
  if (season === null || season === undefined) return { key: 'catalog.section.episodes' };
  // Season 0 is the specials, not a missing season, so a plain truthiness test would mix the two
  // up.
  if (season === 0) return { key: 'catalog.unit.specials' };
  return { key: 'catalog.unit.seasonNumber', params: { season } };
}

export function catalogSeasonDisplayTitleKey(
  seriesTitle: string | null | undefined,
  season: number | null | undefined,
): Rendering | null {
  const series = typeof seriesTitle === 'string' ? seriesTitle.trim() : '';
  // A title needs both parts. Season 0 passes this check and gets the specials title, which
  // carries no number.
  if (series === '' || season === null || season === undefined) return null;
  return season === 0
    ? { key: 'catalog.season.specialsTitle', params: { series } }
    : { key: 'catalog.season.title', params: { series, season } };
}
