/** A browser would break a date at its hyphens. */
export function keptWhole(text: string): string {
  return text.replaceAll('-', '-\u2060');
}
