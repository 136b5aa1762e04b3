/*
 * Checks that withNamesInOrder isolates names inside Arabic text and leaves an English sentence
 * unchanged.
 */
import { isolated } from '../../i18n/isolated';
import { withNamesInOrder } from './BodyText';

const NAMES = ['@Faust (1926)', '@late-show'];

/**
 * Marks each name where it first occurs, with an exclusive end. Both names must be in the body,
 * since indexOf gives -1 otherwise.
 */
function link(body: string) {
  const references = NAMES.map((rawText) => {
    const startOffset = body.indexOf(rawText);
    return { kind: 'TITLE', rawText, startOffset, endOffset: startOffset + rawText.length };
  });
  return withNamesInOrder(body, references);
}

test('names keep their own direction among Arabic words only', () => {
  const [film = '', member = ''] = NAMES;
  const arabic = (one: string, other: string) => `شاهدت ${one} مع ${other} أمس.`;
  expect(link(arabic(film, member))).toBe(arabic(isolated(film), isolated(member)));

  const english = `I saw ${film} with ${member}.`;
  expect(link(english)).toBe(english);
});
