/** Their pages only say that they are coming, so nothing leads there. Whoever builds one takes its line away. */
const COMING: ReadonlySet<string> = new Set();

export function isBuilt(route: string): boolean {
  return !COMING.has(route);
}
