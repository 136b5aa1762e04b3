/*
 * Shows the people behind a title as a grid of portrait tiles, and a ghost of that grid for the
 * time before they are known. A shared rule picks and orders the people from cast and crew, and
 * the grid metrics turn the window width into columns and tile width. With a page of all credits
 * to lead to, the grid is cut and a button follows; without one everybody picked is shown. The
 * ghost uses the same metrics and tile styles, so its tiles match the real ones in width and
 * spacing.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Bone, TextBone } from '../../../design/bones';
import { useContentWindowDimensions } from '../../../design/contentInsets';
import { designEl } from '../../../design/elementIds';
import { HIDDEN, repeat } from '../../../design/ghosts';
import { AppImage } from '../../../design/images/AppImage';
import { ArtPlaceholder } from '../../../design/images/ArtPlaceholder';
import { drawableImage } from '../../../design/images/sizeLadder';
import { Pressable } from '../../../design/Pressable';
import { castGridVisibleCount, castSectionPeople } from '../../../design/tables/surfaceRules';
import { CAST_GRID } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { castGridMetrics } from '../../../lists/gridMetrics';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import type { CatalogCredit } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { SECTION_TITLE_PX, SectionHeading } from './SectionHeading';

/**
 * Shared by the name and its bone in the ghost, so both lines take the same height: a size of 12
 * would give a line of 15.
 */
const NAME = { fontSize: CAST_GRID.nameSizePx, lineHeight: CAST_GRID.nameSizePx * 1.25 };
const PORTRAIT_FADE_MS = 200;

export type CastCrewSectionProps = {
  locale: LocaleCode;
  cast: readonly CatalogCredit[];
  crew: readonly CatalogCredit[];
  /** The page of all credits. With it, the grid ends after a few whole rows. */
  seeAllHref?: string;
  /**
   * A translation key and not the finished text; it is translated with the locale.
   */
  headingKey?: string;
};

/** Who made the title: the cast, then the key crew, each leading to their page. */
export function CastCrewSection({
  locale,
  cast,
  crew,
  seeAllHref,
  headingKey = 'catalog.section.castAndCrew',
}: CastCrewSectionProps) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  // The metrics are told of the gutter because the section pads both sides by it; the two must
  // stay the same for the tiles to fit.
  const { columns, tileWidth, columnGap, rowGap } = castGridMetrics(width, RECORD_RHYTHM.gutter);
  // Leaves out lesser crew when there is a cast, but gives the whole crew when there is none.
  const people = castSectionPeople(cast, crew);
  // Stands below the hooks, which must run on every render: the same section can go from people to
  // nobody when its props change.
  if (people.length === 0) return null;

  // Cut only when there is a page for the others, since without it those left out could not be
  // reached. The count depends on the columns, so that a cut grid does not end in a half-filled
  // row.
  const shown = seeAllHref ? people.slice(0, castGridVisibleCount(people.length, columns)) : people;
  // The key of a tile joins id, role and order, because one person may be there twice, as an actor
  // and as the director, and the id alone would then repeat. The index steps in where a credit has
  // no order.
  return (
    <View testID={designEl('topBilledCast')} style={styles.section}>
      <SectionHeading fontSize={SECTION_TITLE_PX}>{t(locale, headingKey)}</SectionHeading>
      <View style={[styles.grid, { columnGap, rowGap }]}>
        {shown.map((credit, index) => (
          <PersonTile
            key={`${credit.id} ${roleOf(credit)} ${credit.order ?? index}`}
            locale={locale}
            credit={credit}
            width={tileWidth}
          />
        ))}
      </View>
      {seeAllHref && (
        <Pressable
          accessibilityRole="link"
          onPress={() => goForward(appRouter, seeAllHref)}
          style={[styles.seeAll, { borderColor: colors.border }]}
          testID="record-see-all-credits"
        >
          <Text style={[styles.seeAllLabel, { color: colors.text }]}>
            {t(locale, 'catalog.link.seeAllCredits')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

/** An actor without a named part has no role, rather than the job "Actor". */
const roleOf = ({ character, job }: CatalogCredit) => character ?? job ?? '';

/**
 * The whole tile is one link with a single label, so name and role are announced together.
 */
function PersonTile({ locale, credit, width }: { locale: LocaleCode; credit: CatalogCredit; width: number }) {
  const { colors } = useTheme();
  const { id, name, photo, photoImage } = credit;
  // An empty part stays empty, as ?? only passes over null and undefined: '' with the job "Actor"
  // gives no role, while no part at all with the job "Director" gives "Director". An empty role
  // drops both the comma in the label and the second caption line.
  const role = roleOf(credit);
  const image = drawableImage(photoImage);
  // Prefers the image that can be drawn in a fitting size and falls back to the plain photo when
  // there is none.
  const picture = image ? { image } : { source: photo };
  // Used for photo and placeholder alike, so tiles with and without a picture have the same frame.
  const portrait = [styles.portrait, { borderColor: colors.border }];
  // The path is built from locale and id, and encoding keeps an id with special characters within
  // one path segment. Whether a portrait or the placeholder appears depends on photo alone. The
  // image box is 1.5 times as high as wide, which matches the 2 / 3 aspect of the frame: 120 by
  // 180.
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={role ? `${name}, ${role}` : name}
      onPress={() => goForward(appRouter, `/${locale}/person/${encodeURIComponent(id)}`)}
      style={[styles.tile, { width }]}
      testID={`record-person-${id}`}
    >
      {photo ? (
        <View {...HIDDEN} style={portrait}>
          <AppImage
            {...picture}
            boxWidth={width}
            boxHeight={width * 1.5}
            contentFit="cover"
            transition={PORTRAIT_FADE_MS}
            recyclingKey={id}
            style={styles.fill}
          />
        </View>
      ) : (
        <ArtPlaceholder kind="person" label={name} locale={locale} style={portrait} />
      )}
      <View style={[styles.caption, { backgroundColor: colors.surfaceElevated }]}>
        <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
          {name}
        </Text>
        {role !== '' && (
          <Text numberOfLines={1} style={[styles.role, { color: colors.textMuted }]}>
            {role}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/** Stands for the grid, by default for its first row. */
export function CastGridGhost({
  contentWidth,
  count,
  testID = 'cast-grid-ghost',
}: {
  /**
   * Handed in by the caller, where the section itself reads the window.
   */
  contentWidth: number;
  /**
   * Left out, it becomes the number of columns, which is one full row. A 0 is kept and draws no
   * tiles.
   */
  count?: number;
  testID?: string;
}) {
  const { colors } = useTheme();
  // The gutter is part of the sum here, but the ghost draws no side padding, so whatever surrounds
  // it has to supply that.
  const { columns, tileWidth, columnGap, rowGap } = castGridMetrics(contentWidth, RECORD_RHYTHM.gutter);
  return (
    <View {...HIDDEN} testID={testID} style={[styles.grid, { columnGap, rowGap }]}>
      {repeat(count ?? columns, (index) => (
        <View key={index} style={[styles.tile, { width: tileWidth }]}>
          <Bone width="100%" radius={0} style={styles.ghostPortrait} />
          <View style={[styles.caption, { backgroundColor: colors.surfaceElevated }]}>
            <TextBone {...NAME} width="72%" />
            <TextBone fontSize={CAST_GRID.roleSizePx} width="52%" />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * The portrait has no bottom border because the caption joins it there, and the tile clips its
 * content to round the caption's lower corners. The ghost's portrait repeats the 2 / 3 aspect,
 * without which its bone would have a width but no matching height.
 */
const styles = StyleSheet.create({
  section: { paddingTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { borderRadius: CAST_GRID.tileRadiusPx, overflow: 'hidden' },
  portrait: {
    width: '100%',
    aspectRatio: 2 / 3,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopStartRadius: CAST_GRID.tileRadiusPx,
    borderTopEndRadius: CAST_GRID.tileRadiusPx,
    overflow: 'hidden',
  },
  ghostPortrait: { aspectRatio: 2 / 3 },
  fill: { width: '100%', height: '100%' },
  caption: {
    // The captions of a row end together, with a role or without one.
    flexGrow: 1,
    gap: 2,
    paddingTop: CAST_GRID.captionPaddingTopPx,
    paddingHorizontal: CAST_GRID.captionPaddingHorizontalPx,
    paddingBottom: CAST_GRID.captionPaddingBottomPx,
  },
  name: { fontFamily: FontFamily.semibold, ...NAME },
  role: { fontFamily: FontFamily.regular, fontSize: CAST_GRID.roleSizePx },
  seeAll: {
    minHeight: MIN_TOUCH_TARGET,
    marginTop: RECORD_RHYTHM.blockToControl,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  seeAllLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.small, textAlign: 'center' },
});
