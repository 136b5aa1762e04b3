import { fireEvent, render, screen } from '@testing-library/react-native';
import { Share } from 'react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { InApp } from '../../../tools/jest/inApp';
import { personShareUrl } from '../../navigation/shareLinks';
import { CatalogPersonScreen } from './CatalogPersonScreen';

test('whoever played in their own films can be seen from either side, and shared', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  const personRef = SHOWCASE.personWithBothInOneFilm;
  render(<CatalogPersonScreen locale="en" personRef={personRef} />, { wrapper: InApp });
  expect(await screen.findByText('Johnnie Gray')).toBeVisible();
  fireEvent.press(screen.getByRole('radio', { name: /^Crew/ }));
  expect(screen.queryByText('Johnnie Gray')).toBeNull();
  expect(screen.getAllByText(/Director/).length).toBeGreaterThan(1);

  fireEvent.press(screen.getByRole('button', { name: 'Share' }));
  const url = personShareUrl('lumora', 'en', personRef);
  expect(share).toHaveBeenCalledWith({ message: `Buster Keaton on Lumora\n${url}`, url });
});
