import { StyleSheet, Text, View } from 'react-native';

import { TextBone } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { NextPageFailure } from '../../lists/NextPageFailure';
import type { PagedList } from '../../lists/paged/pagedList';
import type { CollectionRecord } from '../records';
import type { MyCollectionsSection } from './myCollectionsRows';

const { headGapPx, headTitleSizePx, headCountSizePx } = RAIL_GEOMETRY.lists;

const WORDS = {
  mine: { heading: 'library.myList.collections.yourHeading', count: 'profile.stat.collections' },
  saved: {
    heading: 'library.myList.collections.savedHeading',
    count: 'library.myList.collections.savedCount',
  },
};

type SectionProps = {
  locale: LocaleCode;
  section: MyCollectionsSection;
  list: PagedList<CollectionRecord>;
};

/** Names a part of the page, and says how much it holds once that is known. */
export function SectionHead({
  locale,
  section,
  list: { phase, totalElements },
  enabled,
}: SectionProps & { enabled: boolean }) {
  const { colors } = useTheme();
  const testID = `mylist-collections-head-${section}`;
  const words = WORDS[section];
  const isWaiting = !enabled || phase === 'loading';
  return (
    <View style={[styles.head, section === 'saved' && styles.apart]} testID={testID}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {t(locale, words.heading)}
      </Text>
      {isWaiting && (
        <View {...HIDDEN} style={styles.countGhost} testID={`${testID}-count-ghost`}>
          <TextBone fontSize={headCountSizePx} />
        </View>
      )}
      {!isWaiting && phase !== 'error' && (
        <Text style={[styles.count, { color: colors.textSecondary }]}>
          {t(locale, words.count, { count: totalElements })}
        </Text>
      )}
    </View>
  );
}

/** Says why cards are missing, and reads them again on a press. */
export function SectionFailure({ locale, section, list }: SectionProps) {
  return (
    <View testID={`mylist-collections-failed-${section}`}>
      <NextPageFailure
        locale={locale}
        message={list.error ?? list.moreError ?? t(locale, 'library.common.loadFailed')}
        onRetry={list.phase === 'error' ? list.reload : list.retryMore}
        flush
        testID={`mylist-collections-more-${section}`}
        retryTestID={`mylist-collections-retry-${section}`}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: headGapPx },
  apart: { marginTop: Spacing.three },
  title: { fontFamily: FontFamily.bold, fontSize: headTitleSizePx },
  count: { fontFamily: FontFamily.regular, fontSize: headCountSizePx },
  countGhost: { width: 72 },
});
