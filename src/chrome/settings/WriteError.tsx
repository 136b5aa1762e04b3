import { useEffect } from 'react';
import { Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';

/** Why the last change of a setting wasn't saved, above the settings. */
export function WriteError({ message, testID }: { message: string | null; testID?: string }) {
  const { colors } = useTheme();
  useEffect(() => {
    if (message) announce(message);
  }, [message]);
  return (
    message && (
      <Text
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        style={[Type.small, { color: colors.danger }]}
        testID={testID}
      >
        {message}
      </Text>
    )
  );
}
