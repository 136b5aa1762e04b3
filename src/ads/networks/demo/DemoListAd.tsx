/*
 * Draws a placeholder list ad in one of three layouts, chosen by the shape of the surrounding
 * list. Headline, sponsor line, badge and picture are shared parts that the layouts arrange
 * differently. The loaded ad itself is not read, so the words are the same each time.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '../../../design/Pressable';
import { RAIL_GEOMETRY } from '../../../design/tables/metrics';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../../design/theme/tokens';
import { NATIVE_MEDIA_MIN_HEIGHT } from '../../placements';
import type { ListAdProps } from '../network';
import { AdBadge, AdCall, AdPicture } from './adParts';

/**
 * Kept free for the headline below a poster. A tile 200 high gives its picture at least 160, and
 * one lower than 40 gives it a minimum of 0 instead of a negative one.
 */
const TILE_WORDS_HEIGHT = 40;

/** Takes the shape of what it stands among: a row, a poster or a wide card. */
export function DemoListAd({ height, shape, onClicked }: ListAdProps) {
  // All three layouts are created as elements, but only the one picked by shape is rendered.
  const content = {
    row: (
      <View style={styles.row}>
        <AdPicture style={styles.thumb} />
        <View style={styles.words}>
          <Head />
          <Sponsor />
        </View>
        <AdCall />
      </View>
    ),
    tile: (
      <>
        <AdPicture style={[styles.poster, { minHeight: Math.max(0, height - TILE_WORDS_HEIGHT) }]} />
        <Head lines={2} />
      </>
    ),
    media: (
      <>
        <Head />
        <Sponsor />
        <AdPicture style={styles.media} />
        <View style={styles.start}>
          <AdCall />
        </View>
      </>
    ),
  }[shape];

  // A tile gets a minimum height and may grow with its headline, while a row or media card is
  // fixed to the height that the list has set aside. The press belongs to the whole card, as the
  // call to action inside is plain text.
  return (
    <Pressable
      onPress={onClicked}
      style={[styles.card, shape === 'tile' ? { minHeight: height } : [styles.inset, { height }]]}
      testID="native-list-ad"
    >
      {content}
    </Pressable>
  );
}

/**
 * The title may shrink and is cut after the given lines, so a long one does not push the badge
 * out.
 */
function Head({ lines = 1 }: { lines?: number }) {
  const { colors } = useTheme();
  return (
    <View style={styles.head}>
      <AdBadge />
      <Text numberOfLines={lines} style={[Type.subMedium, styles.title, { color: colors.text }]}>
        Your message here
      </Text>
    </View>
  );
}

function Sponsor() {
  const { colors } = useTheme();
  return (
    <Text numberOfLines={1} style={[Type.small, { color: colors.textSecondary }]}>
      Demonstration network
    </Text>
  );
}

/**
 * The thumb's height follows from its width: at 2 to 3, a width of 60 gives a height of 90.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', justifyContent: 'center', gap: Spacing.one },
  inset: { paddingVertical: Spacing.two },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  thumb: { width: RAIL_GEOMETRY.card.thumbPx.mobile, aspectRatio: 2 / 3, borderRadius: Radius.sm },
  words: { flex: 1, gap: Spacing.one },
  head: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  title: { flexShrink: 1 },
  poster: { flexGrow: 1, borderRadius: Radius.lg },
  media: { flex: 1, minHeight: NATIVE_MEDIA_MIN_HEIGHT, borderRadius: Radius.lg },
  start: { alignItems: 'flex-start' },
});
