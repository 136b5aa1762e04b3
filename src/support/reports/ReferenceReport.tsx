/*
 * Lets a member report one reference of a title and say why. `ReferenceReport` owns the letter,
 * the error and the rate limit and chooses what to show: ghosts while the session loads, a sign-in
 * prompt for guests, a confirmation once sent, otherwise the form. `ReferenceForm` only draws that
 * state and passes typing, sending and leaving back to the letter. A failed send comes back
 * through `onFailed`, which feeds either the waiting time or the error message.
 */
import { useRef, useState, type RefObject } from 'react';
import { View, type TextInput } from 'react-native';

import { GuestState } from '../../chrome/account/GuestState';
import { ReportFlowBackHandler, ReportStepHead } from '../../chrome/controls/reportFlow';
import { errorMessage, rateLimitWait } from '../../core/errors';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { Bone, TextBone } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import { SecondaryButton } from '../../forms/buttons';
import { FormError } from '../../forms/formTexts';
import { useLetter, type LetterForm } from '../../forms/useLetter';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { HelpPrimary } from '../help/controls';
import { HelpText } from '../help/kit';
import {
  HANDOFF_REPORT_REASON_MAX_LENGTH,
  isHandoffReportReasonSufficient,
  reportHandoffReference,
} from './handoffReport';
import { RateLimitLine, ReportBox, ReportColumn, ReportLine, ReportSent } from './reportParts';

/**
 * Shared by the field and its ghost, so the layout keeps its place when the form replaces the
 * ghosts.
 */
const BOX_HEIGHT = 96;
/**
 * Serves as the starting words and, through `typeof`, as the shape of the letter that the form
 * receives.
 */
const NO_WORDS = { reason: '' };
const REPORT_FAILED = { namespace: 'ReportScreen', message: 'hand-off report failed' };

type ReferenceReportProps = {
  locale: LocaleCode;
  contentRef: string;
  reference: string;
  fieldRef?: RefObject<TextInput | null>;
  showHeading: boolean;
  onDone: () => void;
};

/** A member's word on one link of a title. */
export function ReferenceReport(props: ReferenceReportProps) {
  const { locale, contentRef, reference, onDone } = props;
  const { status } = useAuth();
  const { isMember } = usePageMember();
  const [sent, setSent] = useState(false);
  const [error, setError] = useState<unknown>(null);
  const rateLimit = useRateLimit();
  // The place holds both the title and the reference, so reports on two links of one title have
  // different places.
  const letter = useLetter({
    place: `report:${contentRef}:${reference}`,
    start: NO_WORDS,
    send({ reason }) {
      // Clears the message of the last attempt, so it doesn't stand beside a new one that is still
      // running.
      setError(null);
      return reportHandoffReference(reference, contentRef, reason);
    },
    onSent: () => setSent(true),
    onFailed(failure) {
      const wait = rateLimitWait(failure);
      // Null means that the failure was no rate limit. The test is against null and not for truth,
      // so a wait of 0 seconds still counts as a limit and isn't shown as an error.
      if (wait !== null) rateLimit.setRateLimited(wait);
      else setError(failure);
    },
    sentText: t(locale, 'library.handoff.reported'),
    failureText: (failure) => errorMessage(failure, locale),
    warning: REPORT_FAILED,
  });

  // Comes before the guest check, because somebody whose session is still loading isn't known to
  // be a guest and would see the sign-in prompt for a moment. A known member goes straight on,
  // even while the status is loading. The hooks all stand above these returns, since React needs
  // them called in the same order on each render.
  if (!isMember && status === 'loading') {
    return (
      <ReportColumn>
        <Head {...props} />
        <GhostRegion locale={locale} style={{ gap: Spacing.three }}>
          <Bone height={BOX_HEIGHT} radius={Radius.lg} />
          <TextBone fontSize={FontSize.caption} width="62%" />
          <Bone height={MIN_TOUCH_TARGET} radius={Radius.lg} />
          <Bone height={MIN_TOUCH_TARGET} radius={Radius.lg} />
        </GhostRegion>
      </ReportColumn>
    );
  }
  if (!isMember) {
    return <GuestState locale={locale} reasonKey="library.handoff.reportSignIn" />;
  }
  if (sent) {
    return (
      <ReportSent locale={locale} onClose={onDone}>
        <ReportLine>{t(locale, 'library.handoff.reported')}</ReportLine>
      </ReportSent>
    );
  }
  // The letter and its outcome live in this component, so they outlast the form when another view
  // takes its place for a while.
  return <ReferenceForm {...props} letter={letter} error={error} rateLimit={rateLimit} />;
}

function Head({ locale, showHeading }: Pick<ReferenceReportProps, 'locale' | 'showHeading'>) {
  // The report has a single step. Without `showHeading` the subject is null and the details title
  // stands alone.
  return (
    <ReportStepHead
      locale={locale}
      step={1}
      total={1}
      title={t(locale, 'catalog.report.flow.detailsTitle')}
      subject={showHeading ? t(locale, 'library.handoff.report') : null}
    />
  );
}

function ReferenceForm(
  props: ReferenceReportProps & {
    letter: LetterForm<typeof NO_WORDS>;
    error: unknown;
    rateLimit: RateLimit;
  },
) {
  const { locale, fieldRef, onDone, letter, error, rateLimit } = props;
  const { reason } = letter.words;
  // A ref and not state, because the mark must be readable at once; a state change would show only
  // after the next render.
  const isGivenUp = useRef(false);
  const leave = () => {
    // The mark is set before `onDone`, so whatever that call sets off already finds the report
    // given up. Cancel and the back handler both leave this way.
    isGivenUp.current = true;
    letter.discard();
    onDone();
  };

  // Words of white space alone don't count as typed. Sending needs a sufficient reason and no
  // running rate limit, while Cancel has no such condition.
  return (
    <ReportColumn>
      <ReportFlowBackHandler
        locale={locale}
        canStepBack={false}
        typed={reason.trim() !== '' && !letter.isBelow}
        isKept={letter.isKept}
        isGivenUp={isGivenUp}
        onLeave={leave}
      />
      <Head {...props} />
      <ReportBox
        ref={fieldRef}
        multiline
        minHeight={BOX_HEIGHT}
        value={reason}
        onChangeText={(typed) => letter.change({ reason: typed })}
        maxLength={HANDOFF_REPORT_REASON_MAX_LENGTH}
        placeholder={t(locale, 'library.handoff.reportReason')}
        accessibilityLabel={t(locale, 'library.handoff.reportReason')}
      />
      <HelpText tone="muted">{t(locale, 'library.handoff.reportReasonMin')}</HelpText>
      <FormError message={error} />
      <RateLimitLine locale={locale} seconds={rateLimit.retryAfter} />
      <View style={{ gap: Spacing.two }}>
        <HelpPrimary
          label={t(locale, 'library.handoff.reportSend')}
          onPress={letter.send}
          disabled={!isHandoffReportReasonSufficient(reason) || rateLimit.isRateLimited}
          busy={letter.busy}
        />
        <SecondaryButton label={t(locale, 'common.cancel')} onPress={leave} />
      </View>
    </ReportColumn>
  );
}
