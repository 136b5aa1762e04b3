import { CAST_GRID, CAST_SECTION_KEY_CREW_JOBS, REPLY_PEEK_SNIPPET_CHARS } from './surfaces';

/** The cast and the key crew; a title without a cast shows its whole crew. */
export function castSectionPeople<Actor, Crew extends { job?: string | null }>(
  cast: readonly Actor[],
  crew: readonly Crew[],
): (Actor | Crew)[] {
  if (cast.length === 0) return [...crew];
  const keyCrew = crew.filter(({ job }) => CAST_SECTION_KEY_CREW_JOBS.includes((job ?? '').toLowerCase()));
  return [...cast, ...keyCrew];
}

/** How many tiles fill whole rows: an unfinished last row would look like an end. */
export function castGridVisibleCount(
  people: number,
  columns: number,
  rows: number = columns <= 4 ? CAST_GRID.rows.phone : CAST_GRID.rows.wide,
): number {
  if (columns <= 0 || people < columns) return people;
  return Math.max(1, Math.floor(Math.min(people, columns * rows) / columns)) * columns;
}

const ORPHANED_HALF = /[\uD800-\uDBFF]$/;

export function replyPeekSnippet(
  text: string | null | undefined,
  max: number = REPLY_PEEK_SNIPPET_CHARS,
): string {
  const line = (text ?? '').replace(/\s+/g, ' ').trim();
  if (line.length <= max) return line;
  // A cut through an emoji leaves half of it, which draws as a box.
  return `${line
    .slice(0, max - 1)
    .replace(ORPHANED_HALF, '')
    .trimEnd()}…`;
}

export function memberHeaderSecondaryLine(
  member: { bio?: string | null; displayName?: string | null },
  shownName: string,
): { kind: 'bio' | 'name'; text: string } | null {
  const bio = member.bio?.trim();
  if (bio) return { kind: 'bio', text: bio };
  const name = member.displayName?.trim();
  return name && name !== shownName ? { kind: 'name', text: name } : null;
}
