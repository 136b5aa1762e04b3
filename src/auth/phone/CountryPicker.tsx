/*
 * Shows the chosen country as a button that unfolds a searchable list beneath itself. The choice
 * belongs to the parent, while whether the list is open and what is typed in the search are kept
 * here. The list for the current language is narrowed by the search and drawn as rows, and a tap
 * on a row reports the country upwards and folds the list again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ChevronDownIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { FittedText } from '../../device/FittedText';
import { Field } from '../../forms/Field';
import { isolatedIn } from '../../i18n/isolated';
import { isRTL, type LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { countriesFor, searchCountries, type PhoneCountry } from './phoneCountries';

/** The country whose dial code a number gets. Its list opens in place and scrolls with the page. */
export function CountryPicker({
  locale,
  country,
  onCountry,
}: {
  locale: LocaleCode;
  country: PhoneCountry;
  onCountry: (country: PhoneCountry) => void;
}) {
  const { colors } = useTheme();
  const [isOpen, setOpen] = useState(false);
  // Held above the list, so the text outlives a closing by the button; picking a country clears
  // it.
  const [query, setQuery] = useState('');
  const countries = countriesFor(locale);
  // The country is looked up again by its code, so its name follows the current language even if
  // the parent holds an object from another one. If the list lacks that code, the given object is
  // shown as it is.
  const shown = countries.find(({ code }) => code === country.code) ?? country;
  const label = t(locale, 'auth.phone.selectCountry');

  return (
    <View style={styles.column}>
      <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityValue={{ text: `${shown.name} ${shown.dialCode}` }}
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        testID="auth-phone-country"
        style={[styles.box, { backgroundColor: colors.surface, borderColor: colors.border }]}
      >
        {/* The code at the end matters most: a long name gives way. */}
        <FittedText
          minimumFontScale={0.75}
          ellipsizeMode="middle"
          style={[Type.body, styles.fill, { color: colors.text }]}
        >
          {`${flagged(shown, locale)}  ${isolatedIn(locale, shown.dialCode)}`}
        </FittedText>
        <ChevronDownIcon size={20} color={colors.textSecondary} />
      </Pressable>
      {isOpen && (
        <View testID="auth-phone-country-list" style={styles.column}>
          <Field
            label={t(locale, 'auth.phone.searchCountries')}
            value={query}
            onChangeText={setQuery}
            autoCapitalize="none"
            autoCorrect={false}
            testID="auth-phone-country-search"
          />
          <Matches
            locale={locale}
            countries={searchCountries(query, countries)}
            picked={shown.code}
            onPick={(picked) => {
              // The parent stores the choice, and the new country comes back as a prop.
              onCountry(picked);
              setOpen(false);
              // Without this the next opening would still be narrowed to the old search.
              setQuery('');
            }}
          />
        </View>
      )}
    </View>
  );
}

/**
 * Draws the rows that the search left, or a line saying that there are none. The selected row is
 * found by comparing codes, so it doesn't matter whether the parent's country is the same object
 * as the one in the list.
 */
function Matches({
  locale,
  countries,
  picked,
  onPick,
}: {
  locale: LocaleCode;
  countries: readonly PhoneCountry[];
  picked: string;
  onPick: (country: PhoneCountry) => void;
}) {
  const { colors } = useTheme();
  // An empty result gets a text of its own, so that a search without a match doesn't look like a
  // list that failed to appear.
  if (!countries.length) {
    return <Text style={[Type.small, { color: colors.textMuted }]}>{t(locale, 'auth.phone.noResults')}</Text>;
  }
  // The rows are returned as a bare array, so they become direct children of the column that holds
  // the search field and take its gaps.
  return countries.map((country) => (
    <Pressable
      key={country.code}
      accessibilityRole="button"
      accessibilityState={{ selected: country.code === picked }}
      onPress={() => onPick(country)}
      testID={`auth-phone-country-${country.code}`}
      style={styles.row}
    >
      <Text numberOfLines={1} style={[Type.body, styles.fill, { color: colors.text }]}>
        {flagged(country, locale)}
      </Text>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{country.dialCode}</Text>
    </Pressable>
  ));
}

/** A flag counts as Latin, and would turn an Arabic line around. */
function flagged({ flag, name }: PhoneCountry, locale: LocaleCode): string {
  // The mark U+200F is invisible but counts as a right-to-left letter. It has to stand first,
  // because the first strong character decides the direction of the line. Other languages get the
  // flag and the name alone.
  return `${isRTL(locale) ? '\u200F' : ''}${flag}  ${name}`;
}

const styles = StyleSheet.create({
  column: { gap: Spacing.one },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, minHeight: MIN_TOUCH_TARGET },
  fill: { flex: 1 },
});
