/*
 * Runs the quiet header hook against a counted `setOptions`, with rerenders playing the part of a
 * stack whose options change. Calls are made in sequence, since what the screen said earlier
 * decides what is sent later.
 */
import { renderHook } from '@testing-library/react-native';
import type { NativeStackNavigationOptions } from 'expo-router';

import { useQuietHeader } from './quietHeader';
import { titleOptions } from './ScreenHeader';

test('a stack hears only what its header does not show yet, and what a screen said outlives the stack’s own options', () => {
  const setOptions = jest.fn();
  const navigation = { setOptions };
  const dark = {
    ...titleOptions('Metropolis', null, 2),
    headerStyle: { backgroundColor: 'black' },
  };
  const { result, rerender } = renderHook(
    ({ shown }: { shown: NativeStackNavigationOptions }) => useQuietHeader(navigation, shown),
    {
      initialProps: { shown: dark },
    },
  );

  result.current.setOptions(titleOptions('Metropolis', undefined, 2));
  // A new object with the same colour: styles are compared by content, so this isn't passed on.
  result.current.setOptions({ headerStyle: { backgroundColor: 'black' } });
  expect(setOptions).not.toHaveBeenCalled();

  result.current.setOptions(titleOptions('Nosferatu', null, 2));
  expect(setOptions).toHaveBeenCalledTimes(1);
  rerender({ shown: { ...dark, ...titleOptions('Nosferatu', null, 2) } });
  expect(setOptions).toHaveBeenCalledTimes(1);

  // Title and background both differ from what the screen said, so both are sent again, merged
  // from separate calls.
  rerender({ shown: { ...dark, headerStyle: { backgroundColor: 'white' } } });
  expect(setOptions).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: 'Nosferatu', headerStyle: dark.headerStyle }),
  );
});
