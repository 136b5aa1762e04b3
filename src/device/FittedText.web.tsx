import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';

/** A browser never shrinks a text to its room, so its size follows from what was measured. */
export function FittedText({ minimumFontScale, ...props }: TextProps & { minimumFontScale: number }) {
  const text = useRef<Text>(null);

  const fit = () => {
    const element: unknown = text.current;
    const { fontSize } = StyleSheet.flatten(props.style);
    if (!(element instanceof HTMLElement) || fontSize === undefined) return;
    element.style.fontSize = `${fontSize}px`;
    const room = element.clientWidth / element.scrollWidth;
    if (room < 1) element.style.fontSize = `${fontSize * Math.max(minimumFontScale, room)}px`;
  };
  useLayoutEffect(fit);

  return <Text {...props} ref={text} numberOfLines={1} onLayout={fit} />;
}
