import { StyleSheet, Text, View } from 'react-native';

import { CollectionCover } from '../../collections/CollectionCover';
import { collectionCoverArtTiles, collectionCoverSource } from '../../collections/covers';
import { shouldShowCollectionPrivacyBadge, type CollectionRecord } from '../../collections/records';
import { toBareCatalogRef } from '../../core/catalogRefs';
import { Bone, TextBone } from '../../design/bones';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { GhostRegion, HIDDEN, repeat } from '../../design/ghosts';
import { LinkIcon, LockIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { LIST_DIVIDER_WIDTH, ListRow } from '../../design/rows';
import { CARD_META, RAIL_GEOMETRY, sizeForWidth } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import { RECORD_RHYTHM } from './rhythm';
import { SectionHeading } from './SectionHeading';
import { SectionLink } from './SectionLink';
import { useContainingCollections, type ContainingCollections } from './useContainingCollections';

const ROW_COVER_PX = 56;
const CARD_COVER_ASPECT = 1.6;
const CARD_GAP = { column: 12, row: 16 };
const GLYPH_PX = 18;
const MARK_PX = 16;
const HEADING_PX = FontSize.body;
const CARD_TITLE_PX = 13.5;
const CARD_SUPPORTING_PX = 12;

/** Two cards side by side, in windows with the room for it. */
export function appearsInCardWidth(width: number): number {
  return Math.max(1, Math.floor((width - 2 * RECORD_RHYTHM.gutter - CARD_GAP.column) / 2));
}

/** Members' collections that hold the title. */
export function AppearsInCollections({
  locale,
  catalogRef,
  previewLimit = 5,
  allCollectionsHref,
}: {
  locale: LocaleCode;
  catalogRef: string;
  previewLimit?: number;
  /** The page with all of them. */
  allCollectionsHref?: string;
}) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  const ref = toBareCatalogRef(catalogRef);
  const containing = useContainingCollections(ref);
  const isWide = sizeForWidth(width) !== 'mobile';
  const cardWidth = appearsInCardWidth(width);
  if (ref === null || containing?.total === 0) return null;
  if (containing === null) {
    return (
      <AppearsInGhost locale={locale} tablet={isWide} cardWidth={cardWidth} dividerColor={colors.divider} />
    );
  }

  const { items, total, privacyLabels } = containing;
  const shown = items.slice(0, previewLimit);
  const more = total - shown.length;
  return (
    <View testID="record-appears-in" style={styles.section}>
      <SectionHeading fontSize={HEADING_PX}>
        {t(locale, 'library.collections.appearsIn', { count: total })}
      </SectionHeading>
      <View style={isWide && styles.cards}>
        {shown.map((collection, index) => {
          const entry = { locale, collection, privacyLabels };
          return isWide ? (
            <CollectionCardCell key={collection.id} {...entry} width={cardWidth} />
          ) : (
            <CollectionRow key={collection.id} {...entry} last={index === shown.length - 1} />
          );
        })}
      </View>
      {allCollectionsHref && more > 0 && (
        <SectionLink
          label={t(locale, 'library.collections.seeAllMore', { count: more })}
          href={allCollectionsHref}
          fontSize={FontSize.small}
          testID="record-all-collections"
        />
      )}
    </View>
  );
}

type EntryProps = {
  locale: LocaleCode;
  collection: CollectionRecord;
  privacyLabels: ContainingCollections['privacyLabels'];
};

function entryOf({ locale, collection, privacyLabels }: EntryProps) {
  const { id, title, privacy, owner, memberCount } = collection;
  const isMarked = shouldShowCollectionPrivacyBadge(collection);
  const by = owner?.removed
    ? t(locale, 'library.collections.ownerDeleted')
    : owner?.displayName || owner?.handle;
  const supporting = [t(locale, 'library.collections.memberCount', { count: memberCount }), by]
    .filter(Boolean)
    .join(` ${CARD_META.separator} `);
  return {
    supporting,
    mark: isMarked && <PrivacyMark isPrivate={privacy === 'PRIVATE'} />,
    cover: collectionCoverArtTiles(collectionCoverSource(collection)),
    label: [title, isMarked && privacyLabels[privacy]?.label, supporting].filter(Boolean).join(', '),
    open: () => goForward(appRouter, `/${locale}/collections/${id}`),
  };
}

function CollectionRow({ last, ...entry }: EntryProps & { last: boolean }) {
  const { title } = entry.collection;
  const { supporting, mark, cover, label, open } = entryOf(entry);
  return (
    <ListRow
      title={title}
      supporting={supporting}
      leading={
        <View style={styles.rowCover}>
          <CollectionCover layout={cover} glyphSize={GLYPH_PX} boxWidth={ROW_COVER_PX} />
        </View>
      }
      accessory={mark}
      onPress={open}
      accessibilityRole="link"
      accessibilityLabel={label}
      last={last}
    />
  );
}

function CollectionCardCell({ width, ...entry }: EntryProps & { width: number }) {
  const { colors } = useTheme();
  const { supporting, mark, cover, label, open } = entryOf(entry);
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={label}
      onPress={open}
      style={[styles.card, { width }]}
    >
      <View style={styles.cardCover}>
        <CollectionCover
          layout={cover}
          glyphSize={GLYPH_PX}
          boxWidth={width}
          boxHeight={width / CARD_COVER_ASPECT}
        />
      </View>
      <View style={styles.cardTitleRow}>
        <Text numberOfLines={2} style={[styles.cardTitle, { color: colors.text }]}>
          {entry.collection.title}
        </Text>
        {mark}
      </View>
      <Text numberOfLines={1} style={[styles.cardSupporting, { color: colors.textSecondary }]}>
        {supporting}
      </Text>
    </Pressable>
  );
}

function PrivacyMark({ isPrivate }: { isPrivate: boolean }) {
  const { colors } = useTheme();
  const Glyph = isPrivate ? LockIcon : LinkIcon;
  return (
    <View {...HIDDEN}>
      <Glyph size={MARK_PX} color={colors.textSecondary} />
    </View>
  );
}

/** Stands for the block while it is read. */
export function AppearsInGhost({
  locale,
  tablet,
  cardWidth,
  dividerColor,
}: {
  locale: LocaleCode;
  tablet: boolean;
  cardWidth: number;
  dividerColor: string;
}) {
  return (
    <GhostRegion locale={locale} testID="record-appears-in-ghost" style={styles.section}>
      <View style={styles.ghostHeading}>
        <TextBone fontSize={HEADING_PX} width="55%" />
      </View>
      {tablet ? (
        <View style={styles.cards}>
          {repeat(2, (index) => (
            <View key={index} style={[styles.card, { width: cardWidth }]}>
              <Bone width="100%" radius={Radius.lg} style={{ aspectRatio: CARD_COVER_ASPECT }} />
              <TextBone fontSize={CARD_TITLE_PX} width="80%" />
              <TextBone fontSize={CARD_SUPPORTING_PX} width="50%" />
            </View>
          ))}
        </View>
      ) : (
        repeat(2, (index) => (
          <View
            key={index}
            style={[
              styles.ghostRow,
              index === 0 && { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: dividerColor },
            ]}
          >
            <Bone width={ROW_COVER_PX} height={ROW_COVER_PX} />
            <View style={styles.ghostLines}>
              <TextBone fontSize={FontSize.sub} width="60%" />
              <TextBone fontSize={FontSize.small} width="40%" />
            </View>
          </View>
        ))
      )}
    </GhostRegion>
  );
}

const styles = StyleSheet.create({
  section: { marginTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter },
  rowCover: { width: ROW_COVER_PX, height: ROW_COVER_PX, borderRadius: Radius.sm, overflow: 'hidden' },
  cards: { flexDirection: 'row', flexWrap: 'wrap', columnGap: CARD_GAP.column, rowGap: CARD_GAP.row },
  card: { gap: Spacing.half },
  cardCover: {
    width: '100%',
    aspectRatio: CARD_COVER_ASPECT,
    marginBottom: Spacing.one,
    borderRadius: Radius.lg,
    overflow: 'hidden',
  },
  cardTitleRow: { flexDirection: 'row', gap: Spacing.one },
  cardTitle: { flex: 1, fontFamily: FontFamily.medium, fontSize: CARD_TITLE_PX },
  cardSupporting: { fontFamily: FontFamily.regular, fontSize: CARD_SUPPORTING_PX },
  ghostHeading: { marginBottom: RECORD_RHYTHM.headingToRow },
  ghostRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: RAIL_GEOMETRY.phoneRow.paddingVerticalPx,
  },
  ghostLines: { flex: 1, gap: Spacing.half },
});
