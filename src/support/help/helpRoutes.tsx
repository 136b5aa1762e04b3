/*
 * Connects the help addresses to their screens. Each route takes the locale from the app and the
 * slugs from the address, and hands them over as plain props. A slug that is missing becomes an
 * empty string, so the screens don't have to deal with undefined or with lists.
 */
import { useLocalSearchParams } from 'expo-router';

import { firstParam } from '../../core/routes/routePaths';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { HelpArticleScreen } from './HelpArticleScreen';
import { HelpCategoryScreen } from './HelpCategoryScreen';
import { HelpHomeScreen } from './HelpHomeScreen';

export function HelpIndexRoute() {
  return <HelpHomeScreen locale={useAppLocale()} />;
}

export function HelpCategorySlugIndexRoute() {
  const { categorySlug } = useLocalSearchParams();
  return <HelpCategoryScreen locale={useAppLocale()} categorySlug={firstParam(categorySlug) ?? ''} />;
}

export function HelpCategorySlugArticleSlugRoute() {
  const { categorySlug, articleSlug } = useLocalSearchParams();
  return (
    <HelpArticleScreen
      locale={useAppLocale()}
      categorySlug={firstParam(categorySlug) ?? ''}
      articleSlug={firstParam(articleSlug) ?? ''}
    />
  );
}
