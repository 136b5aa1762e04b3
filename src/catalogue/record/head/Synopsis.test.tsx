/*
 * Checks how a text is shortened to a few lines, first through the pure functions and then through
 * the rendered component. Rendered text has no real layout here, so the tests fire layout events
 * with a width and with made-up lines. The expected strings follow from those lines alone.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { InApp } from '../../../../tools/jest/inApp';
import { clampedText, headOf, resetSynopsisClampCache } from './clampMeasurement';
import { SynopsisClamp } from './Synopsis';

const TEXT = 'One two.\n\nThree four five six. Seven eight nine ten eleven twelve.';
/**
 * With two lines, headOf matches "One two." up to position 8, matches the empty line there, then
 * skips both breaks and returns ten characters.
 */
const LINES = ['One two.\n', '\n', 'Three four five six. ', 'Seven eight nine ', 'ten eleven twelve.'];

test.each([
  ['keeps the breaks between paragraphs', TEXT, LINES, 2, 'One two.\n\n'],
  ['and the spaces between lines', TEXT, LINES, 3, 'One two.\n\nThree four five six. '],
  ['takes the lines themselves when they are not in the text', 'abc', ['ab', 'xy'], 2, 'abxy'],
])('the head of a text %s', (_, text, lines, count, head) => {
  expect(headOf(text, lines, count)).toBe(head);
});

test('a last line shorter than its cut disappears', () => {
  // The last visible line "b" has one character and the cut is 13, so the tail is empty and just
  // "aa " stays.
  const measurement = { key: '', lines: ['aa ', 'b ', 'cc'], cut: 13, settled: true };
  expect(clampedText('aa b cc', measurement, 2)).toBe('aa ');
});

describe('a long synopsis', () => {
  // The settled measurements outlive a render. Both tests use the same text, width and limit, so
  // without the reset the second would find the first one's result and render no copy to lay out.
  beforeEach(resetSynopsisClampCache);

  // The measuring copy is told apart by its onTextLayout handler, which the visible text doesn't
  // set.
  const twin = () =>
    screen.UNSAFE_getAllByType(Text).find((text) => text.props.onTextLayout !== undefined) ?? null;
  const layOut = (lines: string[]) =>
    fireEvent(twin()!, 'textLayout', { nativeEvent: { lines: lines.map((text) => ({ text })) } });
  const show = () => {
    const page = render(<SynopsisClamp locale="en" synopsis={TEXT} lines={4} />, { wrapper: InApp });
    expect(twin()).toBeNull();
    fireEvent(screen.getByTestId('design-el-synopsis'), 'layout', {
      nativeEvent: { layout: { width: 300.4 } },
    });
    return page;
  };

  test('is cut until its toggle fits, opens on a tap, and is measured once', () => {
    const { unmount } = show();
    layOut(LINES);
    // "Read more" has 9 characters and the first cut adds 4, so "Seven eight nine" keeps 16 - 13 =
    // 3 characters.
    const cut = 'One two.\n\nThree four five six. Sev… Read more';
    const toggle = screen.getByRole('button', { name: cut, expanded: false });
    // Six lines exceed the limit of four, so the cut grows from 13 to 17 and uses up the whole
    // last line. The four lines that follow fit and settle it.
    layOut([...LINES, 'one more']);
    layOut(LINES.slice(1));
    expect(twin()).toBeNull();
    // The default normalizer would collapse the paragraph break, so String leaves the text as it
    // is.
    expect(toggle).toHaveTextContent('One two.\n\nThree four five six. … Read more', { normalizer: String });

    fireEvent.press(toggle);
    fireEvent.press(screen.getByRole('button', { name: `${TEXT} Show less`, expanded: true }));
    unmount();

    show();
    expect(twin()).toBeNull();
    screen.getByRole('button', { name: /Read more/ });
  });

  test('that fits has no toggle', () => {
    show();
    layOut(LINES.slice(0, 4));
    expect(twin()).toBeNull();
    expect(screen.queryByRole('button')).toBeNull();
  });
});
