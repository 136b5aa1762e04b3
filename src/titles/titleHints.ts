import { titlesAhead } from '../chrome/screen/titlesAhead';
import { goForward } from '../navigation/verbs';
import { readable } from './links';

const MAX_HINTS = 50;

/** Remembers a card's title, so that its page has a name before the record is there. */
export function noteRecordTitle(href: string, title: string | null | undefined): void {
  const trimmed = title?.trim();
  const segment = href.split(/[?#]/, 1)[0]?.split('/').filter(Boolean).at(-1);
  if (!trimmed || !segment) return;
  const key = readable(segment);
  const titles = titlesAhead.now;
  titles.delete(key);
  titles.set(key, trimmed);
  const [oldest] = titles.keys();
  if (titles.size > MAX_HINTS && oldest !== undefined) titles.delete(oldest);
}

export function recordTitleHint(ref: string | null | undefined): string | null {
  return (ref && titlesAhead.now.get(readable(ref))) || null;
}

/** The road from a card to its record's page. */
export function goToRecord(
  router: Parameters<typeof goForward>[0],
  href: string,
  title: string | null | undefined,
): boolean {
  noteRecordTitle(href, title);
  return goForward(router, href);
}
