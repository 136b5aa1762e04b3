/*
 * Turns the problem of a failed save into a line of text in the danger colour and speaks it to
 * screen readers; without text it draws nothing.
 */
import { useEffect } from 'react';
import { Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import { useProblemText } from '../../forms/lasting';

/** Why the last change of a setting wasn't saved, above the settings. */
export function WriteError({ problem, testID }: { problem: unknown; testID?: string }) {
  const { colors } = useTheme();
  const text = useProblemText(problem);
  // Speaks only when the text changes: the same message twice in a row is announced once, unless
  // it was cleared in between.
  useEffect(() => {
    if (text) announce(text);
  }, [text]);
  return (
    text && (
      <Text
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        style={[Type.small, { color: colors.danger }]}
        testID={testID}
      >
        {text}
      </Text>
    )
  );
}
