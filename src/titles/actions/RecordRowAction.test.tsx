/*
 * Checks how far the icon row's touch area reaches for different gaps below it, and that a
 * rendered cell takes its height from that reach.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import { ShareIcon } from '../../design/icons';
import { RECORD_ROW_REACH, recordRowReach, RecordRowAction, RecordRowReachContext } from './RecordRowAction';

// The lower reach is held between 0 and 12, so 30 gives 12 and -4 gives 0.
test.each([
  [0, 0],
  [8, 8],
  [30, 12],
  [-4, 0],
])('with %d free below the row, its touch area reaches %d down', (gap, bottom) => {
  expect(recordRowReach(gap)).toEqual({ top: 8, bottom });
  expect(recordRowReach(null)).toBe(RECORD_ROW_REACH);
});

// The default is 28 + 8 + 12 = 48; with a gap of 8 it becomes 28 + 8 + 8 = 44.
test('a cell of the icon row is as tall as the reach that its row has', () => {
  const cell = <RecordRowAction Icon={ShareIcon} accessibilityLabel="Share" onPress={jest.fn()} />;
  const height = () => StyleSheet.flatten(screen.getByRole('button', { name: 'Share' }).props.style).height;

  const { rerender } = render(cell, { wrapper: InApp });
  expect(height()).toBe(48);
  rerender(<RecordRowReachContext value={recordRowReach(8)}>{cell}</RecordRowReachContext>);
  expect(height()).toBe(44);
});
