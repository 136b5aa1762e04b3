/*
 * Stands in for the result cards when a page has none: it gives a reason, then up to three ways
 * on. The reason and the facet worth relaxing come from the answer in `page`, while the caller
 * says whether filters are set. Each button has its own condition, so none or all of them may
 * appear, and a tap only calls back.
 */
import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import type { ExplorePage } from '../titles/discovery/discoveryTypes';
import { OutlineButton } from './OutlineButton';

type NoResultsProps = {
  locale: LocaleCode;
  page: ExplorePage;
  hasFilters: boolean;
  onClear: () => void;
  onFirstPage: () => void;
  /**
   * Receives the facet's name as the page gives it, not the translated one on the button.
   */
  onRelax: (facet: string) => void;
};

/** An empty answer says why it is empty, and has doors. */
export function NoResults({ locale, page, hasFilters, onClear, onFirstPage, onRelax }: NoResultsProps) {
  const { colors } = useTheme();
  // An `offset` of 0 already is the first page, so the way back to it is offered only above that.
  const { coldState, coldStateMessage, relaxFacet, offset } = page;
  const secondary = [Type.small, styles.centred, { color: colors.textSecondary }];
  return (
    <View style={styles.page}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {t(locale, titleKey(coldState))}
      </Text>
      {coldStateMessage ? <Text style={secondary}>{coldStateMessage}</Text> : null}
      <Text style={secondary}>{t(locale, 'catalog.explore.catalogSize')}</Text>
      {hasFilters && (
        <OutlineButton
          testID="explore-empty-clear-filters"
          label={t(locale, 'catalog.explore.clearFilters')}
          onPress={onClear}
        />
      )}
      {offset > 0 && (
        <OutlineButton
          testID="explore-empty-first-page"
          label={t(locale, 'catalog.explore.backToFirstPage')}
          onPress={onFirstPage}
        />
      )}
      {relaxFacet ? (
        <OutlineButton
          testID="explore-empty-relax"
          label={t(locale, 'catalog.explore.relaxCta', {
            facet: t(locale, `catalog.explore.facet.${relaxFacet}`),
          })}
          onPress={() => onRelax(relaxFacet)}
        />
      ) : null}
    </View>
  );
}

/**
 * Any other state, null and undefined included, gets the general title, so an unfamiliar one still
 * has a heading.
 */
function titleKey(coldState: string | null | undefined): string {
  if (coldState === 'CATALOG_EMPTY_FOR_TYPE') return 'catalog.explore.emptyCatalogTitle';
  if (coldState === 'STALE_FACET_VALUE') return 'catalog.explore.staleFilterTitle';
  return 'catalog.explore.noResultsTitle';
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', gap: Spacing.two, paddingVertical: Spacing.five },
  title: { fontFamily: FontFamily.semibold, fontSize: 17, textAlign: 'center' },
  centred: { textAlign: 'center' },
});
