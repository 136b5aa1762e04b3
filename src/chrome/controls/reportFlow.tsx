import { useRef, type RefObject } from 'react';

import type { LocaleCode } from '../../i18n/locales';
import { DraftGuard } from '../screen/DraftGuard';
import { useBackPress } from '../sheets/backPress';
import { confirmDestructive } from '../sheets/confirm';
import { STEP_PROGRESS_HEIGHT, StepHead } from './steps';

export const ReportStepHead = StepHead;
export const REPORT_FLOW_PROGRESS_HEIGHT = STEP_PROGRESS_HEIGHT;

type ReportFlowBack = {
  locale: LocaleCode;
  canStepBack: boolean;
  stepBack?: () => void;
  /** There is something to lose. */
  typed: boolean;
  onLeave?: () => void;
};

/** The phone's back button leads through a report's steps, and asks before it throws a written one away. */
export function useReportFlowBack({ locale, canStepBack, stepBack, typed, onLeave }: ReportFlowBack): void {
  const askToLeave = async () => {
    if (await confirmReportDiscard(locale)) onLeave?.();
  };
  useBackPress(() => {
    if (!canStepBack && !typed) return false;
    if (canStepBack) stepBack?.();
    else void askToLeave();
    return true;
  });
}

/** The same for all other ways out of the page, unless what was written is kept anyway. */
export function ReportFlowBackHandler({
  isKept = false,
  isGivenUp,
  ...flow
}: ReportFlowBack & { isKept?: boolean; isGivenUp?: RefObject<boolean> }) {
  const { locale, typed, onLeave } = flow;
  const own = useRef(false);
  const hasAgreed = isGivenUp ?? own;
  useReportFlowBack({
    ...flow,
    onLeave() {
      hasAgreed.current = true;
      onLeave?.();
    },
  });
  return typed && !isKept && <DraftGuard ask={() => confirmReportDiscard(locale)} isGivenUp={hasAgreed} />;
}

export function confirmReportDiscard(locale: LocaleCode): Promise<boolean> {
  return confirmDestructive(locale, 'catalog.report.flow.discardTitle', {
    bodyKey: 'catalog.report.flow.discardBody',
    confirmKey: 'catalog.report.flow.discard',
  });
}
