/*
 * Lays out the report page and chooses its form from the address. ReportRoute reads the language
 * and the parameters and hands them to ReportScreen. With both a title and a link reference, the
 * screen shows the report about that link; otherwise it shows the title's sheet, with or without a
 * known title. Whichever form appears gets the same field ref and the same way out, so focus and
 * leaving are arranged once, here.
 */
import { useLocalSearchParams } from 'expo-router';
import { useRef } from 'react';
import { KeyboardAvoidingView, StyleSheet, Text, View, type TextInput } from 'react-native';

import { appBarInsetHeight } from '../../chrome/header/AppBar';
import { PageBack } from '../../chrome/header/PageUnderBar';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useFocusOnArrival } from '../../chrome/screen/arrivalFocus';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { firstParam } from '../../core/routes/routePaths';
import { useSafeArea, useUncoveredSideInsets } from '../../design/contentInsets';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { ReferenceReport } from './ReferenceReport';
import { ReportTitleSheet } from './ReportTitleSheet';

export function ReportRoute() {
  return <ReportScreen locale={useAppLocale()} {...useReportParams()} />;
}

/** What the address says is being reported: a title, one of its links, or nothing in particular. */
export function useReportParams() {
  // A parameter repeated in the address arrives as an array, so each is reduced to a single value.
  const { ref, reference } = useLocalSearchParams();
  return { contentRef: firstParam(ref), reference: firstParam(reference) };
}

export function ReportScreen({
  locale,
  contentRef,
  reference,
  barCarriesBack = false,
}: {
  locale: LocaleCode;
  contentRef?: string;
  /** A link of the title's hand-off. */
  reference?: string;
  /**
   * True where the bar above already has a way back; the page's own heading then leaves out its
   * back button.
   */
  barCarriesBack?: boolean;
}) {
  const { colors } = useTheme();
  const { top } = useSafeArea();
  const sides = useUncoveredSideInsets();
  const leave = useLocaleRouter(locale).backOrHome;
  const ownHeading = useOwnPageHeading();
  // The keyboard hook gets this ref and the view's layout events, and its offset goes to
  // KeyboardAvoidingView. The ref and onLayout therefore have to stay on the same outer view.
  const page = useRef<View>(null);
  const keyboard = useWindowKeyboardOffset(page);
  // Both forms receive this ref for their text field, so the focus on arrival works without
  // knowing which one is shown.
  const field = useRef<TextInput>(null);
  useFocusOnArrival(field);

  // A reference without a title isn't enough: the page then falls back to the title's sheet under
  // the general heading.
  const ofLink = contentRef !== undefined && reference !== undefined;
  const general = t(locale, 'settings.help.reportAction');
  const link = t(locale, 'library.handoff.report');
  // A title's report passes null here, although the heading drawn below has a text for that case
  // too. A change to one choice usually needs a look at the other.
  useScreenTitle(ofLink ? link : contentRef ? null : general);

  return (
    <View
      ref={page}
      onLayout={keyboard.onLayout}
      style={[styles.fill, { backgroundColor: colors.background }]}
    >
      <KeyboardAvoidingView
        behavior={screenKeyboardBehavior()}
        keyboardVerticalOffset={keyboard.offset}
        style={[styles.fill, { paddingStart: sides.start, paddingEnd: sides.end }]}
      >
        {ownHeading && (
          <View style={[styles.heading, { paddingTop: appBarInsetHeight(top) + Spacing.two }]}>
            {!barCarriesBack && <PageBack locale={locale} />}
            <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
              {ofLink ? link : contentRef ? t(locale, 'catalog.report.title') : general}
            </Text>
          </View>
        )}
        {ofLink ? (
          <ReferenceReport
            locale={locale}
            contentRef={contentRef}
            reference={reference}
            fieldRef={field}
            showHeading={ownHeading}
            onDone={leave}
          />
        ) : (
          <ReportTitleSheet locale={locale} contentRef={contentRef} onClose={leave} fieldRef={field} />
        )}
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, heading: { paddingHorizontal: Spacing.three } });
