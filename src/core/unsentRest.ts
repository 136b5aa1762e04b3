/** What somebody typed on while their text was being sent. */
export function unsentRest(sent: string, now: string): string {
  return now.startsWith(sent) ? now.slice(sent.length).trimStart() : now;
}
