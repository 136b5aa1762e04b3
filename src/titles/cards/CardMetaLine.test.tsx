import { render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';

import { colorsFor } from '../../design/theme/palettes';
import { CardMetaLine, cardScoreColor } from './CardMetaLine';

const colors = colorsFor('dark');
type Props = ComponentProps<typeof CardMetaLine>;

const film = { type: 'MOVIE', year: 2008, score: 8.4, maxScore: 10, scoreSource: 'IMDB' } as const;
const episode = { type: 'EPISODE', seasonNumber: 2, episodeNumber: 3, year: 2013 } as const;
const week = { weekMeta: true, suppressEpisodeTag: true };

test.each<[string, Props['card'], Partial<Props>]>([
  ['Movie|·|2008|·|IMDb|8.4', film, {}],
  ['Movie|·|2008|·|8.4', film, { hideScoreLabel: true }],
  ['Movie|·|2008|IMDb|8.4', film, { lines: 2, split: 'score' }],
  ['Movie|2008|·|IMDb|8.4', film, { lines: 2 }],
  ['S2:E3|·|2013', episode, {}],
  ['2013', episode, { suppressEpisodeTag: true }],
  ['Season 4|·|2013', { type: 'SEASON', seriesTitle: 'Judex', seasonNumber: 4, year: 2013 }, {}],
  ['TV|·|2013', { type: 'SEASON', seasonNumber: 4, year: 2013 }, {}],
  [
    '\u2068Mar 12\u2069 · \u20682 new episodes\u2069',
    { type: 'EPISODE', homePublishedAt: '2024-03-12T23:30:00Z', homeNewEpisodeCount: 2 },
    week,
  ],
  ['2 new episodes', { type: 'EPISODE', homePublishedAt: 'soon', homeNewEpisodeCount: 2 }, week],
  ['Mar 12', { type: 'EPISODE', homePublishedAt: '2024-03-12T23:30:00Z', homeNewEpisodeCount: 0.5 }, week],
])('%s', (line, card, props) => {
  render(<CardMetaLine card={card} locale="en" colors={colors} {...props} />);
  const texts = screen.getAllByText(/./).map((node) => [node.props.children].flat().join(''));
  expect(texts.join('|')).toBe(line);
});

test.each([
  [8.8, 10, colors.ratingGold],
  [88, 100, colors.ratingGold],
  [7, 10, colors.ratingGreen],
  [6.9, 10, null],
  [7, 0, null],
])('a score of %s out of %s is tinted %s', (score, max, color) => {
  expect(cardScoreColor(score, max, colors)).toBe(color);
});
