import type { LocaleCode } from '../../i18n/locales';
import type { LegalDocument, LegalText } from './legalDocuments';

/** The document in the reader's language, else in English. */
export function pickLegalText(
  { locales }: Pick<LegalDocument, 'locales'>,
  locale: LocaleCode,
): { text: LegalText; locale: LocaleCode } | null {
  for (const candidate of [locale, 'en'] as const) {
    const text = locales[candidate];
    if (text) return { text, locale: candidate };
  }
  return null;
}

export type LegalSpan =
  { kind: 'text'; text: string; href?: undefined } | { kind: 'email' | 'url'; text: string; href: string };

const EMAIL = /[A-Za-z0-9._%+-]+@[A-Za-z0-9-]+(?:\.[A-Za-z0-9-]+)*\.[A-Za-z]{2,}/;
/** An address ends at white space, at a quotation mark and at the marks of scripts that put no space after them. */
const URL = /https:\/\/[^\s<>"'“”‘’«»「」『』。、，．：；！？،؛؟।]+/;
const LINKS = new RegExp(`${EMAIL.source}|${URL.source}`, 'g');

/** A text as runs, of which the addresses can be pressed. Joined, they are the text again. */
export function legalSpans(text: string): LegalSpan[] {
  const spans: LegalSpan[] = [];
  let done = 0;
  const addTextUntil = (end: number) => {
    if (end > done) spans.push({ kind: 'text', text: text.slice(done, end) });
  };

  for (const { 0: match, index } of text.matchAll(LINKS)) {
    const link = withoutTail(match);
    if (link === '' || link === 'https://') continue;
    addTextUntil(index);
    spans.push(
      link.startsWith('https://')
        ? { kind: 'url', text: link, href: link }
        : { kind: 'email', text: link, href: `mailto:${link}` },
    );
    done = index + link.length;
  }
  addTextUntil(text.length);
  return spans;
}

/** What belongs to the sentence around an address, not to the address. */
function withoutTail(match: string): string {
  let link = match;
  while (/[.,;:!?]$/.test(link) || closesTooMuch(link, '(', ')') || closesTooMuch(link, '[', ']')) {
    link = link.slice(0, -1);
  }
  return link;
}

function closesTooMuch(link: string, opening: string, closing: string): boolean {
  return link.endsWith(closing) && link.split(opening).length < link.split(closing).length;
}
