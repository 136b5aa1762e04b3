import { messages, type MessageTree } from './catalogues';
import { SUPPORTED_LOCALES, type LocaleCode } from './locales';

const ONE_FORM = 'other';
const TWO_FORMS = 'one other';
const FORMS: Readonly<Record<LocaleCode, string>> = {
  en: TWO_FORMS,
  zh: ONE_FORM,
  'zh-TW': ONE_FORM,
  es: TWO_FORMS,
  pt: TWO_FORMS,
  'pt-PT': TWO_FORMS,
  hi: TWO_FORMS,
  ar: 'zero one two few many other',
  ru: 'one few many other',
  ja: ONE_FORM,
  de: TWO_FORMS,
  ko: ONE_FORM,
  fr: 'one( many)? other',
  tr: TWO_FORMS,
  it: TWO_FORMS,
  vi: ONE_FORM,
  th: ONE_FORM,
};

/** Words that a language shares with English. A text may equal the English one only if it holds nothing else. */
const SHARED_WORDS = 'api basic enterprise pro ok sms push webhook min';
const OWN_WORDS: Partial<Record<LocaleCode, string>> = {
  es: 'auto legal miniseries no series spam spoiler tv video visible zoom',
  ar: 'you example com',
  de: 'browser code community details download downloads filter finale forum genre links moderation name offline optional pause premiere spam specials spoiler status support system tabs team text trailer video zoom',
  fr: 'auto badges bio catalogue collection collections contact description films forum genre important note notification notifications pause photo production source spam spoiler suggestions synopsis type version visible vote votes zoom',
  pt: 'bio downloads links post posts spam spoiler status trailers tv zoom',
  it: 'account bio community copyright file forum home no offline password post privacy spam spoiler team video zoom',
  tr: 'forum spam spoiler',
  'pt-PT': 'bio spam spoiler trailers zoom',
  vi: 'email spam video',
};

function texts(tree: MessageTree, path = ''): [key: string, text: string][] {
  return Object.entries(tree).flatMap(([name, node]) =>
    typeof node === 'string' ? [[path + name, node]] : texts(node, `${path}${name}.`),
  );
}

/**
 * What a text shows of its caller's, as often as it does, and the exact numbers that have a wording of their own.
 * A number that only picks the wording is left out: not every language has two.
 */
function parameters(text: string): string {
  const oneBranch = text.replace(/(?<=[,}] )(?:zero|one|two|few|many) \{(?:[^{}]|\{\w+\})*\}/g, '');
  const found = [...oneBranch.matchAll(/(?<! other )\{(\w+)(?=\}|, plural,.*#)|=\d+/g)].map(
    ([whole, name]) => name ?? whole,
  );
  return found.sort().join(' ');
}

/** Numbers that are never 1: limits of the app's own, seasons by their number, and lists where another text says 1. */
const NEVER_ONE = [
  'auth.twoFactor.trustDevice',
  'catalog.episode.seasonEpisodes',
  'community.staff.requests.olderThan',
  'legal.deleteAccount.grace.body',
  'legal.deleteAccount.grace.title',
  'library.collections.picker.full',
  'library.watchlist.sortIsBatchScoped',
  'settings.sessions.countSimple',
  'settings.trustedDevices.countSimple',
];

/** The words that a plural text has beside a number, but never beside a 1. */
function pluralWords(own: [key: string, text: string][]): string[] {
  const one = new Set<string>();
  const more = new Set<string>();
  for (const [, text] of own)
    for (const [, form, branch = ''] of text.matchAll(/(\w+) \{((?:[^{}]|\{\w+\})*)\}/g))
      for (const [, word = ''] of branch.matchAll(/(?:#|\{count\}) ([\p{L}\p{M}]+)/gu))
        (form === 'one' ? one : more).add(word);
  return one.size === 0 ? [] : [...more].filter((word) => !one.has(word));
}

function words(text: string): string[] {
  return text.replace(/\{\w+(, plural,)?|\w+ (?=\{)/g, '').match(/\p{L}{2,}/gu) ?? [];
}

describe.each(SUPPORTED_LOCALES)('%s', (locale) => {
  const own = texts(messages[locale]);

  test('has the English keys in their order, and asks for the same parameters', () => {
    const english = texts(messages.en);
    const wanted = english.map(([key, text]) => `${key}: ${parameters(text)}`);
    expect(own.map(([key, text]) => `${key}: ${parameters(text)}`)).toEqual(wanted);

    const inEnglish = new Map(english);
    const unknown = own.filter(([key, text]) =>
      [...text.matchAll(/\{\w+(?=, plural,)/g)].some(([opener]) => !inEnglish.get(key)?.includes(opener)),
    );
    expect(unknown).toEqual([]);
  });

  test('writes each plural in all the forms that the language has', () => {
    const wrong = own.filter(([, text]) => {
      if (!text.includes(', plural,')) return false;
      const forms = [...text.matchAll(/(?<=[\s}])(zero|one|two|few|many|other) \{/g)].map(([, form]) => form);
      return !new RegExp(`^${FORMS[locale]}$`).test(forms.join(' '));
    });
    expect(wrong).toEqual([]);
  });

  test('bends the words beside a number that can be 1', () => {
    const bent = pluralWords(own);
    const fixed = own.filter(([key, text]) => {
      const outside = text.replace(/\{\w+, plural,(?:[^{}]|\{(?:[^{}]|\{\w+\})*\})*\}/g, '');
      const beside = [...outside.matchAll(/\{\w+\}\+? ([\p{L}\p{M}]+)/gu)].map(([, word]) => word ?? '');
      return !NEVER_ONE.includes(key) && beside.some((word) => bent.includes(word));
    });
    expect(fixed).toEqual([]);
  });

  test('has composed characters and plain spaces, and no empty, broken or padded lines', () => {
    const clean = (text: string) => text === text.normalize('NFC').trim() && /^(?:\S| )+$/.test(text);
    expect(own.filter(([, text]) => !clean(text))).toEqual([]);
  });

  test('leaves nothing in English', () => {
    const known = `${SHARED_WORDS} ${OWN_WORDS[locale] ?? ''}`.split(' ');
    const english = new Map(texts(messages.en));
    const left = own.filter(
      ([key, text]) =>
        locale !== 'en' &&
        text === english.get(key) &&
        words(text).some((word) => !known.includes(word.toLowerCase())),
    );
    expect(left).toEqual([]);
  });
});
