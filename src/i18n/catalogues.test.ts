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

function texts(tree: MessageTree, path = ''): [key: string, text: string][] {
  return Object.entries(tree).flatMap(([name, node]) =>
    typeof node === 'string' ? [[path + name, node]] : texts(node, `${path}${name}.`),
  );
}

/** What a caller must pass, and the exact numbers that have a wording of their own. */
function parameters(text: string): string {
  const found = [...text.matchAll(/(?<![,}] (?:one|two|few|many|other) )\{(\w+)(?=\}|, plural,)|=\d+/g)].map(
    ([whole, name]) => name ?? whole,
  );
  return [...new Set(found)].sort().join(' ');
}

const written = SUPPORTED_LOCALES.filter((locale) => Object.keys(messages[locale]).length > 0);

describe.each(written)('%s', (locale) => {
  const own = texts(messages[locale]);

  // A catalogue grows by whole namespaces.
  test('has the English keys in their order, and asks for the same parameters', () => {
    const english = texts(messages.en).filter(([key]) => (key.split('.')[0] ?? '') in messages[locale]);
    const wanted = english.map(([key, text]) => `${key}: ${parameters(text)}`);
    expect(own.map(([key, text]) => `${key}: ${parameters(text)}`)).toEqual(wanted);
  });

  test('writes each plural in all the forms that the language has', () => {
    const wrong = own.filter(([, text]) => {
      if (!text.includes(', plural,')) return false;
      const forms = [...text.matchAll(/(?<=[\s}])(zero|one|two|few|many|other) \{/g)].map(([, form]) => form);
      return !new RegExp(`^${FORMS[locale]}$`).test(forms.join(' '));
    });
    expect(wrong).toEqual([]);
  });

  test('has composed characters, and no empty, broken or padded lines', () => {
    expect(own.filter(([, text]) => text !== text.normalize('NFC').trim() || !/^.+$/.test(text))).toEqual([]);
  });
});
