import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

/** A browser never shrinks a text to its room, so its scale follows from what was measured. */
export function FittedText({ minimumFontScale, ...props }: TextProps & { minimumFontScale: number }) {
  const text = useRef<Text>(null);

  const fit = () => {
    const element: unknown = text.current;
    if (!(element instanceof HTMLElement)) return;
    element.style.zoom = '';
    // An element's own widths are whole pixels, and a part of one is enough to cut the text.
    const words = document.createRange();
    words.selectNodeContents(element);
    const room = element.getBoundingClientRect().width / words.getBoundingClientRect().width;
    if (room < 1) element.style.zoom = String(Math.max(minimumFontScale, room));
  };
  const { children } = props;
  // Measuring holds up the whole page: only another text needs it, and another size, which `onLayout` tells.
  useLayoutEffect(fit, [children, minimumFontScale]);

  return <Text {...props} ref={text} numberOfLines={1} onLayout={fit} />;
}
