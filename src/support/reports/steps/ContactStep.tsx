import { Text } from 'react-native';

import { CheckboxRow } from '../../../design/rows';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Type } from '../../../design/theme/tokens';
import { Field } from '../../../forms/Field';
import { FieldError } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { HelpPrimary } from '../../help/controls';
import { HelpText } from '../../help/kit';
import { copyrightNoticeAddress, copyrightNoticePostal } from '../copyrightNotices';
import { ReportLine } from '../reportParts';
import { REPORT_SIGNATURE_MAX_LENGTH } from '../reportRules';
import type { TitleReport } from './useTitleReport';

type StepProps = { locale: LocaleCode; report: TitleReport };

export function ContactStep({ locale, report }: StepProps) {
  const { asksContact, isCopyright, isContactComplete, contactProblems, next } = report;
  const hold = contactProblems.length > 0 ? 'contactHoldGuest' : 'contactHoldCopyright';
  return (
    <>
      {asksContact && <Reporter locale={locale} report={report} />}
      {isCopyright && <Statements locale={locale} report={report} />}
      <HelpPrimary
        label={t(locale, 'common.next')}
        onPress={next}
        disabled={!isContactComplete}
        haptic="tap"
      />
      {!isContactComplete && <HelpText tone="muted">{t(locale, `catalog.report.flow.${hold}`)}</HelpText>}
    </>
  );
}

function Reporter({ locale, report }: StepProps) {
  const { draft, answer, fieldErrors, setFieldError, showProblem } = report;
  // Gives both fields the same behaviour: typing writes the draft, and leaving the field checks
  // it.
  const field = (name: 'guestName' | 'guestEmail') => ({
    label: t(locale, `catalog.report.${name}`),
    value: draft[name] ?? '',
    error: fieldErrors[name],
    onChangeText(value: string) {
      answer({ [name]: value });
      // Called without a message, this takes the field's entry out, so an old complaint goes with
      // the first change.
      setFieldError(name);
    },
    // The check waits until the field is left, so a half-typed address is not called wrong.
    onBlur: () => showProblem(name),
  });
  return (
    <>
      <Field {...field('guestName')} autoComplete="name" />
      <Field
        {...field('guestEmail')}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
      />
    </>
  );
}

/** What the law wants of whoever claims a work as theirs. */
function Statements({ locale, report }: StepProps) {
  const { app, draft, answer, fieldErrors, setFieldError } = report;
  const { colors } = useTheme();
  // Draws one tick box. An answer that was not given yet is undefined and shows as unticked, just
  // like false.
  const statement = (name: 'goodFaithStatement' | 'accuracyStatement', text: string) => (
    <CheckboxRow
      checked={draft[name] === true}
      onChange={(checked) => {
        // Taking the tick away writes false, which closes the step again.
        answer({ [name]: checked });
        setFieldError(name);
      }}
    >
      {t(locale, `catalog.report.copyright.${text}`)}
    </CheckboxRow>
  );
  return (
    <>
      {statement('goodFaithStatement', 'goodFaith')}
      {statement('accuracyStatement', 'accuracy')}
      <FieldError problem={fieldErrors.goodFaithStatement} />
      <FieldError problem={fieldErrors.accuracyStatement} />
      <Field
        label={t(locale, 'catalog.report.copyright.signatureLabel')}
        value={draft.signature ?? ''}
        error={fieldErrors.signature}
        onChangeText={(signature) => {
          // Goes the same way as the fields above: first the answer, then the old complaint about
          // it.
          answer({ signature });
          setFieldError('signature');
        }}
        maxLength={REPORT_SIGNATURE_MAX_LENGTH}
        autoCapitalize="words"
        autoComplete="name"
      />
      <ReportLine>{t(locale, 'catalog.report.copyright.agentHeading')}</ReportLine>
      {[copyrightNoticeAddress(app), copyrightNoticePostal(app)].map((line) => (
        <Text key={line} selectable style={[Type.small, { color: colors.textSecondary }]}>
          {line}
        </Text>
      ))}
    </>
  );
}
