/*
 * Draws a real pick through the surprise session, renders the button on a pushed page and checks
 * what a press does to the router and the session. `page.focused` plays the part of the navigator:
 * a test sets it to false to say that the reader has moved on.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { ScreenRoleProvider } from '../../../chrome/screen/screenRoles';
import { commitSurprisePick, drawSurprise, isSurprisePick } from '../../../explore/surpriseSession';
import { appRouter } from '../../../navigation/routerBinding';
import { SurpriseTryAnother } from './TryAnother';

const page = { focused: true };
/**
 * Reads `page.focused` at the time of the call, so a change after rendering is still seen.
 */
const handle = { setOptions: () => {}, isFocused: () => page.focused };

/**
 * The pick must be committed before rendering, because the button shows itself only for the
 * current pick.
 */
async function openPick(): Promise<string> {
  const draw = await drawSurprise('en');
  if (draw.kind !== 'pick') throw new Error('Nothing was drawn');
  commitSurprisePick(draw);
  render(
    <ScreenRoleProvider role="pushed" header={handle}>
      <SurpriseTryAnother locale="en" recordId={draw.card.id} />
    </ScreenRoleProvider>,
    { wrapper: InApp },
  );
  return draw.card.id;
}

const button = () => screen.getByRole('button', { name: 'Try another' });

test('the page gives way to the next title, which is then the one to go on from', async () => {
  page.focused = true;
  const replace = jest.spyOn(appRouter, 'replace').mockReturnValue();
  const shown = await openPick();
  fireEvent.press(button());
  // The second press falls into the running draw and must not lead to a second page.
  fireEvent.press(button());
  await waitFor(() =>
    expect(replace).toHaveBeenCalledWith(expect.stringMatching(/^\/en\/.+\?from=surprise$/)),
  );
  expect(replace).toHaveBeenCalledTimes(1);
  expect(isSurprisePick(shown)).toBe(false);
});

test.each([['a title'], ['a failure']])(
  '%s that comes after the reader has gone on changes nothing',
  async (answer) => {
    page.focused = true;
    // Calls counted in an earlier test would spoil the check that nothing was replaced.
    const replace = jest.spyOn(appRouter, 'replace').mockReset();
    const shown = await openPick();
    // Set up after `openPick`, whose own draw has to succeed.
    if (answer === 'a failure') await trouble({ kind: 'broken', path: '/catalog/surprise' });
    fireEvent.press(button());
    act(() => {
      page.focused = false;
    });
    // The button is enabled again once the draw has ended, so the checks below look at its final
    // state.
    await waitFor(() => expect(button()).toBeEnabled());
    expect(replace).not.toHaveBeenCalled();
    expect(isSurprisePick(shown)).toBe(true);
    expect(screen.queryByText('Something broke')).toBeNull();
  },
);
