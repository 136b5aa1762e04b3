import { useRef, useState, type RefObject } from 'react';
import { Text, View, type TextInput } from 'react-native';

import { GuestState } from '../../chrome/account/GuestState';
import { ReportFlowBackHandler, ReportStepHead } from '../../chrome/controls/reportFlow';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, errorMessage, rateLimitWait } from '../../core/errors';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { useWrite } from '../../core/state/useWrite';
import { Bone, TextBone } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import { FieldError, FormError } from '../../forms/formTexts';
import { useRateLimit } from '../../forms/useRateLimit';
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

const REPORT_FAILED = { namespace: 'ReportOneBox', message: 'report failed' };

type OneBoxProps = {
  locale: LocaleCode;
  contentRef: CatalogRef;
  onClose?: () => void;
  fieldRef?: RefObject<TextInput | null>;
};

/** A member's report about a title, in their own words. */
export function ReportOneBox(props: OneBoxProps) {
  const { locale, contentRef, onClose } = props;
  const { status } = useAuth();
  const { isMember } = usePageMember();
  const subject = useReportSubject(contentRef, locale, REPORT_FAILED.namespace);
  const [receipt, setReceipt] = useState<ReportReceipt | null>(null);
  // Whoever has to sign in again finds their words still there.
  const [text, setText] = useState('');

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
  if (receipt) return <TitleReportSent locale={locale} receipt={receipt} onClose={onClose} />;
  return <OneBoxForm {...props} subject={subject} text={text} onType={setText} onSent={setReceipt} />;
}

function OneBoxForm({
  locale,
  contentRef,
  onClose,
  fieldRef,
  subject,
  text,
  onType,
  onSent,
}: OneBoxProps & {
  subject: ReturnType<typeof useReportSubject>;
  text: string;
  onType: (text: string) => void;
  onSent: (receipt: ReportReceipt) => void;
}) {
  const { colors } = useTheme();
  const rateLimit = useRateLimit();
  const [wasHeld, setWasHeld] = useState(false);
  const [errors, setErrors] = useState<{ note?: string; form?: string }>({});
  // The same description is the same report, however often it is sent.
  const sent = useRef({ note: '', key: '' });

  const send = useWrite(
    (note: string) => {
      if (sent.current.note !== note) sent.current = { note, key: reportIdempotencyKey(contentRef) };
      setErrors({});
      return sendReport(
        buildReportBody({ contentRef, reason: 'other', note }, true, sent.current.key),
        locale,
      );
    },
    {
      onDone: onSent,
      onFailed(error) {
        const wait = rateLimitWait(error);
        if (wait !== null) rateLimit.setRateLimited(wait);
        else setErrors(errorsOf(error, locale));
      },
      warning: REPORT_FAILED,
    },
  );

  const sufficient = isReportDescriptionSufficient(text);
  const wordCount = t(locale, 'catalog.report.oneBox.wordCount', { count: countReportWords(text) });
  const sayWhatIsMissing = () => {
    if (sufficient || send.busy || rateLimit.isRateLimited) return;
    setWasHeld(true);
    announce(wordCount);
  };

  return (
    <ReportColumn>
      <ReportFlowBackHandler
        locale={locale}
        canStepBack={false}
        typed={text.trim() !== ''}
        onLeave={onClose}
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
          onType(typed);
          setErrors(({ form }) => ({ form }));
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
      <FieldError message={errors.note} />
      <FormError message={errors.form} />
      <RateLimitLine locale={locale} seconds={rateLimit.retryAfter} />
      <HelpPrimary
        label={t(locale, 'catalog.report.submit')}
        onPress={() => send.run(text.trim())}
        disabled={!sufficient || rateLimit.isRateLimited}
        busy={send.busy}
        onRefused={sayWhatIsMissing}
      />
      <RightsHolderEmailLine locale={locale} />
    </ReportColumn>
  );
}

function errorsOf(error: unknown, locale: LocaleCode): { note?: string; form?: string } {
  if (!(error instanceof ApiError)) return { form: t(locale, 'catalog.report.error.unexpected') };
  if (!error.hasFieldErrors) return { form: errorMessage(error, locale) };
  const messages = (ofNote: boolean) =>
    error.errors
      .filter(({ field }) => (field === 'note') === ofNote)
      .map(({ message }) => message)
      .join('\n');
  return { note: messages(true), form: messages(false) };
}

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
