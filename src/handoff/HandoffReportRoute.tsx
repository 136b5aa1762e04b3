import { PageUnderBar } from '../chrome/header/PageUnderBar';
import { ScreenOfTurn } from '../chrome/screen/ScreenOfTurn';
import { useAppLocale } from '../i18n/LocaleProvider';
import { ReportScreen, useReportParams } from '../support/reports/ReportScreen';

/** The report outside the tabs, where the content policy leads in front of a title's files. */
export function HandoffReportRoute() {
  const locale = useAppLocale();
  const params = useReportParams();
  return (
    <ScreenOfTurn>
      <PageUnderBar>
        {(barCarriesBack) => <ReportScreen locale={locale} {...params} barCarriesBack={barCarriesBack} />}
      </PageUnderBar>
    </ScreenOfTurn>
  );
}
