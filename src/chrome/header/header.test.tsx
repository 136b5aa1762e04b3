/*
 * Checks the sliding header block, the touch sizes of text links, and how progress is drawn and
 * spoken. The block's tests drive the hook by hand: a layout event gives it a height, scroll
 * events follow one after another, and the resulting offset is read back as a number. Order
 * matters there, because each scroll is judged against the one before it. The link and progress
 * tests compare plain results or the rendered tree.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { Animated, StyleSheet } from 'react-native';

import { LinearProgress } from '../../design/LinearProgress';
import { ThemeProvider } from '../../design/theme/ThemeProvider';
import * as accessibility from '../../device/accessibility';
import { StepHead } from '../controls/steps';
import { textLinkHitSlop, textLinkInBoundsBox, textLinkInBoundsBoxBelow } from '../controls/textLinks';
import { useQuickReturn } from './quickReturn';

describe('a header block', () => {
  afterEach(() => void jest.restoreAllMocks());

  const setUp = async (options: { screenReader?: boolean; disabled?: boolean } = {}) => {
    jest.spyOn(accessibility.reducedMotion, 'read').mockResolvedValue(true);
    jest.spyOn(accessibility.screenReader, 'read').mockResolvedValue(options.screenReader ?? false);
    // A slide without duration ends at once.
    jest.spyOn(Animated, 'timing').mockImplementation((value, { toValue, duration }) => {
      // Reduced motion is answered with true, so a slide must ask for no duration. Setting the
      // value in `start` then makes the end position readable right after a scroll.
      expect(duration).toBe(0);
      const start = () => {
        if (value instanceof Animated.Value && typeof toValue === 'number') value.setValue(toValue);
      };
      return { start, stop: jest.fn(), reset: jest.fn() };
    });
    const { result } = renderHook(() => useQuickReturn({ disabled: options.disabled, extra: 10 }));
    // Lets the promised accessibility answers arrive and their effects run before the first
    // layout.
    await act(async () => {});
    const layOut = (height: number) => {
      const event = { nativeEvent: { layout: { height } } };
      act(() => Reflect.apply(result.current.onLayout, undefined, [event]));
    };
    layOut(100);
    return {
      layOut,
      scrollTo(...offsets: unknown[]) {
        for (const y of offsets) {
          Reflect.apply(result.current.onScroll, undefined, [{ nativeEvent: { contentOffset: { y } } }]);
        }
        // An animated value serialises to its current number, which gives the position without
        // reaching into private fields.
        return Number(JSON.stringify(result.current.translateY));
      },
    };
  };

  test('leaves once the way down is longer than 80, and comes back on any way up', async () => {
    const { scrollTo, layOut } = await setUp();
    expect(scrollTo(80)).toBe(0);
    expect(scrollTo(81)).toBe(-110);
    // NaN and undefined are dropped, and 81 equals the last offset, so nothing moves.
    expect(scrollTo(NaN, undefined, 81)).toBe(-110);
    // The block is hidden at this point, so a new height moves it at once: 140 plus the extra 10
    // gives -150.
    layOut(140);
    expect(scrollTo(500)).toBe(-150);
    expect(scrollTo(499)).toBe(0);
  });

  test.each([{ screenReader: true }, { disabled: true }])('stays for %o', async (options) => {
    const { scrollTo } = await setUp(options);
    expect(scrollTo(300)).toBe(0);
  });
});

// Each row holds painted height, room below, and the two margins. A 17 high link lacks 33 of 50,
// split into 16.5 and 16.5. With 23 high and room 8, 27 are lacking: 8 go below and the other 19
// above. Negative room counts as none, and a link of 60 needs nothing.
test.each([
  [17, Infinity, -16.5, -16.5],
  [23, 8, -19, -8],
  [23, 0, -27, 0],
  [23, -5, -27, 0],
  [23, 20, -13.5, -13.5],
  [60, 20, 0, 0],
])(
  'a link %d high with %d below reaches its touch size without moving its row',
  (paint, room, above, below) => {
    const box = textLinkInBoundsBoxBelow(paint, room);
    expect([box.marginTop, box.marginBottom]).toEqual([above, below]);
    expect(box.minHeight + box.marginTop + box.marginBottom).toBe(paint);
  },
);

test('the hit slop of a link is whole pixels', () => {
  // Half of the lacking 27 is 13.5, which becomes 14 here, while the box below keeps its half
  // pixels.
  expect(textLinkHitSlop(23)).toEqual({ top: 14, bottom: 14, left: 0, right: 0 });
  expect(textLinkInBoundsBox(17)).toEqual({ minHeight: 50, marginTop: -16.5, marginBottom: -16.5 });
});

describe('progress', () => {
  const show = (ui: React.ReactNode) => render(<ThemeProvider app="lumora">{ui}</ThemeProvider>);

  test.each([
    [1.7, 100],
    [-0.2, 0],
    [0.336, 34],
  ])('%d is told as %d', (value, now) => {
    show(<LinearProgress active locale="en" value={value} />);
    expect(screen.getByRole('progressbar')).toHaveAccessibilityValue({ min: 0, max: 100, now });
  });

  test('sweeps while nobody knows, and says nothing while inactive', () => {
    show(<LinearProgress active locale="en" value={NaN} />);
    expect(screen.getByTestId('linear-progress-segment')).toBeOnTheScreen();
    show(<LinearProgress locale="en" />);
    expect(screen.queryByRole('progressbar')).toBeNull();
  });

  test('a step head counts its steps, and a single step needs no counting', () => {
    show(<StepHead locale="en" step={2} total={4} title="Reason" subject="" testID="head" />);
    screen.getByText('Step 2 of 4');
    // Step 2 of 4 fills half the bar, so the step being worked on counts as done.
    expect(StyleSheet.flatten(screen.getByTestId('head-progress-fill').props.style).width).toBe('50%');
    expect(screen.queryByTestId('head-subject')).toBeNull();
    show(<StepHead locale="en" step={1} total={1} title="Reason" testID="head" />);
    expect(screen.queryByRole('progressbar')).toBeNull();
  });
});
