/*
 * Draws the last step: the description, a line on how much is missing, and the send button. The
 * text lives in the report object, which also decides whether it may be sent; the component itself
 * holds just a handle on the input. What goes wrong shows between box and button, as a message on
 * the note, one on the whole form, or the time to wait.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';

import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../../design/theme/tokens';
import { FieldError, FormError } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { HelpPrimary } from '../../help/controls';
import { RateLimitLine, REPORT_BOX_HEIGHT, ReportBox } from '../reportParts';
import { countReportWords, REPORT_NOTE_MAX_LENGTH, REPORT_NOTE_MIN_LENGTH } from '../reportRules';
import type { TitleReport } from './useTitleReport';

const FOCUS_DELAY_MS = 250;

export function DetailsStep({ locale, report }: { locale: LocaleCode; report: TitleReport }) {
  const { note, answer, isCopyright, fieldErrors, formError } = report;
  const { colors } = useTheme();
  const box = useRef<TextInput>(null);
  useEffect(() => {
    // Asks for focus a moment after the step appears. The empty dependency list keeps later
    // renders from pulling the focus back, and the step is mounted anew on each visit, so it
    // happens again then.
    const timer = setTimeout(() => box.current?.focus(), FOCUS_DELAY_MS);
    // Going back within the delay stops the timer.
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <View style={styles.label}>
        <Text style={[Type.subMedium, { color: colors.text }]}>{t(locale, 'catalog.report.noteLabel')}</Text>
        <Text style={[Type.small, { color: colors.textMuted }]}>
          {t(locale, 'catalog.report.noteRequired')}
        </Text>
      </View>
      <ReportBox
        ref={box}
        multiline
        minHeight={REPORT_BOX_HEIGHT}
        value={note}
        onChangeText={(text) => answer({ note: text })}
        maxLength={REPORT_NOTE_MAX_LENGTH}
        placeholder={t(locale, `catalog.report.notePlaceholder${isCopyright ? 'Copyright' : ''}`)}
        accessibilityLabel={t(locale, 'catalog.report.noteLabel')}
      />
      <Counter locale={locale} report={report} />
      <FieldError problem={fieldErrors.note} />
      <FormError message={formError} />
      <RateLimitLine locale={locale} seconds={report.secondsToWait} />
      <HelpPrimary
        label={t(locale, 'catalog.report.submit')}
        onPress={report.submit}
        disabled={!report.canSend}
        busy={report.busy}
      />
    </>
  );
}

/** How much is still missing until the description says enough. */
function Counter({ locale, report }: { locale: LocaleCode; report: TitleReport }) {
  const { note, noteLength, isLongEnough, wantsWords } = report;
  const { colors } = useTheme();
  // A text can have enough characters and still too few words, so the success colour needs both.
  const isEnough = isLongEnough && !wantsWords;
  const text = () => {
    // Has to come first: whenever words are wanted the text is already long enough, so the next
    // line would answer "enough" too early.
    if (wantsWords) return t(locale, 'catalog.report.oneBox.wordCount', { count: countReportWords(note) });
    if (isLongEnough) return t(locale, 'catalog.report.noteEnough');
    // The count is of the trimmed text: five letters and three spaces at the end show as 5.
    return t(locale, 'catalog.report.noteCounter', { count: noteLength, min: REPORT_NOTE_MIN_LENGTH });
  };
  return <Text style={[Type.small, { color: isEnough ? colors.success : colors.textMuted }]}>{text()}</Text>;
}

const styles = StyleSheet.create({
  label: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline', gap: Spacing.two },
});
