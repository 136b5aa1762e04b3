/*
 * Draws the placeholder of a record's page, choosing its blocks by the record's shape and the
 * target the app is built for. `RecordSkeleton` splits people from titles, and `TitleGhost` sets
 * out the hero, the row with the buttons and then the sections of the body. The order of the
 * elements there is the order on the page. Small functions beside them hold the counts and heights
 * that vary by shape or target.
 */
import { StyleSheet, View } from 'react-native';

import { Afterwards } from '../../../design/Afterwards';
import { textLineHeight } from '../../../design/bones';
import { useContentWindowDimensions } from '../../../design/contentInsets';
import { HIDDEN } from '../../../design/ghosts';
import { sizeForWidth } from '../../../design/tables/metrics';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing } from '../../../design/theme/tokens';
import { useAppLocale } from '../../../i18n/LocaleProvider';
import { EPISODE_HERO_COPY } from '../head/HeroArt';
import type { RecordTarget } from '../posture';
import { AppearsInGhost, appearsInCardWidth } from '../sections/AppearsInGhost';
import { PersonGhost } from '../sections/PersonGhost';
import {
  EpisodeHeroGhost,
  EpisodeNavGhost,
  HeroArtGhost,
  HeroRowGhost,
  NeighboursGhost,
  StillGhost,
} from './skeletonHead';
import {
  CastGhost,
  CreditsGhost,
  DiscussionGhost,
  EpisodeStepCardsGhost,
  IconRowGhost,
  RatingsGhost,
  SeasonEpisodesGhost,
  StripGhost,
  SynopsisGhost,
  TavorinaBlocks,
} from './skeletonSections';

/**
 * 'title' is the shape used for a movie. 'person' has a skeleton of its own and never reaches
 * `TitleGhost`.
 */
export type RecordSkeletonShape = 'title' | 'series' | 'season' | 'episode' | 'person';

/**
 * How many wide buttons stand under the facts. Zero, as on tavorina, removes their whole row and
 * not just the buttons. On android-lumora a season has 1 and the rest 2; on the other targets an
 * episode has 3 and the rest 2.
 */
export function recordSkeletonPrimaryCount(shape: RecordSkeletonShape, target: RecordTarget): number {
  if (target === 'tavorina') return 0;
  if (target === 'android-lumora') return shape === 'season' ? 1 : 2;
  return shape === 'episode' ? 3 : 2;
}

/**
 * Says whether there is a discussion at all; where it stands is settled in `TitleGhost`.
 */
export function recordSkeletonHasDiscussion(shape: RecordSkeletonShape, target: RecordTarget): boolean {
  return shape !== 'season' && !isCompactEpisode(shape, target);
}

/**
 * Counts for the icon row only. A compact episode draws a strip in that place and has no discs.
 */
export function recordSkeletonDiscCount(target: RecordTarget): number {
  return target === 'android-lumora' ? 4 : 5;
}

/**
 * Adds up the copy from the top edge down: inset, space above, title line, gap, facts line. The
 * bones in `EpisodeHeroGhost` use the same two font sizes, so a change in `EPISODE_HERO_COPY`
 * moves both together.
 */
export function episodeHeroGhostHeight(topInset: number): number {
  const { top, titleSizePx, gap, factsSizePx } = EPISODE_HERO_COPY;
  return topInset + top + textLineHeight(titleSizePx) + gap + textLineHeight(factsSizePx);
}

/** An episode that opens on wide art, with its actions in one thin row. */
function isCompactEpisode(shape: RecordSkeletonShape, target: RecordTarget): boolean {
  return shape === 'episode' && target === 'android-lumora';
}

type GhostProps = { shape: RecordSkeletonShape; target: RecordTarget; topInset: number };

/** Stands where a record's page will be, in the places and sizes of its sections. */
export function RecordSkeleton({
  shape = 'title',
  target = 'android-direct',
  topInset = 0,
}: Partial<GhostProps>) {
  // The padding keeps the blocks in the flow below the inset. The backdrop is placed absolutely,
  // so it still starts at the very top and needs the inset passed on for its scrims.
  return (
    <View {...HIDDEN} testID="record-skeleton" style={[styles.root, { paddingTop: topInset }]}>
      {shape === 'person' ? (
        <PersonGhost />
      ) : (
        <TitleGhost shape={shape} target={target} topInset={topInset} />
      )}
    </View>
  );
}

function TitleGhost({ shape, target, topInset }: GhostProps) {
  const { colors } = useTheme();
  const locale = useAppLocale();
  const { width } = useContentWindowDimensions();
  // Anything above the 'mobile' size counts as wide.
  const wide = sizeForWidth(width) !== 'mobile';
  const compact = isCompactEpisode(shape, target);
  const isEpisode = shape === 'episode';
  // Movies and series, but not seasons: only these get a trailer button or a rating block, and the
  // target has a say in both.
  const isTitle = shape === 'title' || shape === 'series';
  // Made once because it has three possible places: before the collections for a series, after
  // them for a movie, and after the credits for an episode. Where there is none this is false,
  // which React draws as nothing.
  const discussion = recordSkeletonHasDiscussion(shape, target) && <DiscussionGhost />;

  // Exactly one of the first three blocks is drawn: the backdrop for all but episodes, the episode
  // hero on android-lumora, the still for an episode elsewhere. The series line and the episode
  // navigation go with the still.
  return (
    <>
      {!isEpisode && <HeroArtGhost width={width} topInset={topInset} />}
      {compact && <EpisodeHeroGhost topInset={topInset} height={episodeHeroGhostHeight(topInset)} />}
      {isEpisode && !compact && <StillGhost />}
      <HeroRowGhost
        seriesLine={shape === 'season' || (isEpisode && !compact)}
        poster={!isEpisode}
        compact={compact}
        wide={wide}
        actions={recordSkeletonPrimaryCount(shape, target)}
      />
      {isEpisode && !compact && <EpisodeNavGhost />}
      {shape === 'season' && <NeighboursGhost />}

      <View style={styles.body}>
        {compact ? (
          <StripGhost />
        ) : (
          <IconRowGhost
            discs={recordSkeletonDiscCount(target)}
            trailer={isTitle && target !== 'android-lumora'}
          />
        )}
        <Afterwards>
          {compact && <EpisodeStepCardsGhost />}
          {target === 'tavorina' && <TavorinaBlocks guide={shape !== 'title'} rating={isTitle} />}
          <SynopsisGhost wide={wide} compact={compact} />
          {!isEpisode && <RatingsGhost />}
          {!isEpisode && <CreditsGhost />}
          {shape === 'series' && discussion}
          {!isEpisode && (
            <AppearsInGhost
              locale={locale}
              tablet={wide}
              cardWidth={appearsInCardWidth(width)}
              dividerColor={colors.divider}
            />
          )}
          {shape === 'title' && discussion}
          {shape === 'season' && <SeasonEpisodesGhost />}
          {isEpisode && <CreditsGhost />}
          {isEpisode && discussion}
          <CastGhost width={width} />
        </Afterwards>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  root: { flexGrow: 1 },
  body: { paddingHorizontal: Spacing.three },
});
