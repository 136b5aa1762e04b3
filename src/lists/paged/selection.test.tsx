import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';

import { ScreenRoleProvider } from '../../chrome/screen/screenRoles';
import { TrashIcon } from '../../design/icons';
import type { ScreenHandle } from '../../design/screenRoleContext';
import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { useListSelection } from './selection';
import { SelectionTopBar } from './SelectionTopBar';

type Given = Parameters<typeof useListSelection>[0];

const listOf = (ids: string[]) =>
  renderHook((given: Given) => useListSelection(given), { initialProps: { ids, scope: 'new' } });

test('a selected row that left counts again when it comes back, and the last one to leave ends the mode', () => {
  const { result, rerender } = listOf(['a', 'b', 'c']);
  act(() => result.current.enter('b'));
  act(() => result.current.enter('a'));
  expect([...result.current.selected]).toEqual(['b', 'a']);

  rerender({ ids: ['a', 'c'], scope: 'new' });
  expect([result.current.count, result.current.isSelected('b')]).toEqual([1, false]);
  rerender({ ids: ['a', 'b', 'c'], scope: 'new' });
  expect(result.current.count).toBe(2);

  act(() => result.current.drop(['a', 'b']));
  expect(result.current.selecting).toBe(false);
});

test.each([
  ['another order or filter', { ids: ['a'], scope: 'old' }],
  ['a list that is switched off', { ids: ['a'], scope: 'new', enabled: false }],
])('%s has nothing selected', (_, next) => {
  const { result, rerender } = listOf(['a']);
  act(() => result.current.enter('a'));
  rerender(next);
  expect([result.current.selecting, result.current.count]).toEqual([false, 0]);
  rerender({ ids: ['a'], scope: next.scope });
  expect(result.current.selecting).toBe(false);
});

function List({ onRemove, busy }: { onRemove: () => void; busy?: boolean }) {
  const selection = useListSelection({ ids: ['a', 'b'] });
  const actions = [{ key: 'remove', label: 'Remove', icon: TrashIcon, onPress: onRemove, destructive: true }];
  return (
    <>
      <SelectionTopBar {...{ selection, actions, busy }} locale="en" total={2} testID="bar" />
      <Text onPress={() => selection.enter('a')}>start</Text>
    </>
  );
}

test('the bar selects all, acts, and is deaf while an action runs', () => {
  const onRemove = jest.fn();
  const { rerender } = render(<List onRemove={onRemove} />, { wrapper: Themed });
  fireEvent.press(screen.getByText('start'));
  fireEvent.press(screen.getByRole('button', { name: 'Select all' }));
  screen.getByText('2 selected');
  expect(screen.queryByRole('button', { name: 'Select all' })).toBeNull();

  rerender(<List onRemove={onRemove} busy />);
  fireEvent.press(screen.getByRole('button', { name: 'Remove' }));
  expect(onRemove).not.toHaveBeenCalled();
  rerender(<List onRemove={onRemove} />);
  fireEvent.press(screen.getByRole('button', { name: 'Remove' }));
  expect(onRemove).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByTestId('bar')).toBeNull();
});

test('a pushed screen lends its header to the bar, and gets it back', () => {
  const setOptions = jest.fn<void, Parameters<ScreenHandle['setOptions']>>();
  const header = { setOptions };
  const lent = () => setOptions.mock.calls.at(-1)?.[0].header;
  render(
    <ScreenRoleProvider role="pushed" header={header}>
      <List onRemove={jest.fn()} />
    </ScreenRoleProvider>,
    { wrapper: Themed },
  );
  fireEvent.press(screen.getByText('start'));
  expect(lent()).toBeInstanceOf(Function);
  expect(screen.queryByTestId('bar')).toBeNull();
  fireEvent.press(screen.getByText('start'));
  expect(lent()).toBeUndefined();
});

function Themed({ children }: { children: ReactNode }) {
  return <ThemeProvider app="lumora">{children}</ThemeProvider>;
}
