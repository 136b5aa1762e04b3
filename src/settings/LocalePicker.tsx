/*
 * Shows the current language as a settings row and opens a sheet to choose another. A choice goes
 * from the list to the picker, which closes the sheet first and then asks the locale context to
 * change. A refused change shows as an alert under the row, unless a later choice has replaced it.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { AppSheet } from '../chrome/sheets/AppSheet';
import { logger } from '../core/logger';
import { CheckIcon, ChevronForwardIcon, LanguageIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { ListRow, selectedFill, selectedInk } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../design/theme/tokens';
import { useProblemText } from '../forms/lasting';
import { fetchOtherCatalogues } from '../i18n/catalogues';
import { useLocaleContext } from '../i18n/LocaleProvider';
import { isSupportedLocale, LOCALE_NAMES, SUPPORTED_LOCALES, type LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

/** Of the window's height. */
export const LANGUAGE_LIST_HEIGHT_SHARE = 0.6;

/**
 * For the eye only: in the list, screen readers get the name without the code.
 */
const labelOf = (code: LocaleCode) => `${LOCALE_NAMES[code]} (${code})`;

export function LocalePicker({ testID = 'locale-picker' }: { testID?: string }) {
  const { colors } = useTheme();
  const { locale, setLocale } = useLocaleContext();
  const [isOpen, setOpen] = useState(false);
  const [error, setError] = useState<unknown>(null);
  const errorText = useProblemText(error);
  // A ref, so that a choice still waiting reads the newest number and counting up causes no
  // render.
  const lastPick = useRef(0);

  const pick = async (code: LocaleCode) => {
    setOpen(false);
    // Choosing the language already in use only closes the sheet; an earlier error stays on show.
    if (code === locale) return;
    // Numbers this choice. If choice 1 fails after choice 2 was made, 1 no longer equals 2, so the
    // failure is logged but not shown.
    const own = ++lastPick.current;
    // Clears the last failure before the new attempt, so that an old alert doesn't stand beside a
    // change that succeeds.
    setError(null);
    try {
      await setLocale(code);
    } catch (failure) {
      logger.warn('LocalePicker', 'language change refused', failure);
      if (own === lastPick.current) setError(failure);
    }
  };

  const open = () => {
    setOpen(true);
    // Not awaited: the sheet opens without waiting for the catalogues.
    void fetchOtherCatalogues();
  };

  const title = t(locale, 'settings.language');
  // For a locale outside the supported list the row shows no language and gives screen readers no
  // value.
  const current = isSupportedLocale(locale) ? labelOf(locale) : undefined;
  return (
    <View>
      <ListRow
        title={title}
        supporting={current}
        leading={<LanguageIcon size={24} color={colors.textSecondary} />}
        accessory={<ChevronForwardIcon size={24} color={colors.textMuted} />}
        divider={false}
        accessibilityLabel={title}
        bodyProps={{ accessibilityValue: current === undefined ? undefined : { text: current } }}
        onPress={open}
        testID={testID}
      />
      {errorText !== null && (
        <Text
          accessibilityRole="alert"
          accessibilityLiveRegion="polite"
          style={[Type.small, { color: colors.danger }]}
          testID="locale-picker-error"
        >
          {errorText}
        </Text>
      )}
      <AppSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        header={{ kind: 'title', title: t(locale, 'common.selectLanguage') }}
        contentStyle={styles.sheet}
        testID={`${testID}-sheet`}
      >
        <Languages current={locale} onPick={(code) => void pick(code)} testID={`${testID}-options`} />
      </AppSheet>
    </View>
  );
}

/**
 * Lists the supported languages as a radio group that scrolls within a share of the window's
 * height: a window 800 high allows 480. It only reports a choice and keeps no selection, so the
 * mark moves when the parent passes a new current language.
 */
function Languages({
  current,
  onPick,
  testID,
}: {
  current: LocaleCode;
  onPick: (code: LocaleCode) => void;
  testID: string;
}) {
  const { colors } = useTheme();
  // Read through the hook, so that turning the phone or resizing the window measures the limit
  // anew.
  const { height } = useWindowDimensions();
  return (
    <ScrollView
      accessibilityRole="radiogroup"
      style={{ maxHeight: Math.round(height * LANGUAGE_LIST_HEIGHT_SHARE) }}
      testID={testID}
    >
      {SUPPORTED_LOCALES.map((code) => {
        const isCurrent = code === current;
        // The text and the check mark share this ink, which has to go with the selected fill
        // behind them.
        const ink = isCurrent ? selectedInk(colors) : colors.text;
        return (
          <Pressable
            key={code}
            accessibilityRole="radio"
            accessibilityLabel={LOCALE_NAMES[code]}
            accessibilityState={{ selected: isCurrent, checked: isCurrent }}
            onPress={() => onPick(code)}
            style={[styles.option, isCurrent && { backgroundColor: selectedFill(colors) }]}
            testID={`locale-${code}`}
          >
            <Text style={[styles.label, { color: ink }]}>{labelOf(code)}</Text>
            {isCurrent && <CheckIcon size={24} color={ink} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: Spacing.two },
  option: {
    minHeight: MIN_TOUCH_TARGET + Spacing.one,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: Spacing.two,
    paddingHorizontal: Spacing.two,
    borderRadius: Radius.md,
  },
  // No wider than its text: an Arabic name would else stand at the far side.
  label: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: FontSize.sub },
});
