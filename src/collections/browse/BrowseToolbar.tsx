import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { CHROME_TEXT } from '../../design/chromeText';
import { designEl } from '../../design/elementIds';
import { Pressable } from '../../design/Pressable';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COLLECTION_SORTS, type CollectionSort } from '../browsing';
import { clampCollectionQuery, COLLECTION_QUERY_MAX } from '../limits';
import { SearchField } from '../../forms/SearchField';

const { sortTabPaddingPx, sortTabFontSizePx, sortUnderlineHeightPx, sortUnderlineInsetPercent } =
  RAIL_GEOMETRY.collections;

/** What the list of public collections is asked for. */
export function BrowseToolbar({
  locale,
  sort,
  onSort,
  onSearch,
}: {
  locale: LocaleCode;
  sort: CollectionSort;
  onSort: (sort: CollectionSort) => void;
  /** Hears of the words when they are sent, not while they are typed. */
  onSearch: (query: string) => void;
}) {
  const { colors } = useTheme();
  const hasHeading = useOwnPageHeading();
  const [text, setText] = useState('');
  return (
    <View testID={designEl('collectionsToolbar')}>
      {hasHeading && (
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {t(locale, 'library.collections.browseTitle')}
        </Text>
      )}
      <SearchField
        label={t(locale, 'library.collections.searchPlaceholder')}
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => onSearch(clampCollectionQuery(text) ?? '')}
        maxLength={COLLECTION_QUERY_MAX}
      />
      <View accessibilityRole="tablist" style={[styles.tabs, { borderBottomColor: colors.border }]}>
        {COLLECTION_SORTS.map((each) => {
          const selected = each === sort;
          return (
            <Pressable
              key={each}
              accessibilityRole="tab"
              accessibilityState={{ selected }}
              onPress={() => onSort(each)}
              style={styles.tab}
            >
              <Text
                {...CHROME_TEXT}
                style={[
                  selected ? styles.selected : styles.label,
                  { color: selected ? colors.text : colors.textSecondary },
                ]}
              >
                {t(locale, `library.collections.sort.${each}`)}
              </Text>
              {selected && <View style={[styles.underline, { backgroundColor: colors.text }]} />}
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const label = { fontSize: sortTabFontSizePx, textAlign: 'center' } as const;

const styles = StyleSheet.create({
  heading: { marginBottom: Spacing.three, fontFamily: FontFamily.regular, fontSize: FontSize.h3 },
  tabs: { flexDirection: 'row', marginBottom: Spacing.three, borderBottomWidth: 1 },
  tab: {
    flex: 1,
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingTop: sortTabPaddingPx.top,
    paddingHorizontal: sortTabPaddingPx.sides,
    paddingBottom: sortTabPaddingPx.bottom,
  },
  label: { ...label, fontFamily: FontFamily.medium },
  selected: { ...label, fontFamily: FontFamily.semibold },
  // Over the bar's own line.
  underline: {
    position: 'absolute',
    bottom: -1,
    start: `${sortUnderlineInsetPercent}%`,
    end: `${sortUnderlineInsetPercent}%`,
    height: sortUnderlineHeightPx,
  },
});
