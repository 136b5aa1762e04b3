/*
 * Checks what an unavailable title turns into when someone asks for it, first as a plain value and
 * then through the rendered sheet. The second test opens the sheet twice, with requests closed and
 * then open, and follows the press to the route it pushes.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { InApp } from '../../tools/jest/inApp';
import { CommunityStaffShellProvider } from '../community/CommunityStaffShellProvider';
import { appRouter } from '../navigation/routerBinding';
import { unavailableTitleFor, useRequestUnavailableSheet } from './RequestUnavailableSheet';

const EPISODE = 'ep_0123456789';

// A slug after the episode id is cut off and a title without a year gives null. A reference with
// an empty title, and one that is no catalog id, give no target at all.
test.each([
  [`${EPISODE}-pilot`, 'Pilot', { scope: 'EPISODES', targetId: EPISODE, title: 'Pilot', year: null }],
  ['mv_0123456789', '', null],
  ['a film', 'A film', null],
])('what is asked for with %s, "%s"', (ref, title, target) => {
  expect(unavailableTitleFor(ref, title)).toEqual(target);
});

function Page() {
  const { ask, sheet } = useRequestUnavailableSheet('en');
  const target = unavailableTitleFor(EPISODE, 'Tom & Co', 1922);
  return (
    <>
      <Text onPress={() => target && ask(target)}>Ask</Text>
      {sheet}
    </>
  );
}

test('a request goes to the community with the title in it, while requests are open', () => {
  const push = jest.spyOn(appRouter, 'push').mockReturnValue();
  const page = (requestsEnabled: boolean) => (
    <CommunityStaffShellProvider value={{ requestsEnabled }}>
      <Page />
    </CommunityStaffShellProvider>
  );
  const { rerender } = render(page(false), { wrapper: InApp });
  fireEvent.press(screen.getByText('Ask'));
  expect(screen.queryByText('Request it')).toBeNull();
  fireEvent.press(screen.getByText('Close'));

  // The same tree is rendered again with requests open, so the earlier closing of the sheet must
  // not keep it from opening anew.
  rerender(page(true));
  fireEvent.press(screen.getByText('Ask'));
  fireEvent.press(screen.getByText('Request it'));
  // The space and the ampersand must arrive encoded, or the title would end at "Tom ". `n` differs
  // between runs, so any digits pass.
  expect(push).toHaveBeenCalledWith(
    expect.stringMatching(
      /^\/en\/community\?request=ep_0123456789&scope=EPISODES&title=Tom%20%26%20Co&year=1922&n=\d+$/,
    ),
  );
});
