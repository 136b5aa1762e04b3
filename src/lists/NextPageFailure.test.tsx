import { fireEvent, render, screen } from '@testing-library/react-native';

import { InApp } from '../../tools/jest/inApp';
import { NoticeContext, NULL_NOTICE } from '../design/noticeContext';
import { NextPageFailure } from './NextPageFailure';

test('the next page is read again by a press or with everybody’s, but not while the backend wants to be left alone', () => {
  const shared = new Set<() => void>();
  const notice = {
    ...NULL_NOTICE,
    registerRetry: (retry: () => void) => shared.add(retry).size,
    unregisterRetry: () => shared.clear(),
  };
  const onRetry = jest.fn();
  const failure = (waitNote: string | null) => (
    <NoticeContext value={notice}>
      <NextPageFailure locale="en" message="Lost" waitNote={waitNote} onRetry={onRetry} testID="more" />
    </NoticeContext>
  );
  render(failure('Wait 5 seconds'), { wrapper: InApp });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect([onRetry.mock.calls.length, shared.size]).toEqual([0, 0]);

  screen.rerender(failure(null));
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  shared.forEach((retry) => retry());
  expect(onRetry).toHaveBeenCalledTimes(2);
});
