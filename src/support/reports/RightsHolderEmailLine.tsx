/*
 * Shows one translated sentence with an e-mail address in it, and opens the mail app when it is
 * pressed. The whole sentence is a single link, so the touch area and the spoken label cover more
 * than the address.
 */
import { StyleSheet, Text } from 'react-native';

import { textLinkPressedStyle } from '../../chrome/controls/textLinks';
import { logger } from '../../core/logger';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { openLink } from '../../device/openLink';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { copyrightNoticeAddress } from './copyrightNotices';

/**
 * Marks where the address goes in the translated sentence. A null character doesn't occur in
 * ordinary text, so the split finds just this spot.
 */
const ADDRESS_PLACE = '\0';

/** Whoever owns a work writes a notice instead of a report. */
export function RightsHolderEmailLine({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const address = copyrightNoticeAddress('lumora');
  const sentence = t(locale, 'catalog.report.oneBox.rightsHolders', { email: ADDRESS_PLACE });
  // Cutting the sentence lets the address have its own style. If a translation has no place for
  // it, the whole sentence becomes the first part and the address follows it.
  const [before = '', after = ''] = sentence.split(ADDRESS_PLACE);
  const write = () => {
    // A device may have no mail app. The rejection is caught and logged, so it doesn't go
    // unhandled.
    openLink(`mailto:${address}`).catch((error: unknown) =>
      logger.warn('ReportOneBox', 'mail app did not open', error),
    );
  };

  return (
    <Pressable
      ripple="none"
      accessibilityRole="link"
      accessibilityLabel={before + address + after}
      onPress={write}
      style={({ pressed }) => [styles.area, textLinkPressedStyle(pressed)]}
    >
      <Text style={[styles.line, { color: colors.textSecondary }]}>
        {before}
        <Text style={[styles.address, { color: colors.text }]}>{address}</Text>
        {after}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  area: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  line: { fontFamily: FontFamily.regular, fontSize: FontSize.small, lineHeight: FontSize.small * 1.5 },
  address: { fontFamily: FontFamily.medium, textDecorationLine: 'underline' },
});
