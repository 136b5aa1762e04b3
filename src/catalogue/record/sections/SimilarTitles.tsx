/*
 * Shows rows of related titles at the end of a title's page and reads them only when the reader
 * comes near. `useSimilarTitles` holds the answer together with the id it belongs to, and
 * `SimilarSection` picks from it: a ghost while nothing is known, a waiting message while requests
 * are limited, the rows, or nothing at all. `useMarks` adds the reader's own library marks. Rows
 * and ghost take their measurements from the same `useSimilarGrid`, so the page keeps its shape
 * when the answer comes.
 */
import { startTransition, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { interpolateNode } from '../../../collections/interpolateNode';
import { toBareCatalogRef } from '../../../core/catalogRefs';
import { ApiError, isAbortError, rateLimitWait } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { useAuth } from '../../../core/session/authContext';
import { useContentWindowDimensions } from '../../../design/contentInsets';
import { GhostRegion, HIDDEN, ListGhost, repeat } from '../../../design/ghosts';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily } from '../../../design/theme/tokens';
import { useRateLimit } from '../../../forms/useRateLimit';
import { HomePosterTileGhost } from '../../../titles/cards/PosterTileGhost';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { browseGridMetrics } from '../../../lists/gridMetrics';
import { BrowseGridSkeleton } from '../../../lists/skeletons';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import { itemSummaryForCard } from '../../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../../titles/actions/LibraryItemActions';
import { useItemStyle } from '../../../titles/cards/itemStyle';
import { posterGridMetrics, type PosterGridMetrics } from '../../../titles/cards/posterGrid';
import { HomeTitleCard } from '../../../titles/cards/TitleCard';
import { hasPersonalLibrary } from '../../../titles/marks/libraryApi';
import { useOverlayBatch, type LibraryOverlays } from '../../../titles/marks/overlay';
import type { CatalogCard } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { SECTION_TITLE_PX, SectionHeading } from './SectionHeading';
import {
  collectionRowHeading,
  collectionRowsFor,
  fetchCatalogSimilar,
  hasSimilarContent,
  type CatalogSimilarAnswer,
  type SimilarEntry,
  type SimilarHeading,
} from './similar';

/**
 * Tiles or rows in the ghost, whatever the layout; the real number isn't known yet.
 */
export const SIMILAR_GHOST_COUNT = 12;

/**
 * Holds the place of a name in a translated sentence until a node can be put there. It must not
 * occur in any translation by itself.
 */
const NAME_TOKEN = '__NAME__';

type SimilarSectionProps = {
  locale: LocaleCode;
  /** The id of the page's own card. */
  recordRef: string;
  /** The reader has come near: only then is it worth a request. */
  visible?: boolean;
  titleYear?: boolean;
};

/** Titles like this one, and what else its maker or its franchise holds. */
export function SimilarSection({
  locale,
  recordRef,
  visible = true,
  titleYear = false,
}: SimilarSectionProps) {
  const { colors } = useTheme();
  // The bare form serves as request parameter, as key of the stored answer and for telling the
  // page's own card from the others.
  const ref = toBareCatalogRef(recordRef);
  const { found, retryAfter } = useSimilarTitles(ref, locale, visible);
  const marks = useMarks(found);
  // Returns only after the hooks have run. `useSimilarTitles` sends nothing for a null ref either.
  if (ref === null) return null;

  if (found && hasSimilarContent(found)) {
    // What the rows have in common; heading and entries differ for each.
    const row = { locale, currentRef: ref, titleYear, marks };
    return (
      <View testID="record-similar" style={styles.section}>
        {found.similar.length > 0 && (
          <SimilarRow {...row} heading={t(locale, 'catalog.similar.title')} entries={found.similar} />
        )}
        {collectionRowsFor(found, ({ card }) => card.id).map((group, index) => (
          <SimilarRow
            key={index}
            {...row}
            heading={<CollectionRowHeading locale={locale} heading={collectionRowHeading(group)} />}
            entries={group.entries}
          />
        ))}
      </View>
    );
  }
  // Stands in place of the ghost during the wait. An answer with content for this title has
  // already been returned above, so a limit never hides it.
  if (visible && retryAfter > 0) {
    return (
      <Text style={[styles.section, styles.rateLimited, { color: colors.textSecondary }]}>
        {t(locale, 'catalog.similar.rateLimited', { seconds: retryAfter })}
      </Text>
    );
  }
  // An answer without content removes the section, while a missing one keeps its room with the
  // ghost.
  return found ? null : <SimilarGhost locale={locale} started={visible} />;
}

type Found = Pick<CatalogSimilarAnswer, 'similar' | 'collection' | 'collectionGroups'>;

/**
 * Stands for both a failed read and, in `useMarks`, an answer that isn't there yet.
 */
const NOTHING: Found = { similar: [], collection: [], collectionGroups: [] };

/** Null until there is an answer. A title without neighbours and a failed read both give none. */
function useSimilarTitles(ref: string | null, locale: LocaleCode, visible: boolean) {
  // The ref is stored beside the answer so that one title's neighbours are never shown on
  // another's page.
  const [settled, setSettled] = useState<{ ref: string; found: Found } | null>(null);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();

  useEffect(() => {
    // `isRateLimited` is also a dependency: when the wait ends, the effect runs again and repeats
    // the request without a timer here.
    if (!visible || isRateLimited || ref === null) return;
    const token = new AbortController();
    const settle = (found: Found) => {
      if (token.signal.aborted) return;
      // Many tiles, and most of them out of sight: whoever scrolls meanwhile isn't held up.
      startTransition(() => setSettled({ ref, found }));
    };
    // Both handlers go into one `then`, so the second deals with failures of the request and not
    // with errors thrown by `settle`.
    fetchCatalogSimilar({ ref }, locale, { signal: token.signal }).then(settle, (error) => {
      if (token.signal.aborted || isAbortError(error)) return;
      // A limited request leaves the answer unset. Settling it as `NOTHING` would remove the
      // section instead of waiting.
      const seconds = rateLimitWait(error);
      if (seconds !== null) return setRateLimited(seconds);
      // A title that the service doesn't know is an ordinary outcome and isn't logged. It still
      // settles as `NOTHING`, as do other failures, or the ghost would stay for good.
      const isUnknown = error instanceof ApiError && error.status === 404;
      if (!isUnknown) logger.warn('Similar', 'similar titles read failed', error);
      settle(NOTHING);
    });
    // Runs when the title or language changes, the section goes out of sight or the page closes.
    // The checks on `aborted` above then drop a late result.
    return () => token.abort();
  }, [ref, locale, visible, isRateLimited, setRateLimited]);

  // Compared during render, so the old answer is gone at once when `ref` changes, before the
  // effect has run.
  return { found: settled?.ref === ref ? settled.found : null, retryAfter };
}

function useMarks(found: Found | null): LibraryOverlays {
  const { app } = useTheme();
  const isMember = useAuth().status === 'authenticated';
  const { similar, collection } = found ?? NOTHING;
  // The hook is called on each render, with an empty list until there is an answer. Guests, and
  // apps without a personal library, have it disabled.
  return useOverlayBatch(
    [...similar, ...collection].map(({ card }) => card.id),
    { enabled: isMember && hasPersonalLibrary(app) },
  ).overlays;
}

/**
 * A franchise gets a fixed title, a maker a sentence with the name in it. In English the sentence
 * first reads "More from __NAME__"; then the token gives way to the name, as a link if the person
 * has a page.
 */
export function CollectionRowHeading({ locale, heading }: { locale: LocaleCode; heading: SimilarHeading }) {
  if (heading.kind === 'collection') return t(locale, 'catalog.similar.collectionTitle');
  const { name, personRef } = heading;
  // The fallback to an empty string is never opened: the link is made only when `personRef` isn't
  // null. Encoding keeps the ref within one segment of the path.
  const open = () => goForward(appRouter, `/${locale}/person/${encodeURIComponent(personRef ?? '')}`);
  const creator =
    personRef === null ? (
      name
    ) : (
      <Text key="creator" role="link" onPress={open} style={styles.creator}>
        {name}
      </Text>
    );
  return interpolateNode(
    t(locale, 'catalog.similar.creatorTitle', { name: NAME_TOKEN }),
    NAME_TOKEN,
    creator,
  );
}

/**
 * Lays entries out in the shared grid. In a single column each wrapper takes the full width; with
 * more columns it takes the measured tile width.
 */
export function SimilarRow({
  heading,
  entries,
  ...tile
}: Omit<TileProps, 'card' | 'grid' | 'last'> & { heading: ReactNode; entries: readonly SimilarEntry[] }) {
  const grid = useSimilarGrid();
  return (
    <View>
      <View style={styles.heading}>
        <SectionHeading fontSize={SECTION_TITLE_PX}>{heading}</SectionHeading>
      </View>
      <View style={gridStyle(grid)}>
        {entries.map(({ card }, index) => (
          <View key={card.id} style={{ width: grid.columns > 1 ? grid.tileWidth : '100%' }}>
            <SimilarTile {...tile} card={card} grid={grid} last={index === entries.length - 1} />
          </View>
        ))}
      </View>
    </View>
  );
}

type TileProps = {
  locale: LocaleCode;
  card: CatalogCard;
  /** The page's own title may stand in its franchise's row: it leads nowhere. */
  currentRef: string;
  titleYear: boolean;
  marks: LibraryOverlays;
  grid: SimilarGrid;
  last: boolean;
};

function SimilarTile({ locale, card, currentRef, titleYear, marks, grid, last }: TileProps) {
  const { app } = useTheme();
  // `currentRef` is bare already, so the card's id must be brought to the same form before
  // comparing.
  const isCurrent = toBareCatalogRef(card.id) === currentRef;
  // Marks are looked up by the card's id as it came, the same form that `useMarks` asked with.
  const overlay = marks.get(card.id) ?? null;
  const actions = (
    <LibraryItemActions
      locale={locale}
      catalogRef={card.id}
      kind={card.type}
      overlay={overlay}
      layout={grid.isPoster ? 'chip' : 'save'}
      onArt={grid.isPoster}
      item={itemSummaryForCard(card, locale)}
      hideDismissControl={!hasPersonalLibrary(app) || card.type === 'EPISODE' || card.type === 'SEASON'}
    />
  );
  // The page's own card gets neither link, marks nor actions. `tileWidth` is passed for posters
  // alone, and `flatRow` goes with the single column.
  return (
    <HomeTitleCard
      card={card}
      locale={locale}
      variant={grid.isPoster ? 'poster' : 'card'}
      tileWidth={grid.isPoster ? grid.tileWidth : undefined}
      flatRow={grid.columns === 1}
      withYear={titleYear}
      linkToRecord={!isCurrent}
      last={last}
      sheetMarks={isCurrent ? undefined : { overlay }}
      actions={isCurrent ? undefined : actions}
    />
  );
}

type SimilarGrid = PosterGridMetrics & { isPoster: boolean };

export function useSimilarGrid(): SimilarGrid {
  const { width } = useContentWindowDimensions();
  const { gutter } = RECORD_RHYTHM;
  const isPoster = useItemStyle().itemStyle === 'poster';
  // Poster metrics bring their own gutter. The browse metrics are given the page's gutter, and it
  // is added to the result so that `gridStyle` can read it in both cases.
  return isPoster
    ? { ...posterGridMetrics(width), isPoster }
    : { ...browseGridMetrics(width, false, gutter), gutter, isPoster };
}

/**
 * In a single column the rows follow each other without a gap.
 */
const gridStyle = ({ columns, columnGap, rowGap, gutter }: SimilarGrid) =>
  ({
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap,
    rowGap: columns > 1 ? rowGap : 0,
    paddingHorizontal: gutter,
  }) as const;

/** Takes the section's room before it is known what stands there. */
export function SimilarGhost({ locale, started }: { locale: LocaleCode; started: boolean }) {
  // Follows the same three layouts as the real rows: poster tiles, a grid of cards, or a plain
  // list for one column.
  const grid = useSimilarGrid();
  const { tileWidth, columns, gutter, isPoster } = grid;
  // Until the section may load, the ghost carries the `HIDDEN` props but stays mounted, since its
  // room must be kept.
  return (
    <View
      {...(!started && HIDDEN)}
      testID="record-similar-ghost"
      style={{ marginTop: RECORD_RHYTHM.section }}
    >
      <View style={styles.heading}>
        <SectionHeading fontSize={SECTION_TITLE_PX}>{t(locale, 'catalog.similar.title')}</SectionHeading>
      </View>
      <GhostRegion locale={locale} style={isPoster ? gridStyle(grid) : { paddingHorizontal: gutter }}>
        {isPoster &&
          repeat(SIMILAR_GHOST_COUNT, (index) => <HomePosterTileGhost key={index} width={tileWidth} />)}
        {!isPoster && columns > 1 && (
          <BrowseGridSkeleton posterMode={false} horizontalPadding={gutter} count={SIMILAR_GHOST_COUNT} />
        )}
        {!isPoster && columns === 1 && <ListGhost rows={SIMILAR_GHOST_COUNT} />}
      </GhostRegion>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { marginTop: RECORD_RHYTHM.section, gap: RECORD_RHYTHM.section },
  heading: { paddingHorizontal: RECORD_RHYTHM.gutter },
  creator: { fontFamily: FontFamily.semibold, textDecorationLine: 'underline' },
  rateLimited: {
    paddingHorizontal: RECORD_RHYTHM.gutter,
    fontFamily: FontFamily.semibold,
    fontSize: SECTION_TITLE_PX,
  },
});
