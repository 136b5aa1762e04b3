/*
 * Draws a one-field report about a title and decides what stands in its place: a skeleton while
 * the session settles, a sign-in prompt for a guest, or the receipt once the report has gone.
 * ReportOneBox owns the letter, the errors, the rate limit and the receipt, and passes what the
 * form needs down to OneBoxForm. The button there calls letter.send, which runs the send callback
 * here. The outcome returns through onSent as a receipt, or through onFailed as a wait or as error
 * texts.
 */
import { useState, type Dispatch, type RefObject, type SetStateAction } from 'react';
import { Text, View, type TextInput } from 'react-native';

import { GuestState } from '../../chrome/account/GuestState';
import { ReportFlowBackHandler, ReportStepHead } from '../../chrome/controls/reportFlow';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, errorMessage, rateLimitWait } from '../../core/errors';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { Bone, TextBone } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import { FieldError, FormError } from '../../forms/formTexts';
import { useLetter, type LetterForm } from '../../forms/useLetter';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { HelpPrimary } from '../help/controls';
import { RateLimitLine, REPORT_BOX_HEIGHT, ReportBox, ReportColumn, TitleReportSent } from './reportParts';
import {
  buildReportBody,
  countReportWords,
  isReportDescriptionSufficient,
  REPORT_NOTE_MAX_LENGTH,
  reportIdempotencyKey,
} from './reportRules';
import { sendReport, type ReportReceipt } from './reportsApi';
import { useReportSubject } from './reportSubject';
import { RightsHolderEmailLine } from './RightsHolderEmailLine';

/**
 * Kept outside the component so that each render passes the same object; its type also fixes the
 * shape of the letter's words.
 */
const NO_WORDS = { text: '' };
const REPORT_FAILED = { namespace: 'ReportOneBox', message: 'report failed' };

/**
 * The note's text stands under the box. The form's value is unknown because it can be a translated
 * sentence, joined messages or the ApiError itself.
 */
type Errors = { note?: string; form?: unknown };

type OneBoxProps = {
  locale: LocaleCode;
  contentRef: CatalogRef;
  onClose?: () => void;
  /**
   * Lets the screen around the form reach the text box, for example to focus it on arrival.
   */
  fieldRef?: RefObject<TextInput | null>;
};

/** A member's report about a title, in their own words. */
export function ReportOneBox(props: OneBoxProps) {
  const { locale, contentRef, onClose } = props;
  const { status } = useAuth();
  const { isMember } = usePageMember();
  // This and the other hooks come before the early returns below, because React needs the same
  // hooks in the same order on each render.
  const subject = useReportSubject(contentRef, locale, REPORT_FAILED.namespace);
  const [receipt, setReceipt] = useState<ReportReceipt | null>(null);
  const rateLimit = useRateLimit();
  const [errors, setErrors] = useState<Errors>({});
  const letter = useLetter({
    place: `report:${contentRef}`,
    start: NO_WORDS,
    // Old errors go first, so a new attempt doesn't run under the messages of the last one. The
    // reason is fixed, since this form offers no choice. The body is built as for a signed-in
    // sender, which holds because guests never get as far as the form.
    send({ text }, { key }) {
      setErrors({});
      const draft = { contentRef, reason: 'other', note: text.trim() };
      return sendReport(
        buildReportBody(
          draft,
          true,
          key(() => reportIdempotencyKey(contentRef)),
        ),
        locale,
      );
    },
    onSent: setReceipt,
    // A wait, even one of zero, goes to the rate limit and leaves the errors empty; any other
    // failure becomes error texts.
    onFailed(error) {
      const wait = rateLimitWait(error);
      if (wait !== null) rateLimit.setRateLimited(wait);
      else setErrors(errorsOf(error, locale));
    },
    sentText: t(locale, 'catalog.report.successTitle'),
    failureText: (error) => errorMessage(error, locale),
    warning: REPORT_FAILED,
  });

  // Membership is asked first: a known member goes straight to the form even while the status is
  // still loading.
  if (!isMember && (status === 'loading' || status === 'two_factor_pending')) {
    return <Checking locale={locale} />;
  }
  if (!isMember) {
    return (
      <GuestState
        locale={locale}
        reasonKey="library.handoff.reportSignIn"
        placement="top"
        footer={
          <View style={{ paddingHorizontal: Spacing.three }}>
            <RightsHolderEmailLine locale={locale} />
          </View>
        }
      />
    );
  }
  // Nothing here sets the receipt back to null, so the thanks stay until the component is
  // unmounted.
  if (receipt) return <TitleReportSent locale={locale} receipt={receipt} onClose={onClose} />;
  return <OneBoxForm {...props} {...{ subject, letter, errors, setErrors, rateLimit }} />;
}

function OneBoxForm({
  locale,
  onClose,
  fieldRef,
  subject,
  letter,
  errors,
  setErrors,
  rateLimit,
}: OneBoxProps & {
  subject: ReturnType<typeof useReportSubject>;
  letter: LetterForm<typeof NO_WORDS>;
  errors: Errors;
  setErrors: Dispatch<SetStateAction<Errors>>;
  rateLimit: RateLimit;
}) {
  const { colors } = useTheme();
  // True after a press was refused for too few words. It turns the count red until the text
  // suffices, so nobody sees red before trying to send.
  const [wasHeld, setWasHeld] = useState(false);
  const { text } = letter.words;

  // Length and words both count: "aa bb cc dd ee" has five words but 14 characters, one short of
  // the minimum.
  const sufficient = isReportDescriptionSufficient(text);
  const wordCount = t(locale, 'catalog.report.oneBox.wordCount', { count: countReportWords(text) });
  // The button also refuses while sending or rate limited. Then the words aren't what is missing,
  // so nothing is said. Otherwise the count is spoken, since a change of colour can't be heard.
  const sayWhatIsMissing = () => {
    if (sufficient || letter.busy || rateLimit.isRateLimited) return;
    setWasHeld(true);
    announce(wordCount);
  };

  return (
    <ReportColumn>
      <ReportFlowBackHandler
        locale={locale}
        canStepBack={false}
        typed={text.trim() !== '' && !letter.isBelow}
        isKept={letter.isKept}
        onLeave={() => {
          // The words are dropped before the form closes, so leaving this way keeps no draft.
          letter.discard();
          onClose?.();
        }}
      />
      <ReportStepHead
        locale={locale}
        step={1}
        total={1}
        title={t(locale, 'catalog.report.oneBox.title')}
        subject={subject.label && t(locale, 'catalog.report.resolvedRef', { reference: subject.label })}
        subjectLoading={subject.loading}
      />
      <ReportBox
        ref={fieldRef}
        multiline
        minHeight={REPORT_BOX_HEIGHT}
        value={text}
        onChangeText={(typed) => {
          letter.change({ text: typed });
          // A note error spoke of the earlier text and goes with the first change; an error of the
          // whole form stays until the next attempt.
          setErrors(({ form }) => ({ form }));
          // Judges the new text, because the value computed above still belongs to the previous
          // render.
          if (isReportDescriptionSufficient(typed)) setWasHeld(false);
        }}
        maxLength={REPORT_NOTE_MAX_LENGTH}
        placeholder={t(locale, 'catalog.report.oneBox.placeholder')}
        accessibilityLabel={t(locale, 'catalog.report.oneBox.title')}
        accessibilityHint={wordCount}
      />
      <Text
        style={[
          Type.small,
          { color: sufficient ? colors.success : wasHeld ? colors.danger : colors.textMuted },
        ]}
      >
        {wordCount}
      </Text>
      <FieldError problem={errors.note} />
      <FormError message={errors.form} />
      <RateLimitLine locale={locale} seconds={rateLimit.retryAfter} />
      <HelpPrimary
        label={t(locale, 'catalog.report.submit')}
        onPress={letter.send}
        disabled={!sufficient || rateLimit.isRateLimited}
        busy={letter.busy}
        onRefused={sayWhatIsMissing}
      />
      <RightsHolderEmailLine locale={locale} />
    </ReportColumn>
  );
}

/**
 * Failures that aren't an ApiError get a general sentence, and an ApiError without field errors is
 * handed on whole.
 */
function errorsOf(error: unknown, locale: LocaleCode): Errors {
  if (!(error instanceof ApiError)) return { form: t(locale, 'catalog.report.error.unexpected') };
  if (!error.hasFieldErrors) return { form: error };
  // Splits the messages by field: errors on note, reason and contentRef put the first under the
  // box and join the other two, one per line, for the form. A side without messages becomes an
  // empty string.
  const messages = (ofNote: boolean) =>
    error.errors
      .filter(({ field }) => (field === 'note') === ofNote)
      .map(({ message }) => message)
      .join('\n');
  return { note: messages(true), form: messages(false) };
}

/**
 * Uses the form's heading and the same box height, so little moves when the real form takes its
 * place.
 */
function Checking({ locale }: { locale: LocaleCode }) {
  return (
    <ReportColumn>
      <ReportStepHead locale={locale} step={1} total={1} title={t(locale, 'catalog.report.oneBox.title')} />
      <GhostRegion locale={locale} style={{ gap: Spacing.three }}>
        <Bone height={REPORT_BOX_HEIGHT} radius={Radius.lg} />
        <TextBone fontSize={FontSize.small} width="45%" />
        <Bone height={MIN_TOUCH_TARGET} radius={Radius.lg} />
      </GhostRegion>
    </ReportColumn>
  );
}
