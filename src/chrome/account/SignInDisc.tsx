/*
 * Draws a person icon in the middle of a translucent accent disc. The disc takes its size and
 * opacity from the notice sheet's gate table, and its radius is half that size, so it stays round
 * whatever the table says; the icon's 28 is fixed and doesn't follow.
 */
import { View } from 'react-native';

import { PersonIcon } from '../../design/icons';
import { withAlpha } from '../../design/sharedStyles';
import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';

const { iconPx, iconAlpha } = NOTICE_SHEET.gate;

export function SignInDisc() {
  const { colors } = useTheme();
  return (
    <View
      testID="auth-sign-in-disc"
      style={{
        alignSelf: 'center',
        width: iconPx,
        height: iconPx,
        borderRadius: iconPx / 2,
        backgroundColor: withAlpha(colors.accent, iconAlpha),
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <PersonIcon size={28} color={colors.accentText} />
    </View>
  );
}
