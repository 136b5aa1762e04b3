/*
 * Renders the skeleton for pairs of shape and target and compares its blocks, from top to bottom,
 * with an expected line of text. A section that is moved, added or dropped in the skeleton shows
 * up as a changed line.
 */
import { render, screen } from '@testing-library/react-native';

import { InApp } from '../../../../tools/jest/inApp';
import type { RecordTarget } from '../posture';
import { episodeHeroGhostHeight, RecordSkeleton, type RecordSkeletonShape } from './RecordSkeleton';

/** The blocks from the top; a number says how many buttons or discs stand there. */
function blocks(shape: RecordSkeletonShape, target: RecordTarget): string {
  render(<RecordSkeleton shape={shape} target={target} />, { wrapper: InApp });
  // The skeleton is hidden from accessibility, and the query would skip it without
  // `includeHiddenElements`.
  const ids = screen
    .getAllByTestId(/^(record-skeleton-|appears-in-ghost)/, { includeHiddenElements: true })
    .map((block) => String(block.props.testID).replace('record-skeleton-', ''));
  const count = (name: string) => ids.filter((id) => id === name).length;
  // Anchored at both ends, so ids outside this list, such as those of the poster or the heading,
  // stay out of the result.
  const parts =
    /^(backdrop-box|episode-hero|still-box|series-line|facts|cta|episode-nav|neighbours|disc|trailer|episode-cards|tavorina-\w+|ratings|discussion|appears-in-ghost|episodes|cast)$/;
  // A Set keeps the order of first appearance, which is the order on the page. Two buttons leave
  // one 'cta' here, and `count` goes back to the full list to make it 'cta 2'.
  return [...new Set(ids)]
    .filter((id) => parts.test(id))
    .map((id) => (id === 'cta' || id === 'disc' ? `${id} ${count(id)}` : id))
    .join(', ');
}

test.each([
  [
    'title',
    'android-lumora',
    'backdrop-box, facts, cta 2, disc 4, ratings, appears-in-ghost, discussion, cast',
  ],
  [
    'series',
    'android-lumora',
    'backdrop-box, facts, cta 2, disc 4, ratings, discussion, appears-in-ghost, cast',
  ],
  [
    'season',
    'android-lumora',
    'backdrop-box, series-line, facts, cta 1, neighbours, disc 4, ratings, appears-in-ghost, episodes, cast',
  ],
  ['episode', 'android-lumora', 'episode-hero, cta 2, episode-cards, cast'],
  [
    'title',
    'android-direct',
    'backdrop-box, facts, cta 2, disc 5, trailer, ratings, appears-in-ghost, discussion, cast',
  ],
  [
    'episode',
    'tavorina',
    'still-box, series-line, facts, episode-nav, disc 5, tavorina-guide, discussion, cast',
  ],
] as const)('while a %s loads on %s', (shape, target, expected) => {
  expect(blocks(shape, target)).toBe(expected);
});

test('an episode reaches up under the header', () => {
  // The inset is added once: 24 more above gives 24 more in height, from 76 to 100.
  expect([episodeHeroGhostHeight(0), episodeHeroGhostHeight(24)]).toEqual([76, 100]);
});
