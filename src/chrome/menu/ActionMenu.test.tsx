/*
 * Presses through rendered menus to check what is shown, what is reported and when menus close.
 * One test goes through the simple item list, the other uses the underlying view directly to reach
 * nested and hidden entries.
 */
import { fireEvent, render, screen, within } from '@testing-library/react-native';
import { Text } from 'react-native';

import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { ActionMenu } from './ActionMenu';
import { MenuView } from './MenuView';

test('a menu shows what is chosen now, and tells of a choice once', () => {
  const select = jest.fn();
  render(
    <ThemeProvider app="lumora">
      <ActionMenu
        onSelect={select}
        items={[
          { id: 'new', title: 'Newest', selected: false },
          { id: 'top', title: 'Top rated', selected: true },
          { id: 'clear', title: 'Clear', destructive: true, disabled: true },
        ]}
      >
        <Text>Sort</Text>
      </ActionMenu>
    </ThemeProvider>,
  );
  fireEvent.press(screen.getByText('Sort'));
  const chosen = screen.getAllByRole('menuitem').filter((item) => within(item).queryByText('✓'));
  // One entry in the whole list carries the tick, and it is the selected one.
  expect(chosen.map((item) => within(item).queryByText('Top rated') !== null)).toEqual([true]);
  // A disabled entry neither reports nor closes the menu, so 'Newest' is still there to press
  // afterwards.
  fireEvent.press(screen.getByText('Clear'));
  expect(select).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('Newest'));
  expect(select.mock.calls).toEqual([['new']]);
  expect(screen.queryByText('Newest')).toBeNull();
});

test('a choice in a nested menu closes every menu', () => {
  const [onPressAction, onOpenMenu, onCloseMenu] = [jest.fn(), jest.fn(), jest.fn()];
  render(
    <MenuView
      {...{ onPressAction, onOpenMenu, onCloseMenu }}
      actions={[
        { title: 'Sort by', subactions: [{ title: 'Year' }, { title: 'Old', attributes: { hidden: true } }] },
      ]}
    >
      <Text>More</Text>
    </MenuView>,
  );
  fireEvent.press(screen.getByText('More'));
  // Pressing the trigger of an open menu must not count as another opening, as the totals at the
  // end check.
  fireEvent.press(screen.getByText('More'));
  fireEvent.press(screen.getByText('Sort by'));
  expect(screen.queryByText('Old')).toBeNull();
  fireEvent.press(screen.getByText('Year'));
  // These actions have no id, so the title is what gets reported.
  expect(onPressAction.mock.calls).toEqual([[{ nativeEvent: { event: 'Year' } }]]);
  expect(screen.queryByText('Sort by')).toBeNull();
  expect([onOpenMenu.mock.calls.length, onCloseMenu.mock.calls.length]).toEqual([1, 1]);
});
