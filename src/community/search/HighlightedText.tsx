import { Text } from 'react-native';

import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { searchHighlightSegments } from './highlight';

const MATCH_ALPHA = 0.28;

/** Stands inside a text, and marks in it what was searched for. */
export function HighlightedText({
  text,
  query,
  face,
}: {
  text: string | null | undefined;
  query: string;
  /** Of marked and other words alike. */
  face: string;
}) {
  const { colors } = useTheme();
  return searchHighlightSegments(text, query).map((segment, place) => (
    <Text
      key={place}
      style={[
        { fontFamily: face },
        segment.match && { backgroundColor: withAlpha(colors.accent, MATCH_ALPHA) },
      ]}
    >
      {segment.text}
    </Text>
  ));
}
