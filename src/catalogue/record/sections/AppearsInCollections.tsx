/*
 * Shows which collections contain a title, as cards in a wide window and as rows in a narrow one.
 * The ref is reduced to its bare form and given to a hook, whose answer picks the state: a ghost
 * while it is null, nothing when the total is zero, else a heading, the first entries and a link
 * to the rest. Rows and cards differ in layout alone, since both take their texts, cover, mark and
 * press action from one shared function.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CollectionCover } from '../../../collections/CollectionCover';
import { collectionCoverArtTiles, collectionCoverSource } from '../../../collections/covers';
import { shouldShowCollectionPrivacyBadge, type CollectionRecord } from '../../../collections/records';
import { toBareCatalogRef } from '../../../core/catalogRefs';
import { useContentWindowDimensions } from '../../../design/contentInsets';
import { factLine } from '../../../design/factLine';
import { HIDDEN } from '../../../design/ghosts';
import { LinkIcon, LockIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { ListRow } from '../../../design/rows';
import { sizeForWidth } from '../../../design/tables/metrics';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import { RECORD_RHYTHM } from '../rhythm';
import {
  APPEARS_IN_CARD_ASPECT,
  APPEARS_IN_CARD_GAP,
  APPEARS_IN_COVER_PX,
  AppearsInGhost,
  appearsInCardWidth,
} from './AppearsInGhost';
import { SectionHeading } from './SectionHeading';
import { SectionLink } from './SectionLink';
import { useContainingCollections, type ContainingCollections } from './useContainingCollections';

const GLYPH_PX = 18;
const MARK_PX = 16;

/** Members' collections that hold the title. */
export function AppearsInCollections({
  locale,
  catalogRef,
  previewLimit = 5,
  allCollectionsHref,
}: {
  locale: LocaleCode;
  catalogRef: string;
  /**
   * Limits the entries drawn; the heading still counts the whole total.
   */
  previewLimit?: number;
  /** The page with all of them. */
  allCollectionsHref?: string;
}) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  // Refs may come with a slug behind the id. The bare form lets them share one read, and it is
  // null when the ref has none.
  const ref = toBareCatalogRef(catalogRef);
  // Called with a null ref too, because hooks must run in the same order on every render; the null
  // is dealt with further down.
  const containing = useContainingCollections(ref);
  const isWide = sizeForWidth(width) !== 'mobile';
  // Worked out before the early returns, as the ghost and the real cards take the same width and
  // nothing shifts when the answer arrives.
  const cardWidth = appearsInCardWidth(width);
  // While containing is null the comparison sees undefined rather than 0, so a pending read goes
  // on to the ghost and only a known zero hides the block.
  if (ref === null || containing?.total === 0) return null;
  if (containing === null) {
    // The ghost brings its own top margin but no side padding, so the gutter is put around it
    // here. The finished section has both in one style.
    return (
      <View style={styles.gutter}>
        <AppearsInGhost locale={locale} tablet={isWide} cardWidth={cardWidth} dividerColor={colors.divider} />
      </View>
    );
  }

  const { items, total, privacyLabels } = containing;
  const shown = items.slice(0, previewLimit);
  // Counted from the total and not from the items, which may be only the first part of the list.
  // With a total of 12 and 5 shown, the link speaks of 7 more; with 1 of 1 the result is 0 and
  // there is no link.
  const more = total - shown.length;
  return (
    <View testID="record-appears-in" style={styles.section}>
      <SectionHeading fontSize={FontSize.body}>
        {t(locale, 'library.collections.appearsIn', { count: total })}
      </SectionHeading>
      <View style={isWide && styles.cards}>
        {shown.map((collection, index) => {
          // Spread into either kind of entry, so both get the same data and only width or last is
          // added.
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
  /**
   * Comes with the answer and is looked up by the privacy value of a collection.
   */
  privacyLabels: ContainingCollections['privacyLabels'];
};

/**
 * Turns a collection into what its row or card needs. It calls no hooks, so it is free to run
 * anywhere in a render.
 */
function entryOf({ locale, collection, privacyLabels }: EntryProps) {
  const { id, title, privacy, owner, memberCount } = collection;
  const isMarked = shouldShowCollectionPrivacyBadge(collection);
  // The removed check comes first, so a deleted owner is not named even if a name is still in the
  // record. An empty display name gives way to the handle, which ?? would not do.
  const by = owner?.removed
    ? t(locale, 'library.collections.ownerDeleted')
    : owner?.displayName || owner?.handle;
  const supporting = factLine([t(locale, 'library.collections.memberCount', { count: memberCount }), by]);
  // The label says in words what the mark shows as a glyph. Parts that are false or missing are
  // filtered out before joining, so an unmarked collection reads "Shadows on the wall, 6 titles ·
  // Lumora" without a stray comma.
  return {
    supporting,
    mark: isMarked && <PrivacyMark isPrivate={privacy === 'PRIVATE'} />,
    cover: collectionCoverArtTiles(collectionCoverSource(collection)),
    label: [title, isMarked && privacyLabels[privacy]?.label, supporting].filter(Boolean).join(', '),
    open: () => goForward(appRouter, `/${locale}/collections/${id}`),
  };
}

/**
 * Takes last out of the props, as it concerns the list and not the collection; the rest goes to
 * entryOf as it is.
 */
function CollectionRow({ last, ...entry }: EntryProps & { last: boolean }) {
  const { title } = entry.collection;
  const { supporting, mark, cover, label, open } = entryOf(entry);
  return (
    <ListRow
      title={title}
      supporting={supporting}
      leading={
        <View style={styles.rowCover}>
          <CollectionCover layout={cover} glyphSize={GLYPH_PX} boxWidth={APPEARS_IN_COVER_PX} />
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

/**
 * The cover gets its box in numbers as well as through the style, and both follow the same aspect:
 * a card 370 wide has a cover 231.25 high.
 */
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
          boxHeight={width / APPEARS_IN_CARD_ASPECT}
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

/**
 * Drawn only for collections that should carry a badge. PRIVATE gets the lock, and any other
 * marked value the link.
 */
function PrivacyMark({ isPrivate }: { isPrivate: boolean }) {
  const { colors } = useTheme();
  const Glyph = isPrivate ? LockIcon : LinkIcon;
  return (
    <View {...HIDDEN}>
      <Glyph size={MARK_PX} color={colors.textSecondary} />
    </View>
  );
}

/**
 * Clipping on the covers is what rounds their corners. The title takes the free width of its line,
 * which keeps the mark at the far end.
 */
const styles = StyleSheet.create({
  gutter: { paddingHorizontal: RECORD_RHYTHM.gutter },
  section: { marginTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter },
  rowCover: {
    width: APPEARS_IN_COVER_PX,
    height: APPEARS_IN_COVER_PX,
    borderRadius: Radius.sm,
    overflow: 'hidden',
  },
  cards: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: APPEARS_IN_CARD_GAP.column,
    rowGap: APPEARS_IN_CARD_GAP.row,
  },
  card: { gap: Spacing.half },
  cardCover: {
    width: '100%',
    aspectRatio: APPEARS_IN_CARD_ASPECT,
    marginBottom: Spacing.one,
    borderRadius: Radius.lg,
    overflow: 'hidden',
  },
  cardTitleRow: { flexDirection: 'row', gap: Spacing.one },
  cardTitle: { flex: 1, fontFamily: FontFamily.medium, fontSize: 13.5 },
  cardSupporting: { fontFamily: FontFamily.regular, fontSize: 12 },
});
