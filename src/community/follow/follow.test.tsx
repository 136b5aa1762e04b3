import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import { FollowForumCard } from './FollowForumCard';
import { FollowUsSection } from './FollowUsSection';
import { NO_SOCIAL_LINKS, parseSocialLinks } from './socialLinks';

test.each([
  ['with spaces around it', ' https://wa.example/x ', 'https://wa.example/x'],
  ['in capitals', 'HTTPS://WA.EXAMPLE:80?a', 'HTTPS://WA.EXAMPLE:80?a'],
  ['without a lock', 'http://wa.example', undefined],
  ['with an odd host', 'https://w_a.example', undefined],
  ['in two words', 'https://wa.example/a b', undefined],
  ['that is none', 7, undefined],
])('a link %s', (_, whatsapp, link) => {
  expect(parseSocialLinks({ whatsapp }).whatsapp).toBe(link);
});

test('an answer without links gives none', () => {
  expect(parseSocialLinks('soon')).toBe(NO_SOCIAL_LINKS);
});

test('one read serves the settings and the card, which goes for good once somebody joins', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  render(
    <>
      <FollowUsSection locale="en" app="lumora" />
      <FollowForumCard locale="en" app="lumora" />
    </>,
    { wrapper: InApp },
  );
  fireEvent.press(await screen.findByLabelText('Instagram', { exact: false }));
  expect(openURL).toHaveBeenLastCalledWith(expect.stringContaining('instagram'));

  fireEvent.press(screen.getByText('Join'));
  expect(openURL).toHaveBeenLastCalledWith(expect.stringContaining('whatsapp'));
  expect(screen.queryByText('Join')).toBeNull();
  expect(jest.mocked(fetch)).toHaveBeenCalledTimes(1);
});
