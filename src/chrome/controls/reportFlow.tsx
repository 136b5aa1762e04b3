import type { LocaleCode } from '../../i18n/locales';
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

export function ReportFlowBackHandler(flow: ReportFlowBack) {
  useReportFlowBack(flow);
  return null;
}

export function confirmReportDiscard(locale: LocaleCode): Promise<boolean> {
  return confirmDestructive(locale, 'catalog.report.flow.discardTitle', {
    bodyKey: 'catalog.report.flow.discardBody',
    confirmKey: 'catalog.report.flow.discard',
  });
}
