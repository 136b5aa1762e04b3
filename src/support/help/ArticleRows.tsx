import { View } from 'react-native';

import { ListRow } from '../../design/rows';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';
import type { FaqArticleSummary } from '../client/records';
import { helpArticlePath } from './helpPaths';

/** Articles that lead to their pages. Where all are of one category, its name needn't be said. */
export function ArticleRows({
  locale,
  articles,
  inCategory,
}: {
  locale: LocaleCode;
  articles: readonly FaqArticleSummary[];
  inCategory?: string;
}) {
  const router = useLocaleRouter(locale);
  return (
    <View>
      {articles.map((article, index) => {
        const { slug, categorySlug, categoryName, translatedCategoryName } = article;
        const category = inCategory ?? categorySlug;
        return (
          <ListRow
            key={article.id ?? index}
            title={article.translatedTitle ?? article.title ?? ''}
            supporting={inCategory === undefined ? (translatedCategoryName ?? categoryName) : undefined}
            accessibilityRole="link"
            onPress={category && slug ? () => router.push(helpArticlePath(category, slug)) : undefined}
            last={index === articles.length - 1}
          />
        );
      })}
    </View>
  );
}
