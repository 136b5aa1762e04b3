/*
 * Draws the grey outline of the community's home page while its content loads, and the arrow for
 * cards that lead on. The outline runs from the title sections through the posts to one block for
 * the browse card. It reads nothing but the theme, and its sizes come partly from constants shared
 * with real controls and rows, so that little moves when the content takes its place.
 */
import { StyleSheet, View } from 'react-native';

import { ROW_HEAD_LINK_PAINT_PX } from '../../chrome/controls/textLinks';
import { Bone, TextBone, textLineHeight } from '../../design/bones';
import { HIDDEN, ListGhost, repeat } from '../../design/ghosts';
import { ArrowForwardIcon } from '../../design/icons';
import { ListDivider } from '../../design/rows';
import { HAIRLINE, withAlpha } from '../../design/sharedStyles';
import { HOME_ROW_GAP_PX, RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, Radius, Spacing } from '../../design/theme/tokens';

/** For a home page of the community, with titles, posts and a card that leads on. */

export const ARROW_AFFORDANCE_SIZE = 44;
/**
 * One entry for each title section, in the order drawn. The position matters: the first gets the
 * test ids of the rail, the others those of plain sections.
 */
export const COMMUNITY_HOME_GHOST_TITLE_SECTIONS = Object.freeze([
  { subtitle: true },
  { subtitle: true },
  { subtitle: false },
]);
/**
 * Two lines of text, one in body size and one in small, with the gap between them.
 */
const BROWSE_TEXT_PX = textLineHeight(FontSize.body) + Spacing.one + textLineHeight(FontSize.small);
/**
 * The arrow and the text stand side by side, so the taller of the two sets the height, and the
 * rest is added around it. With text of 42, for example, the arrow's 44 wins and the block is 40 +
 * 44 = 84 plus two hairlines; with text of 50 it is 90 plus the hairlines.
 */
export const COMMUNITY_HOME_BROWSE_GHOST_PX =
  40 + Math.max(ARROW_AFFORDANCE_SIZE, BROWSE_TEXT_PX) + 2 * HAIRLINE;

/**
 * Takes no props, so it looks the same for whoever waits. The index can serve as key, because the
 * ghosts are never reordered, added or removed.
 */
export function CommunityHomeSkeleton() {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} style={styles.page} testID="community-home-skeleton">
      {COMMUNITY_HOME_GHOST_TITLE_SECTIONS.map(({ subtitle }, section) => (
        <View
          key={section}
          style={styles.section}
          testID={section === 0 ? 'community-home-rail-ghost' : 'community-home-section-ghost'}
        >
          <SectionHead
            subtitle={subtitle}
            testID={section === 0 ? 'community-home-rail-head-ghost' : undefined}
          />
          <View style={styles.rail}>
            {repeat(2, (row) => (
              <View key={row} style={styles.titleRow} testID="community-home-title-row-ghost">
                <ListGhost rows={1} thumbWidth={RAIL_GEOMETRY.phoneRow.thumbPx} lines={2} />
                <ListDivider />
              </View>
            ))}
          </View>
        </View>
      ))}
      <View style={styles.section} testID="community-home-posts-ghost">
        <SectionHead subtitle />
        <View style={styles.posts}>
          {repeat(2, (card) => (
            <View
              key={card}
              style={[styles.card, { borderColor: colors.border }]}
              testID="community-home-discussion-ghost"
            >
              <View style={styles.cardHead}>
                <Bone width={28} height={28} radius={14} />
                <View style={styles.stretch}>
                  <TextBone fontSize={13} width={110} />
                  <TextBone fontSize={12} width={60} />
                </View>
              </View>
              <TextBone fontSize={15} lineHeight={20} lines={2} width="90%" lastWidth="54%" />
              <TextBone fontSize={13.5} lineHeight={20} lines={3} width="96%" lastWidth="62%" />
              <TextBone fontSize={12.5} width="40%" />
            </View>
          ))}
        </View>
      </View>
      <View style={styles.browse}>
        <Bone
          width="100%"
          height={COMMUNITY_HOME_BROWSE_GHOST_PX}
          radius={Radius.lg}
          testID="community-home-browse-ghost"
        />
      </View>
    </View>
  );
}

/**
 * The head of a section: a title, a second line where asked for, and the place of the link at the
 * end. That place keeps the link's painted height although its bone is only 10 high, so the head
 * is as tall with or without the real link.
 */
function SectionHead({ subtitle, testID }: { subtitle: boolean; testID?: string }) {
  return (
    <View style={styles.head}>
      <View style={styles.stretch}>
        <TextBone fontSize={17} width={160} />
        {subtitle && (
          <View style={styles.subtitle}>
            <TextBone fontSize={FontSize.small} width={210} />
          </View>
        )}
      </View>
      <View style={styles.seeAll} testID={testID}>
        <Bone width={44} height={10} />
      </View>
    </View>
  );
}

/** An arrow that shows where a whole card leads. */
export function ArrowAffordance({ pressed = false }: { pressed?: boolean }) {
  // The arrow takes no touches of its own. The card around it passes its pressed state, and fill
  // and glyph change together: a faint accent behind accent text at rest, a full accent behind
  // onAccent while pressed.
  const { colors } = useTheme();
  return (
    <View
      {...HIDDEN}
      style={[styles.arrow, { backgroundColor: pressed ? colors.accent : withAlpha(colors.accent, 0.1) }]}
      testID="arrow-affordance"
    >
      <ArrowForwardIcon size={20} color={pressed ? colors.onAccent : colors.accentText} />
    </View>
  );
}

/**
 * Title rows have a fixed width of 280 and stand side by side, so two of them are wider than a
 * common phone; the rail cuts off what runs over instead of squeezing them. The arrow's radius is
 * half its size, 44 / 2 = 22, which makes it round.
 */
const styles = StyleSheet.create({
  page: { gap: HOME_ROW_GAP_PX.compact },
  section: { gap: 14 },
  head: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: Spacing.three,
    paddingHorizontal: Spacing.three,
  },
  stretch: { flex: 1 },
  subtitle: { marginTop: 2 },
  seeAll: { minHeight: ROW_HEAD_LINK_PAINT_PX, justifyContent: 'center' },
  rail: { flexDirection: 'row', gap: Spacing.two, paddingHorizontal: Spacing.three, overflow: 'hidden' },
  titleRow: { width: 280 },
  posts: { gap: 14, paddingHorizontal: Spacing.three },
  card: { gap: 10, padding: Spacing.three, borderWidth: HAIRLINE, borderRadius: Radius.lg },
  cardHead: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  browse: { paddingHorizontal: Spacing.three },
  arrow: {
    flexShrink: 0,
    width: ARROW_AFFORDANCE_SIZE,
    height: ARROW_AFFORDANCE_SIZE,
    borderRadius: ARROW_AFFORDANCE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
