/*
 * Checks who gets a tile in the cast and crew section, in what order and under which label, and
 * where a press leads. People are read back through the accessibility labels of their tiles, which
 * hold name and role together.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { InApp } from '../../../../tools/jest/inApp';
import { appRouter } from '../../../navigation/routerBinding';
import type { CatalogCredit } from '../../../titles/types';
import { CastCrewSection } from './CastSection';

const credit = (name: string, more: Partial<CatalogCredit> = {}): CatalogCredit => ({
  id: `pn_${name}`,
  name,
  canonicalPath: `/person/pn_${name}`,
  ...more,
});
const cast = (count: number) =>
  Array.from({ length: count }, (_, index) => credit(`Actor ${index}`, { character: 'Guest', job: 'Actor' }));
/**
 * Lotte counts as key crew and Karl does not, so he shows up only when there is no cast.
 */
const crew = [credit('Lotte', { job: 'Director' }), credit('Karl', { job: 'Electrician' })];

/**
 * Takes the label from whichever of the two props the rendered tile carries.
 */
const people = () =>
  screen
    .getAllByTestId(/^record-person-/)
    .map((tile) => tile.props['aria-label'] ?? tile.props.accessibilityLabel);

test.each([
  ['less than a row is shown whole', 2, 3],
  ['more ends with the row', 20, 7],
])('with a page of all credits, %s', (_, actors, shown) => {
  render(<CastCrewSection locale="en" cast={cast(actors)} crew={crew} seeAllHref="/en/all" />, {
    wrapper: InApp,
  });
  // Two actors and the director make 3, all shown. Twenty actors and the director make 21, of
  // which 7 are left.
  expect(people()).toHaveLength(shown);
});

test('without one everybody is there: the cast by their parts, then who led the work', () => {
  const push = jest.spyOn(appRouter, 'push').mockReturnValue();
  const unnamed = credit('Extra', { character: '', job: 'Actor' });
  render(<CastCrewSection locale="en" cast={[...cast(9), unnamed]} crew={crew} />, { wrapper: InApp });
  // Slicing off Actor 0 to 7 leaves the end of the cast and the crew. The empty part gives a label
  // without a comma or the job.
  expect(people().slice(8)).toEqual(['Actor 8, Guest', 'Extra', 'Lotte, Director']);

  fireEvent.press(screen.getByText('Lotte'));
  expect(push).toHaveBeenCalledWith('/en/person/pn_Lotte');
});

test('a title without a cast shows its whole crew, and one with nobody no section', () => {
  const { rerender } = render(<CastCrewSection locale="en" cast={[]} crew={crew} />, { wrapper: InApp });
  expect(people()).toEqual(['Lotte, Director', 'Karl, Electrician']);
  rerender(<CastCrewSection locale="en" cast={[]} crew={[]} />);
  expect(screen.queryByRole('header')).toBeNull();
});
