import { Text, type TextProps } from 'react-native';

/** Tells the lines into which a text breaks. Each new text to measure needs a `key` of its own. */
export function MeasuredText({
  onLines,
  ...props
}: Omit<TextProps, 'onTextLayout'> & { onLines: (lines: string[]) => void }) {
  return (
    <Text
      {...props}
      onTextLayout={({ nativeEvent }) => onLines(nativeEvent.lines.map((line) => line.text ?? ''))}
    />
  );
}
