/** A link may name several titles; nobody needs more of them than this. */
export const HANDOFF_REFS_CEILING = 500;

/** The references of a hand-off route, as they were written. */
export function parseHandoffRefs(value: string | null | undefined): string[] {
  return (value ?? '')
    .split(',')
    .map((piece) => piece.trim())
    .filter((piece) => piece !== '')
    .slice(0, HANDOFF_REFS_CEILING);
}
