/*
 * Shows a title report as one step at a time. The hook holds the state, and this component picks
 * the view from it: a failed read of the reasons comes first, then the receipt, and otherwise the
 * head with the current step. Each step gets the whole report object and calls its functions,
 * which come back here as a new step or new errors. The phone's back button and the one in the
 * head use the same function to go back.
 */
import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { ReportFlowBackHandler, ReportStepHead } from '../../../chrome/controls/reportFlow';
import type { CatalogRef } from '../../../core/catalogRefs';
import { useSharedRetry } from '../../../design/sharedRetry';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { HelpPrimary } from '../../help/controls';
import { RateLimitLine, ReportColumn, ReportLine, TitleReportSent } from '../reportParts';
import { ContactStep } from './ContactStep';
import { DetailsStep } from './DetailsStep';
import { ReasonStep } from './ReasonStep';
import type { ReportStep } from './stepRules';
import { useTitleReport } from './useTitleReport';
import { WhichStep } from './WhichStep';

/**
 * The type asks for an entry for each step, so a new step without a heading does not compile.
 */
const TITLES: Readonly<Record<ReportStep, string>> = {
  which: 'catalog.report.whichTitle',
  reason: 'catalog.report.flow.reasonTitle',
  contact: 'catalog.report.flow.contactTitle',
  details: 'catalog.report.flow.detailsTitle',
};

/** A report for everybody, also without an account: which title, why, who says so, and what it is. */
export function ReportTitleSteps({
  locale,
  contentRef,
  onClose,
  fieldRef,
}: {
  locale: LocaleCode;
  contentRef?: CatalogRef;
  onClose?: () => void;
  fieldRef?: RefObject<TextInput | null>;
}) {
  const report = useTitleReport(locale, contentRef);
  const { step, index, subject, secondsToWait } = report;
  // Stands above the early returns because hooks must run in the same order on each render. While
  // a wait is running no retry is handed over, just as the button below is disabled: both open at
  // 0 seconds.
  useSharedRetry(report.reasonsFailed && secondsToWait === 0 ? report.retryReasons : undefined);

  if (report.reasonsFailed) {
    return (
      <ReportColumn>
        <ReportLine>{t(locale, 'catalog.report.reasonsUnavailable')}</ReportLine>
        <RateLimitLine locale={locale} seconds={secondsToWait} />
        <HelpPrimary
          label={t(locale, 'common.retry')}
          onPress={report.retryReasons}
          disabled={secondsToWait > 0}
        />
      </ReportColumn>
    );
  }
  // Comes before the steps, so that once a report is sent its form is gone.
  if (report.receipt) return <TitleReportSent locale={locale} receipt={report.receipt} onClose={onClose} />;

  // Null while the title loads or none is named, since there is no label then.
  const about = report.titleNotFound
    ? t(locale, 'catalog.report.titleNotFound')
    : subject.label && t(locale, 'catalog.report.resolvedRef', { reference: subject.label });
  // The first step shows the title below its own box, so the head names it from the next step on.
  // With a given title the flow starts there.
  const afterWhich = step !== 'which';

  return (
    // Each step starts at its top.
    <ReportColumn key={step}>
      <ReportFlowBackHandler
        locale={locale}
        canStepBack={index > 0}
        stepBack={report.back}
        typed={report.note.trim() !== '' && !report.isBelow}
        isKept={report.isKept}
        onLeave={() => {
          report.discard();
          onClose?.();
        }}
      />
      <ReportStepHead
        locale={locale}
        step={index + 1}
        total={report.total}
        title={t(locale, TITLES[step])}
        subject={afterWhich ? about : null}
        subjectLoading={afterWhich && subject.loading}
        onBack={index > 0 ? report.back : undefined}
      />
      {step === 'which' && <WhichStep locale={locale} report={report} about={about} fieldRef={fieldRef} />}
      {step === 'reason' && <ReasonStep locale={locale} report={report} />}
      {step === 'contact' && <ContactStep locale={locale} report={report} />}
      {step === 'details' && <DetailsStep locale={locale} report={report} />}
    </ReportColumn>
  );
}
