/*
 * Holds the layout and text styles that the footer controls share, and the line that tells how
 * long a rate limit lasts. The dense style replaces only the minimum height, so it has to follow
 * the control style in a list.
 */
import { StyleSheet, Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { communityRetryAfterText } from '../retryAfter';
import { COMMUNITY_DENSE_CONTROL_HEIGHT } from './measures';

/** What the controls below posts and replies have in common. */
export const footerStyles = StyleSheet.create({
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.one,
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
  },
  dense: { minHeight: COMMUNITY_DENSE_CONTROL_HEIGHT },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  countdown: { ...Type.caption, flexShrink: 1 },
});

/** When a control that was pressed too often works again. */
export function CountdownLine({ locale, rateLimit }: { locale: LocaleCode; rateLimit: RateLimit }) {
  const { colors } = useTheme();
  // Takes no room in the row while there is no limit. Once shown, the line is a polite live
  // region, which is read out without interrupting other speech.
  if (!rateLimit.isRateLimited) return null;
  return (
    <Text aria-live="polite" style={[footerStyles.countdown, { color: colors.textMuted }]}>
      {communityRetryAfterText(locale, rateLimit.retryAfter)}
    </Text>
  );
}
