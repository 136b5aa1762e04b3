/*
 * Finds the document that the address names and shows it under the bar, or the not-found page if
 * the name is unknown or there is no text for the locale. The text is checked here because the
 * screen itself would render nothing in that case. The bar tells the screen whether it already
 * offers the way back.
 */
import { useLocalSearchParams } from 'expo-router';

import { PageUnderBar } from '../../chrome/header/PageUnderBar';
import { NotFoundScreen } from '../../chrome/screen/NotFoundScreen';
import { firstParam } from '../../core/routes/routePaths';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { lumoraDocument } from './legalDocuments';
import { LegalDocumentScreen } from './LegalDocumentScreen';
import { pickLegalText } from './legalText';

export function LegalDocumentRoute() {
  const locale = useAppLocale();
  const document = lumoraDocument(firstParam(useLocalSearchParams().document));
  if (!document || !pickLegalText(document, locale)) return <NotFoundScreen locale={locale} />;
  return (
    <PageUnderBar>
      {(barCarriesBack) => (
        <LegalDocumentScreen locale={locale} document={document} barCarriesBack={barCarriesBack} />
      )}
    </PageUnderBar>
  );
}
