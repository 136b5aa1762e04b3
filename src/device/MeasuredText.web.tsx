import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

/** A browser reports no lines: they follow from where each character stands. */
export function MeasuredText({
  onLines,
  ...props
}: Omit<TextProps, 'onTextLayout'> & { onLines: (lines: string[]) => void }) {
  const text = useRef<Text>(null);
  const measured = useEffectEvent(onLines);

  useLayoutEffect(() => {
    const element: unknown = text.current;
    if (element instanceof HTMLElement) measured(linesOf(element));
  }, []);

  return <Text {...props} ref={text} />;
}

function linesOf(element: HTMLElement): string[] {
  const lines: string[] = [];
  const character = document.createRange();
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  let lineBottom = -Infinity;
  while (texts.nextNode()) {
    const node = texts.currentNode;
    for (const [offset, written] of [...(node.textContent ?? '')].map(withOffset())) {
      character.setStart(node, offset);
      character.setEnd(node, offset + written.length);
      const box = character.getBoundingClientRect();
      // Faces of different weight differ in height by a little; lines differ by more than half of it.
      if (box.height > 0 && box.top + box.height / 2 > lineBottom) {
        lines.push('');
        lineBottom = box.bottom;
      }
      lines[Math.max(0, lines.length - 1)] += written;
    }
  }
  return lines;
}

/** Some characters are longer than one unit of text. */
function withOffset() {
  let next = 0;
  return (written: string): [number, string] => {
    const offset = next;
    next += written.length;
    return [offset, written];
  };
}
