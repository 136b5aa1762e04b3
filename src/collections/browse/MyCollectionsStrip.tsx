import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { useRead } from '../../core/state/useRead';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { designEl } from '../../design/elementIds';
import { repeat } from '../../design/ghosts';
import { Pressable } from '../../design/Pressable';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { CollectionCard, collectionPosterTile } from '../CollectionCard';
import { CollectionCardGhost } from '../CollectionGhosts';
import { fetchCollectionCopy, fetchMyCollections } from '../collectionsApi';
import { readOrNull } from '../readOrNull';

const NAMESPACE = 'CollectionsBrowseScreen';
const SHOWN = 12;
const GHOSTS = 3;
const { cardColumns, columnGapPx } = RAIL_GEOMETRY.collections;

/** The member's newest collections; null for guests. */
export function useMyCollections(locale: LocaleCode) {
  const { status, user } = useAuth();
  const isMember = status === 'authenticated';
  const read = useRead(
    isMember ? `member ${user?.userId}` : null,
    async (signal) => {
      const options = { signal, locale };
      const [mine, copy] = await Promise.all([
        fetchMyCollections({ size: SHOWN }, options),
        readOrNull(fetchCollectionCopy(options), NAMESPACE, 'collection copy read failed'),
      ]);
      return { items: mine.items, total: mine.totalElements, privacyLabels: copy?.privacyLabels ?? {} };
    },
    { again: locale, warning: { namespace: NAMESPACE, message: 'my collections read failed' } },
  );
  return isMember ? read : null;
}

/** The member's own collections above those of everybody. */
export function MyCollectionsStrip({
  locale,
  mine,
}: {
  locale: LocaleCode;
  mine: NonNullable<ReturnType<typeof useMyCollections>>;
}) {
  const { colors } = useTheme();
  const width = useCellWidth();
  const { value, phase } = mine;
  const seeAll = () => appRouter.push({ pathname: '/[locale]/(tabs)/(library)/library', params: { locale } });

  const cells = value
    ? value.items.map((collection) => (
        <View key={collection.id} style={{ width }}>
          <CollectionCard
            collection={collection}
            locale={locale}
            fill
            coverWidth={width}
            privacyLabel={value.privacyLabels[collection.privacy]?.label}
          />
        </View>
      ))
    : repeat(GHOSTS, (index) => (
        <View key={index} style={{ width }}>
          <CollectionCardGhost />
        </View>
      ));
  return (
    <View style={styles.section} testID={designEl('collectionsMine')}>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {t(locale, 'library.myList.collections.yourHeading')}
        </Text>
        {value && value.total > value.items.length && (
          <Pressable accessibilityRole="link" onPress={seeAll} hitSlop={Spacing.two} style={styles.seeAll}>
            <Text style={[styles.seeAllLabel, { color: colors.text }]}>
              {t(locale, 'library.collections.seeAll')}
            </Text>
          </Pressable>
        )}
      </View>
      {phase === 'error' ? (
        <Text style={[Type.small, { color: colors.danger }]}>{t(locale, 'library.common.loadFailed')}</Text>
      ) : value?.items.length === 0 ? (
        <Text style={[Type.small, { color: colors.textSecondary }]}>
          {t(locale, 'library.collections.mineEmpty')}
        </Text>
      ) : (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
          {cells}
        </ScrollView>
      )}
    </View>
  );
}

/** One and a half cards are in sight, so that the strip looks like one. */
function useCellWidth(): number {
  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  if (isPoster) return collectionPosterTile(width).tileWidth;
  return Math.floor((width - 2 * Spacing.three - columnGapPx * cardColumns) / (cardColumns + 0.5));
}

const styles = StyleSheet.create({
  section: { gap: Spacing.two, marginBottom: Spacing.three },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: Spacing.two,
  },
  heading: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  seeAll: { minHeight: 32, justifyContent: 'center' },
  seeAllLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  strip: { gap: columnGapPx },
});
