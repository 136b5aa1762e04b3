import { rateLimitWait } from '../../../core/errors';
import { useRead } from '../../../core/state/useRead';
import type { RateLimit } from '../../../forms/useRateLimit';
import type { LocaleCode } from '../../../i18n/locales';
import { fetchReportReasons } from '../reportsApi';

const READ_FAILED = { namespace: 'ReportTitle', message: 'report reasons read failed' };

/** The reasons from which a person chooses. A refusal for too many tries holds the next one back. */
export function useReportReasons(locale: LocaleCode, rateLimit: RateLimit) {
  return useRead(
    'reasons',
    async (signal) => {
      try {
        return (await fetchReportReasons(locale, { signal })).reasons;
      } catch (error) {
        const wait = signal.aborted ? null : rateLimitWait(error);
        if (wait !== null) rateLimit.setRateLimited(wait);
        throw error;
      }
    },
    { again: locale, warning: READ_FAILED },
  );
}
