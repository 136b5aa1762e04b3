/*
 * Lays out an ad as a row, a tile or a media card. The network supplies the parts as functions,
 * and the card calls them with sizes and colours, leaving out those that are null. One drawing
 * function is picked by shape, and its result goes into the ad's own frame together with the
 * options mark.
 */
import { StyleSheet, View } from 'react-native';

import { NATIVE_MEDIA_MIN_HEIGHT } from '../../ads/placements';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { AdBadge, adStyles, OPTIONS_SIZE, type AdParts } from './adParts';

type Props = {
  parts: AdParts;
  /**
   * Exact for a row or a media card. For a tile it is the least height, so a longer headline can
   * make the tile grow.
   */
  height: number;
  shape?: 'row' | 'tile' | 'media';
  adLabel: string;
  testID?: string;
};

/**
 * Used twice: as the card's vertical padding, and in the row, which takes it off above and below
 * to find the icon's height.
 */
const ROW_INSET = 8;
/** A portrait, as among posters. */
const ROW_ICON_ASPECT = 0.68;
const CALL_MAX_WIDTH = 120;
const TILE_WORDS_HEIGHT = 40;
const TILE_ICON_MAX = 72;

/** An ad among a list's rows: it takes the shape of what it stands among. */
export function ListAdCard({ parts, height, shape = 'row', adLabel, testID = 'native-list-ad' }: Props) {
  const { colors } = useTheme();
  const quiet = { color: colors.textSecondary };
  const look = { parts, adLabel, testID };
  const advertiser = parts.advertiser?.({ numberOfLines: 1, style: [Type.small, quiet] });
  // The style of the shape comes last, so it wins over the common look.
  const call = (style: object) =>
    parts.callToAction?.({
      numberOfLines: 1,
      style: [adStyles.callToAction, { color: colors.text, borderColor: colors.border }, style],
    });

  const draw = {
    row() {
      // A height of 100 leaves 84 for the icon, which is then about 57 wide. A height below 16
      // gives 0, not a negative size.
      const iconHeight = Math.max(0, height - 2 * ROW_INSET);
      // An ad without an icon gets an empty box of the same size, so its words still line up with
      // those of other ads. The body stands in only when there is no advertiser.
      const icon = { width: ROW_ICON_ASPECT * iconHeight, height: iconHeight };
      return (
        <View style={styles.row}>
          {parts.icon?.({ ...icon, borderRadius: Radius.md, testID: `${testID}-icon` }) ?? (
            <View style={icon} />
          )}
          <View style={styles.words}>
            <Head {...look} besideMark={Boolean(parts.options)} />
            {advertiser ?? parts.body?.({ numberOfLines: 1, style: [Type.small, quiet] })}
          </View>
          {call(styles.narrowCall)}
        </View>
      );
    },
    tile() {
      // At a height of 100 the art gets 60 and the icon is 60 square. At 200 the art gets 160, but
      // the icon stops at 72 and sits in the middle.
      const artHeight = Math.max(0, height - TILE_WORDS_HEIGHT);
      const side = Math.min(artHeight, TILE_ICON_MAX);
      return (
        <View style={styles.tile}>
          <View style={[styles.art, { minHeight: artHeight, backgroundColor: colors.surface }]}>
            {parts.icon?.({ width: side, height: side, borderRadius: Radius.xl, testID: `${testID}-icon` })}
          </View>
          <Head {...look} lines={2} />
        </View>
      );
    },
    // Room beside the headline is always asked for here, whereas the row asks for it only if the
    // ad has an options part.
    media: () => (
      <>
        <Head {...look} besideMark />
        {advertiser}
        {parts.media?.({ style: styles.media, testID: `${testID}-media` })}
        {call(styles.startCall)}
      </>
    ),
  }[shape];

  // All views of the ad are passed as children of its frame, since the network ties them to the ad
  // there.
  return parts.frame({
    testID,
    style: [styles.card, shape === 'tile' ? { minHeight: height } : [styles.inset, { height }]],
    children: (
      <>
        {draw()}
        {parts.options?.({ style: styles.options })}
      </>
    ),
  });
}

function Head({
  parts,
  adLabel,
  testID,
  lines = 1,
  besideMark = false,
}: Pick<Props, 'parts' | 'adLabel' | 'testID'> & { lines?: number; besideMark?: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={[adStyles.head, besideMark && adStyles.besideMark]} testID={`${testID}-head`}>
      <AdBadge label={adLabel} />
      {parts.headline({ numberOfLines: lines, style: [adStyles.headline, { color: colors.text }] })}
    </View>
  );
}

/**
 * The options mark is positioned absolutely and takes no room of its own, so it lies over whatever
 * is in the top end corner.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  inset: { paddingVertical: ROW_INSET, gap: Spacing.one, justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  words: { flex: 1, minWidth: 0, gap: Spacing.one },
  narrowCall: { maxWidth: CALL_MAX_WIDTH },
  tile: { flexGrow: 1, gap: Spacing.one },
  art: {
    width: '100%',
    flexGrow: 1,
    borderRadius: Radius.lg,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  media: { width: '100%', flexGrow: 1, flexShrink: 1, minHeight: NATIVE_MEDIA_MIN_HEIGHT },
  startCall: { alignSelf: 'flex-start' },
  options: { position: 'absolute', top: 0, end: 0, width: OPTIONS_SIZE, height: OPTIONS_SIZE },
});
