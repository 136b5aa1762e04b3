import { fireEvent, render, screen } from '@testing-library/react-native';

import { trouble } from '../../tools/jest/control';
import { InApp } from '../../tools/jest/inApp';
import { appRouter } from '../navigation/routerBinding';
import { homePlanStore } from './feed/planStore';
import { usePickForMe } from './head/PickForMeSheet';
import { HomeScreen } from './HomeScreen';

const push = jest.spyOn(appRouter, 'push').mockImplementation(() => {});

function Home() {
  const { chip, sheet } = usePickForMe('en');
  return (
    <>
      <HomeScreen locale="en" app="lumora" presentation="card" topBar={{ pickForMe: chip }} />
      {sheet}
    </>
  );
}

beforeEach(() => {
  homePlanStore.clear();
  push.mockClear();
});

test('a first visit without an answer offers a way out, and then shows what there is', async () => {
  await trouble({ kind: 'broken', path: '/catalog/home', times: 1 });
  render(<Home />, { wrapper: InApp });
  expect(screen.getByTestId('home-skeleton-rails', { includeHiddenElements: true })).toBeOnTheScreen();

  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  fireEvent.press(await screen.findByRole('link', { name: 'Highly rated, See all' }));
  expect(push).toHaveBeenLastCalledWith('/en/explore?minRating=8&sort=rating');

  fireEvent.press(screen.getAllByText('Metropolis')[0]!);
  expect(push).toHaveBeenLastCalledWith(expect.stringMatching(/^\/en\/movie\/mv_\w+/));
  fireEvent.press(screen.getByText('TV Shows'));
  expect(push).toHaveBeenLastCalledWith('/en/explore?type=SERIES%2CMINI_SERIES');
});

test('picks are made from a mood and a length, and either may be left open', async () => {
  render(<Home />, { wrapper: InApp });
  fireEvent.press(screen.getByText('Pick for me'));
  const [mood] = await screen.findAllByTestId(/^pick-for-me-mood-(?!ghosts)/);
  fireEvent.press(mood!);
  fireEvent.press(screen.getByText('Over 2 h'));
  fireEvent.press(mood!);
  fireEvent.press(screen.getByText('Show my picks'));
  expect(push).toHaveBeenCalledWith({ pathname: '/en/explore', params: { length: '120-150,over-150' } });
});
