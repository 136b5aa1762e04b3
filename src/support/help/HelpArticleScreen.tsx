import { StyleSheet, View } from 'react-native';

import { TextBone } from '../../design/bones';
import { FontSize } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { fetchFaqArticle } from '../client/faqApi';
import { faqPlainParagraphs } from '../client/faqText';
import { HelpRecordPage } from './HelpRecordPage';
import { HelpText } from './kit';

const LOG = { namespace: 'HelpArticle', message: 'article read failed' };

export function HelpArticleScreen({
  locale,
  categorySlug,
  articleSlug,
}: {
  locale: LocaleCode;
  categorySlug: string;
  articleSlug: string;
}) {
  return (
    <HelpRecordPage
      locale={locale}
      categorySlug={categorySlug}
      path={`${categorySlug}/${articleSlug}`}
      read={(options) => fetchFaqArticle(categorySlug, articleSlug, options)}
      titleOf={({ translatedTitle, title }) => translatedTitle ?? title}
      logName={LOG}
      ghost={(ownHeading) => (
        <View style={styles.column}>
          {ownHeading && <TextBone fontSize={FontSize.h3} width="64%" />}
          {(['66%', '48%', '66%'] as const).map((lastWidth, index) => (
            <TextBone key={index} fontSize={FontSize.small} lineHeight={20} lines={3} lastWidth={lastWidth} />
          ))}
        </View>
      )}
    >
      {({ translatedContent, content }) => (
        <View style={styles.column}>
          {faqPlainParagraphs(translatedContent ?? content ?? '').map((paragraph, index) => (
            <HelpText key={index}>{paragraph}</HelpText>
          ))}
        </View>
      )}
    </HelpRecordPage>
  );
}

const styles = StyleSheet.create({ column: { gap: 12 } });
