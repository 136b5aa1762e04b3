import { Text, type TextProps } from 'react-native';

/** One line that shrinks down to `minimumFontScale` of its size before it is cut. */
export function FittedText(props: TextProps & { minimumFontScale: number }) {
  return <Text {...props} numberOfLines={1} adjustsFontSizeToFit />;
}
