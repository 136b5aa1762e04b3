/*
 * Checks chips, the filter bar, underline tabs and settings rows by rendering them and pressing or
 * measuring what appears, and checks the glide to the top by its returned numbers alone. The
 * rendered cases need a ThemeProvider around the element; the table at the end calls its function
 * directly.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { glideToTopSteps } from '../../lists/paged/glideToTop';
import { Chip, chipHitSlop } from './chips';
import { FilterBar } from './FilterBar';
import { SettingsRows } from '../settings/settingsSections';
import { UnderlineTabs } from './tabsAndSwitch';

const draw = (element: React.ReactElement) => render(<ThemeProvider app="lumora">{element}</ThemeProvider>);

test('an applied filter reads as selected, a busy one takes no presses', () => {
  const onPress = jest.fn();
  draw(
    <>
      <Chip kind="active" label="Drama" />
      <Chip busy label="Comedy" onPress={onPress} />
    </>,
  );
  expect(screen.getByRole('button', { name: 'Drama' })).toBeSelected();
  fireEvent.press(screen.getByText('Comedy'));
  expect(onPress).not.toHaveBeenCalled();
  expect(chipHitSlop('sm')).toEqual({ top: 9, bottom: 9, left: 4, right: 4 });
});

test('an action that leaves the filter bar gives the sort its room back', () => {
  const sort = {
    label: 'Newest',
    accessibilityLabel: 'Sort',
    testID: 'sort',
    items: [],
    onSelect: jest.fn(),
  };
  // The provider is part of what is rendered again, so the tree keeps its shape and FilterBar
  // stays mounted between the two renders.
  const bar = (trailing?: React.ReactNode) => (
    <ThemeProvider app="lumora">
      <FilterBar sort={sort} trailing={trailing} />
    </ThemeProvider>
  );
  const layOut = (testID: string, width: number) =>
    fireEvent(screen.getByTestId(testID, { includeHiddenElements: true }), 'layout', {
      nativeEvent: { layout: { width } },
    });
  render(bar(<Text>Clear</Text>));
  layOut('filter-bar', 400);
  layOut('sort-measure', 120);
  // A bar of 400 less 100 and a gap of 8 leaves 292, under the 320 below which the sort is an
  // icon. Without the action all 400 count again, though no new layout event is sent.
  layOut('filter-bar-trailing', 100);
  expect(screen.queryByText('Newest')).toBeNull();
  screen.rerender(bar());
  screen.getByText('Newest');
});

test('only another tab changes the choice', () => {
  const onChange = jest.fn();
  const tabs = ['a', 'b'].map((value) => ({ value, label: value, testID: value }));
  draw(<UnderlineTabs tabs={tabs} value="a" onChange={onChange} />);
  // The mock never changes `value`, so 'a' stays the chosen tab for both presses and only the
  // second may report.
  fireEvent.press(screen.getByText('a'));
  fireEvent.press(screen.getByText('b'));
  expect(onChange.mock.calls).toEqual([['b']]);
});

test('the last row that is there closes its group', () => {
  const Row = ({ name, last = false }: { name: string; last?: boolean }) => (
    <Text>{`${name}${last ? '.' : ','}`}</Text>
  );
  // The fragment has to be opened, and the `false` and `null` passed over, for b to receive
  // `last`.
  draw(
    <SettingsRows>
      <Row name="a" />
      <>
        <Row name="b" />
        {false}
      </>
      {null}
    </SettingsRows>,
  );
  expect(screen.getAllByText(/[a-b]/).map((row) => row.props.children)).toEqual(['a,', 'b.']);
});

// Distance counts from the target: 750 - (-60) = 810 is more than the viewport of 800, so the jump
// lands one viewport away from the target, at -60 + 800 = 740.
test.each([
  ['one screen away glides', { from: 800, viewport: 800, reduceMotion: false }, null, true],
  ['farther jumps first', { from: 801, viewport: 800, reduceMotion: false }, 800, true],
  [
    'below a header measures from the target',
    { from: 750, target: -60, viewport: 800, reduceMotion: false },
    740,
    true,
  ],
  ['without motion goes at once', { from: 9000, viewport: 800, reduceMotion: true }, null, false],
])('%s', (_, options, jumpTo, glide) => {
  expect(glideToTopSteps(options)).toMatchObject({ jumpTo, glide });
});
