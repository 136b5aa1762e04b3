/** A part of a line that keeps its own reading direction, whatever stands beside it. */
export function isolated(text: string): string {
  return `\u2068${text}\u2069`;
}
