import { View } from 'react-native';

import { TextBone } from '../../design/bones';
import { ListGhost } from '../../design/ghosts';
import { FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { fetchFaqCategory } from '../client/faqApi';
import { ArticleRows } from './ArticleRows';
import { HelpRecordPage } from './HelpRecordPage';
import { HelpEmpty, HelpText } from './kit';

const LOG = { namespace: 'HelpCategory', message: 'category read failed' };

export function HelpCategoryScreen({ locale, categorySlug }: { locale: LocaleCode; categorySlug: string }) {
  return (
    <HelpRecordPage
      locale={locale}
      categorySlug={categorySlug}
      path={categorySlug}
      read={(options) => fetchFaqCategory(categorySlug, options)}
      titleOf={({ name }) => name}
      logName={LOG}
      ghost={(ownHeading) => (
        <View style={{ gap: Spacing.three }}>
          {ownHeading && <TextBone fontSize={FontSize.h3} width="46%" />}
          <TextBone fontSize={FontSize.small} width="72%" />
          <ListGhost rows={5} leading="none" lines={1} />
        </View>
      )}
    >
      {({ description, articles = [] }) => (
        <>
          {description ? <HelpText tone="muted">{description}</HelpText> : null}
          {articles.length > 0 ? (
            <ArticleRows locale={locale} articles={articles} inCategory={categorySlug} />
          ) : (
            <HelpEmpty locale={locale} message={t(locale, 'settings.help.empty')} />
          )}
        </>
      )}
    </HelpRecordPage>
  );
}
