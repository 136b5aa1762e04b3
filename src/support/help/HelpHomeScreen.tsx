import { useRef, useState } from 'react';
import { View, type TextInput } from 'react-native';

import { useFocusOnArrival } from '../../chrome/screen/arrivalFocus';
import { errorMessage } from '../../core/errors';
import type { Read } from '../../core/state/useRead';
import { TextBone } from '../../design/bones';
import { GhostRegion, ListGhost } from '../../design/ghosts';
import { FormGhost } from '../../design/pageGhosts';
import { ListRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import type { FaqArticleSummary, FaqCategory } from '../client/records';
import { ArticleRows } from './ArticleRows';
import { ContactRows } from './ContactRows';
import { HelpField } from './controls';
import { useHelpCentre, useHelpSearch } from './helpCentre';
import { helpCategoryPath } from './helpPaths';
import { HelpEmpty, HelpLabel, HelpPage } from './kit';

export function HelpHomeScreen({ locale }: { locale: LocaleCode }) {
  const { app } = useTheme();
  const { content, failed, loading, canSearch, opensWithSearch, retry } = useHelpCentre(app, locale);
  const [query, setQuery] = useState('');
  const search = useHelpSearch(app, locale, canSearch ? query : null);
  const field = useRef<TextInput>(null);
  useFocusOnArrival(field, opensWithSearch);
  const contactFirst = app === 'lumora';

  return (
    <HelpPage testID="help-home">
      {contactFirst && <ContactRows locale={locale} />}
      {canSearch && (
        <HelpField
          label={t(locale, 'settings.help.searchLabel')}
          value={query}
          onChangeText={setQuery}
          autoCapitalize="none"
          fieldRef={field}
          testID="help-search"
        />
      )}
      {search ? (
        <Results locale={locale} search={search} />
      ) : (
        <>
          {loading && <HelpHomeGhost locale={locale} withField={!canSearch} />}
          {failed && <HelpEmpty locale={locale} message={t(locale, 'errors.unexpected')} onRetry={retry} />}
          {content && content.featured.length > 0 && (
            <>
              <HelpLabel>{t(locale, 'settings.help.featured')}</HelpLabel>
              <ArticleRows locale={locale} articles={content.featured} />
            </>
          )}
          {content && content.categories.length > 0 && (
            <>
              <HelpLabel>{t(locale, 'settings.help.categories')}</HelpLabel>
              <CategoryRows locale={locale} categories={content.categories} />
            </>
          )}
        </>
      )}
      {!contactFirst && <ContactRows locale={locale} />}
    </HelpPage>
  );
}

function Results({ locale, search }: { locale: LocaleCode; search: Read<FaqArticleSummary[]> }) {
  if (search.phase === 'loading') {
    return (
      <GhostRegion locale={locale}>
        <ListGhost rows={3} leading="none" />
      </GhostRegion>
    );
  }
  if (search.phase === 'error') {
    return <HelpEmpty locale={locale} message={errorMessage(search.error, locale)} onRetry={search.retry} />;
  }
  if (search.value.length === 0) {
    return <HelpEmpty locale={locale} message={t(locale, 'settings.help.searchEmpty')} />;
  }
  return <ArticleRows locale={locale} articles={search.value} />;
}

function CategoryRows({ locale, categories }: { locale: LocaleCode; categories: readonly FaqCategory[] }) {
  const router = useLocaleRouter(locale);
  return (
    <View>
      {categories.map(({ slug, name, translatedName }, index) => (
        <ListRow
          key={slug ?? index}
          title={translatedName ?? name ?? slug ?? ''}
          accessibilityRole="link"
          onPress={() => router.push(helpCategoryPath(slug ?? ''))}
          last={index === categories.length - 1}
        />
      ))}
    </View>
  );
}

function HelpHomeGhost({ locale, withField }: { locale: LocaleCode; withField: boolean }) {
  return (
    <GhostRegion locale={locale} style={{ gap: Spacing.three }}>
      {withField && <FormGhost fields={1} />}
      <TextBone fontSize={FontSize.caption} width="24%" />
      <ListGhost rows={2} leading="none" />
      <TextBone fontSize={FontSize.caption} width="30%" />
      <ListGhost rows={4} leading="none" lines={1} />
    </GhostRegion>
  );
}
