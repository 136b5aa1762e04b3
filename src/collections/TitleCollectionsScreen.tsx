import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { toBareCatalogRef } from '../core/catalogRefs';
import { errorMessage, isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { useAuth } from '../core/session/authContext';
import { useRead } from '../core/state/useRead';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { TextBone } from '../design/bones';
import { useContentWindowDimensions } from '../design/contentInsets';
import { repeat } from '../design/ghosts';
import { RAIL_GEOMETRY } from '../design/tables/metrics';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontSize, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useItemStyle } from '../titles/cards/itemStyle';
import { catalogKindForPublicId, fetchCatalogRecord } from '../titles/records';
import { CollectionCard, collectionPosterTile } from './CollectionCard';
import { CollectionCardGhost } from './CollectionGhosts';
import {
  fetchCollectionCopy,
  fetchCollectionsContainingTitle,
  fetchMyCollectionsContainingTitle,
} from './collectionsApi';
import { readOrNull } from './readOrNull';
import { mergeAppearsInCollections } from './records';

export const TITLE_COLLECTIONS_GAP = Spacing.three;

const GHOSTS = 6;
const { cardColumns, columnGapPx, rowGapPx } = RAIL_GEOMETRY.collections;

/** All collections that hold one title. */
export function TitleCollectionsScreen({
  locale,
  recordRef,
  title,
  topInset = 0,
}: {
  locale: LocaleCode;
  recordRef: string;
  /** Where the way here knows it; read otherwise. */
  title?: string;
  topInset?: number;
}) {
  const { colors } = useTheme();
  const cellWidth = useCellWidth();
  const ref = toBareCatalogRef(recordRef);
  const name = useTitle(recordRef, title, locale);
  const read = useContaining(ref, locale);

  const found = read.phase === 'ready' ? read.value : null;
  const items = found?.items ?? [];
  const isEmpty = ref === null || (found !== null && items.length === 0);
  const line = [Type.small, { color: colors.textSecondary }];
  return (
    <ScrollView
      style={[styles.screen, { backgroundColor: colors.background }]}
      contentContainerStyle={[styles.content, { paddingTop: topInset + TITLE_COLLECTIONS_GAP }]}
    >
      <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
        {name
          ? t(locale, 'library.collections.featuring', { title: name })
          : t(locale, 'library.collections.browseTitle')}
      </Text>
      <AsyncBoundary
        phase={isEmpty ? 'empty' : read.phase}
        locale={locale}
        errorMessage={read.phase === 'error' ? errorMessage(read.error, locale) : null}
        emptyMessage={t(locale, 'library.collections.featuringEmpty')}
        onRetry={read.retry}
        loading={<Ghost cellWidth={cellWidth} />}
      >
        {found && (
          <Text style={line}>{t(locale, 'library.collections.appearsIn', { count: found.total })}</Text>
        )}
        {found && items.length < found.total && (
          <Text style={line}>
            {t(locale, 'catalog.list.showing', { shown: String(items.length), total: String(found.total) })}
          </Text>
        )}
        <View style={styles.grid}>
          {items.map((collection) => (
            <View key={collection.id} style={{ width: cellWidth }}>
              <CollectionCard
                collection={collection}
                locale={locale}
                coverWidth={cellWidth}
                privacyLabel={found?.privacyLabels[collection.privacy]?.label}
                showSaves
              />
            </View>
          ))}
        </View>
      </AsyncBoundary>
    </ScrollView>
  );
}

function useCellWidth(): number {
  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  if (isPoster) return collectionPosterTile(width).tileWidth;
  return Math.floor((width - 2 * Spacing.three - columnGapPx * (cardColumns - 1)) / cardColumns);
}

/** The public list is the page; a member's own part of it may fail alone. */
function useContaining(ref: string | null, locale: LocaleCode) {
  const isMember = useAuth().status === 'authenticated';
  const read = async (signal: AbortSignal) => {
    if (ref === null) return null;
    const options = { signal, locale };
    const own = isMember ? fetchMyCollectionsContainingTitle(ref, options) : null;
    const copy = isMember ? fetchCollectionCopy(options) : null;
    try {
      const [everybodys, mine, words] = await Promise.all([
        fetchCollectionsContainingTitle(ref, options),
        own && readOrNull(own, 'catalog', 'own containing-title read failed; public list only'),
        copy && readOrNull(copy, 'catalog', 'collection copy read failed; no badges'),
      ]);
      return {
        ...mergeAppearsInCollections(everybodys, mine),
        privacyLabels: words?.privacyLabels ?? {},
      };
    } catch (error) {
      if (!isAbortError(error)) logger.warn('catalog', 'containing-title read failed', error);
      throw error;
    }
  };
  return useRead(`${ref} ${isMember}`, read, { again: locale });
}

function useTitle(recordRef: string, title: string | undefined, locale: LocaleCode): string | null {
  const kind = title ? null : catalogKindForPublicId(recordRef);
  const read = async (signal: AbortSignal) => {
    const result = kind && (await fetchCatalogRecord(kind, recordRef, locale, { signal }));
    return result?.kind === 'ok' ? result.data.summary.card.title : null;
  };
  const message = 'title read for the collections heading failed; plain heading kept';
  const found = useRead(kind && recordRef, read, {
    again: locale,
    warning: { namespace: 'catalog', message },
  });
  return title || found.value;
}

function Ghost({ cellWidth }: { cellWidth: number }) {
  return (
    <View style={styles.ghost}>
      <TextBone fontSize={FontSize.small} width="44%" />
      <View style={styles.grid}>
        {repeat(GHOSTS, (index) => (
          <View key={index} style={{ width: cellWidth }}>
            <CollectionCardGhost />
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { gap: TITLE_COLLECTIONS_GAP, paddingHorizontal: Spacing.three, paddingBottom: Spacing.six },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: columnGapPx, rowGap: rowGapPx },
  ghost: { gap: TITLE_COLLECTIONS_GAP },
});
