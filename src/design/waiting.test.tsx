import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { AsyncBoundary, type AsyncBoundaryProps } from './AsyncBoundary';
import { CardListGhost } from './CardListGhost';
import { GridGhost, ListGhost } from './ghosts';
import { NoticeContext, NULL_NOTICE } from './noticeContext';
import { formGhostFieldHeight, SettingsGhost } from './pageGhosts';
import { CheckboxRow, ListRow } from './rows';
import { ThemeProvider } from './theme/ThemeProvider';

const show = (ui: ReactNode) => render(<ThemeProvider app="lumora">{ui}</ThemeProvider>);
const parts = (testID: string) => screen.queryAllByTestId(testID, { includeHiddenElements: true });
const minHeights = (testID: string) =>
  parts(testID).map((row) => StyleSheet.flatten(row.props.style).minHeight);

describe('a region that loads', () => {
  const retry = jest.fn();
  const retries = new Map<number, () => void>();
  let lastId = 0;
  const notices = {
    ...NULL_NOTICE,
    registerRetry: (run: () => void) => (retries.set(++lastId, run), lastId),
    unregisterRetry: (id: number) => void retries.delete(id),
  };
  const region = (props: Partial<AsyncBoundaryProps>) => (
    <ThemeProvider app="lumora">
      <NoticeContext value={notices}>
        <AsyncBoundary phase="ready" locale="en" onRetry={retry} {...props}>
          <Text>Films</Text>
        </AsyncBoundary>
      </NoticeContext>
    </ThemeProvider>
  );

  test('is one element for a screen reader, and its bones are none', () => {
    render(region({ phase: 'loading' }));
    expect(screen.getByRole('progressbar', { name: 'Loading...' })).toBeOnTheScreen();
    expect(screen.queryByTestId('list-ghost')).toBeNull();
    expect(parts('list-ghost')).toHaveLength(1);
  });

  test('offers a way out of a failure, its own and everybody’s, for as long as it failed', () => {
    render(region({ phase: 'error', errorMessage: '' }));
    screen.getByText('An unexpected error occurred');
    fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
    retries.forEach((run) => run());
    expect(retry).toHaveBeenCalledTimes(2);

    screen.rerender(region({ phase: 'error', retryDisabled: true, retryNote: 'Wait 5 s' }));
    fireEvent.press(screen.getByRole('button', { name: 'Try again', disabled: true }));
    screen.getByText('Wait 5 s');
    expect(retries.size).toBe(0);
    expect(retry).toHaveBeenCalledTimes(2);

    screen.rerender(region({ phase: 'ready' }));
    screen.getByText('Films');
  });

  test('says when there is nothing', () => {
    render(region({ phase: 'empty', emptyMessage: '' }));
    screen.getByText('No results found');
  });
});

describe('ghosts take the room of what they stand for', () => {
  test('list rows', () => {
    show(
      <>
        <ListGhost testID="tall" />
        <ListGhost testID="low" lines={1} leading="none" trailing="actions" />
      </>,
    );
    expect(minHeights('tall-row')).toEqual([72, 72, 72, 72, 72]);
    expect(minHeights('low-row')).toEqual([56, 56, 56, 56, 56]);
  });

  test('form fields', () => expect([formGhostFieldHeight(), formGhostFieldHeight(8)]).toEqual([51, 50]));

  test('captions, sections and cards', () => {
    show(<GridGhost count={1} caption={3} tile="panel" />);
    expect(parts('grid-ghost-panel-line')).toHaveLength(3);
    show(<SettingsGhost rowCounts={[2, 4]} />);
    expect([parts('settings-ghost-row').length, parts('settings-ghost-title').length]).toEqual([6, 1]);
    show(<CardListGhost title cardSpecs={[{ title: false }, { items: 3 }]} />);
    expect([parts('card-list-ghost-title').length, parts('card-list-ghost-item').length]).toEqual([1, 5]);
  });
});

describe('rows', () => {
  test('a press on the trailing switch stays there', () => {
    const open = jest.fn();
    const toggle = jest.fn();
    show(
      <ListRow
        title="Sound"
        supporting=""
        onPress={open}
        trailing={<Text onPress={toggle}>Off</Text>}
        testID="row"
      />,
    );
    fireEvent.press(screen.getByText('Off'));
    expect([open.mock.calls.length, toggle.mock.calls.length]).toEqual([0, 1]);
    fireEvent.press(screen.getByRole('button', { name: 'Sound' }));
    expect(open).toHaveBeenCalledTimes(1);
    expect(minHeights('row')).toEqual([56]);
  });

  test('a check row tells its state and turns it round, unless it is disabled', () => {
    const change = jest.fn();
    show(
      <CheckboxRow checked role="radio" onChange={change}>
        By mail
      </CheckboxRow>,
    );
    fireEvent.press(screen.getByRole('radio', { name: 'By mail', checked: true }));
    show(
      <CheckboxRow checked={false} disabled onChange={change}>
        By text
      </CheckboxRow>,
    );
    fireEvent.press(screen.getByRole('checkbox', { name: 'By text', disabled: true }));
    expect(change.mock.calls).toEqual([[false]]);
  });
});
