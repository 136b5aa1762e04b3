/*
 * Offers one button for each entry of `COMMUNITY_PIN_HOURS` and hands the pressed number to the
 * caller. It keeps no state of its own: it is visible for as long as it is mounted, so the caller
 * opens and closes it by rendering it or not.
 */
import { StyleSheet, Text, View } from 'react-native';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COMMUNITY_PIN_HOURS } from '../model/records/vocabulary';

/** Asks how long a post stays pinned. */
export function PinForSheet({
  locale,
  busy,
  onPick,
  onClose,
}: {
  locale: LocaleCode;
  /**
   * While true, the choices are disabled and dimmed and the sheet is blocking, so a second choice
   * can't be made during the first.
   */
  busy: boolean;
  /**
   * Gets the entry as it is listed. Picking doesn't call `onClose`, so closing afterwards is up to
   * the caller.
   */
  onPick: (hours: number) => void;
  onClose: () => void;
}) {
  const { colors } = useTheme();
  return (
    <AppSheet
      locale={locale}
      visible
      onClose={onClose}
      // The platform's sheet can't be told afterwards to stay.
      blocking={busy}
      header={{ kind: 'title', title: t(locale, 'community.staff.pinFor') }}
      contentStyle={styles.sheet}
      testID="staff-pin-sheet"
    >
      <View style={styles.choices}>
        {COMMUNITY_PIN_HOURS.map((hours) => (
          <Pressable
            key={hours}
            haptic="tap"
            accessibilityRole="button"
            accessibilityState={{ disabled: busy }}
            disabled={busy}
            onPress={() => onPick(hours)}
            style={[styles.choice, { borderColor: colors.border }, busy && styles.dimmed]}
          >
            <Text style={[Type.subMedium, { color: colors.text }]}>
              {t(locale, 'community.staff.pinHours', { count: hours })}
            </Text>
          </Pressable>
        ))}
      </View>
    </AppSheet>
  );
}

/**
 * A third choice would need 120% of the width and wraps, while two take 80% and grow into the
 * rest. A last one standing alone grows to the full row.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: Spacing.three },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, paddingHorizontal: Spacing.two },
  // Two to a row.
  choice: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  dimmed: { opacity: 0.5 },
});
