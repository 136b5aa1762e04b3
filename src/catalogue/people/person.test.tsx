import { fireEvent, render, screen } from '@testing-library/react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { InApp } from '../../../tools/jest/inApp';
import { shareText } from '../../device/shareSheet';
import { CatalogPersonScreen } from './CatalogPersonScreen';

jest.mock('../../device/shareSheet', () => ({ shareText: jest.fn() }));

test('whoever played in their own films can be seen from either side, and shared', async () => {
  const personRef = SHOWCASE.personWithBothInOneFilm;
  render(<CatalogPersonScreen locale="en" personRef={personRef} />, { wrapper: InApp });
  expect(await screen.findByText('Johnnie Gray')).toBeVisible();
  fireEvent.press(screen.getByRole('radio', { name: /^Crew/ }));
  expect(screen.queryByText('Johnnie Gray')).toBeNull();
  expect(screen.getAllByText(/Director/).length).toBeGreaterThan(1);

  fireEvent.press(screen.getByRole('button', { name: 'Share' }));
  expect(shareText).toHaveBeenCalledWith(
    expect.stringMatching(new RegExp(`^Buster Keaton on Lumora\\nhttps://.+/en/person/${personRef}$`)),
  );
});
