import type { CommunityMentionChip } from '../../model/rules/mentions';
import { settleMentionEdit } from './fieldEdit';

const chip = (rawText: string): CommunityMentionChip => ({ scope: 'TITLES', targetId: 'mv_1', rawText });
const ALIEN = chip('@Alien (1979)');

test.each([
  ['typing behind a mention', 'See @Alien (1979)', 'See @Alien (1979)!', 'See @Alien (1979)!', 18, 1],
  ['typing into a mention', 'See @Alien (1979) now', 'See @Alixen (1979) now', 'See x now', 5, 0],
  ['a backspace at its end', 'See @Alien (1979)', 'See @Alien (1979', 'See ', 4, 0],
  ['selecting over its border', 'See @Alien (1979) now', 'See @Alien (19ow', 'See ow', 4, 0],
  ['an at sign before it', '@Alien (1979)', '@@Alien (1979)', '@@Alien (1979)', 1, 1],
  ['the at sign before it goes', '@@Alien (1979)', '@Alien (1979)', '@Alien (1979)', 0, 1],
  ['a corrected word', 'teh end', 'the end', 'the end', 3, 1],
])('%s', (_, before, typed, value, caret, chips) => {
  const settled = settleMentionEdit(before, typed, [ALIEN]);
  expect([settled.value, settled.caret, settled.chips.length]).toEqual([value, caret, chips]);
});

test('of two equal mentions, the one that was cut goes alone', () => {
  const settled = settleMentionEdit('@A @A', '@A @', [chip('@A'), chip('@A')]);
  expect([settled.value, settled.chips.length]).toEqual(['@A ', 1]);
});
