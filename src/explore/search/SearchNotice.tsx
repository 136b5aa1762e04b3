/*
 * Chooses one message for a search page that has no rows to show. The cases are tried in order:
 * the search was unavailable, nothing was found but similar titles exist, the filters hid
 * everything, or there is no match at all. It reads the page it is given and fetches nothing.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import type { CatalogSearchPage } from '../../titles/discovery/discoveryTypes';
import { goToRecord } from '../../titles/titleHints';
import { Notice } from '../ExploreResults';
import { recordHref } from './recordHref';
import type { SearchChip } from './searchRows';

/** Says why an answer has nothing to list, and where to go from there. */
export function SearchNotice({
  locale,
  page,
  chip,
}: {
  locale: LocaleCode;
  page: CatalogSearchPage;
  /**
   * The chip matters for one thing here: which total tells how much is hidden.
   */
  chip: SearchChip;
}) {
  const { colors } = useTheme();
  // Comes first, since the empty lists of a degraded page don't mean that nothing matched. An
  // empty degradedMessage falls back to the general error text, too.
  if (page.degraded) {
    return (
      <Notice
        title={t(locale, 'catalog.search.unavailableTitle')}
        message={page.degradedMessage || t(locale, 'errors.unexpected')}
      />
    );
  }
  const { titles, people, suggestions = [], unfilteredTotal } = page;
  // Looks at both lists regardless of the chip, so titles hidden behind the people chip still
  // count as found.
  const foundNothing = titles.results.length === 0 && people.results.length === 0;
  // Suggestions appear only if neither titles nor people were found.
  if (foundNothing && suggestions.length > 0) {
    return (
      <View testID="search-did-you-mean">
        <Text style={[styles.line, { color: colors.textSecondary }]}>
          {t(locale, 'catalog.search.didYouMean')}
        </Text>
        {suggestions.map((suggestion) => (
          <Pressable
            key={suggestion.publicId}
            accessibilityRole="link"
            onPress={() => goToRecord(appRouter, recordHref(locale, suggestion), suggestion.title)}
            style={[styles.suggestion, { borderBottomColor: colors.divider }]}
          >
            <Text style={[styles.title, { color: colors.text }]}>{suggestion.title}</Text>
          </Pressable>
        ))}
      </View>
    );
  }
  // With the people chip on and 12 titles found, the count is titles.total, 12. In the other cases
  // it is unfilteredTotal, the matches without filters. The fallback to 0 applies to both
  // branches, so a missing total ends in the plain "no results" text.
  const filteredOut = (!foundNothing && chip === 'people' ? titles.total : unfilteredTotal) ?? 0;
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.line, { color: colors.textSecondary }]}>
      {filteredOut > 0
        ? t(locale, 'catalog.search.filtersEmptied', { count: filteredOut })
        : t(locale, 'catalog.search.noResults')}
    </Text>
  );
}

const styles = StyleSheet.create({
  line: { ...Type.sub, paddingVertical: Spacing.three },
  suggestion: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', borderBottomWidth: 1 },
  title: { fontFamily: FontFamily.medium, fontSize: FontSize.body },
});
