/*
 * Draws one found title as a row: poster or placeholder, title, an optional second line, and
 * whatever the caller puts at the end. It holds no state and knows nothing of picking; press,
 * flags and wording come from the caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { Pressable } from '../../design/Pressable';
import { LIST_DIVIDER_WIDTH } from '../../design/rows';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { TITLE_ROW_THUMB_HEIGHT, TITLE_ROW_THUMB_WIDTH } from '../../titles/cards/TitleRow';
import type { TitleHit } from './titleSearch';

/** A title that was found. The whole row is the press; what stands at its end only shows its state. */
export function TitleHitRow({
  hit,
  meta,
  trailing,
  onPress,
  disabled = false,
  dimmed = disabled,
  selected = false,
  busy = false,
  accessibilityHint,
  statusLabel,
  titleLines = 1,
  last = false,
  testID,
  posterTestID,
}: {
  hit: TitleHit;
  /** The second line. */
  meta: string | null;
  /**
   * Sits inside the press. The row's own label stands for its content with screen readers, so
   * `statusLabel` is the way to have this spoken.
   */
  trailing?: ReactNode;
  /**
   * Left out, the row is for reading only: no button role, no ripple, no press, yet it isn't
   * dimmed for that.
   */
  onPress?: () => void;
  disabled?: boolean;
  /**
   * Follows `disabled` unless given; false beside a disabled row blocks the press at full opacity.
   */
  dimmed?: boolean;
  selected?: boolean;
  /**
   * Told to screen readers only, and only when true; it neither draws anything nor blocks the
   * press.
   */
  busy?: boolean;
  accessibilityHint?: string;
  /** What the row's end shows, in words. */
  statusLabel?: string;
  titleLines?: number;
  /**
   * Leaves out the divider beneath the row.
   */
  last?: boolean;
  testID?: string;
  /**
   * Goes to the poster or its placeholder, whichever is drawn.
   */
  posterTestID?: string;
}) {
  const { colors } = useTheme();
  // Only spoken: a title from 1999 is read as "Title (1999)", with the status after a comma. The
  // visible line has the title alone, and the year appears only if `meta` brings it.
  const name = hit.year === null ? hit.title : `${hit.title} (${hit.year})`;
  return (
    <Pressable
      accessibilityRole={onPress && 'button'}
      accessibilityLabel={statusLabel ? `${name}, ${statusLabel}` : name}
      accessibilityHint={accessibilityHint}
      accessibilityState={{ disabled, selected, ...(busy && { busy }) }}
      ripple={onPress ? 'bounded' : 'none'}
      onPress={onPress}
      disabled={disabled || !onPress}
      style={[
        styles.row,
        !last && { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: colors.divider },
        dimmed && styles.dimmed,
      ]}
      testID={testID}
    >
      {hit.poster ? (
        <AppImage
          image={hit.poster}
          recyclingKey={hit.publicId}
          boxWidth={TITLE_ROW_THUMB_WIDTH}
          boxHeight={TITLE_ROW_THUMB_HEIGHT}
          contentFit="cover"
          style={styles.poster}
          testID={posterTestID}
        />
      ) : (
        <ArtPlaceholder style={styles.poster} testID={posterTestID} />
      )}
      <View style={styles.text}>
        <Text numberOfLines={titleLines} style={[Type.subMedium, { color: colors.text }]}>
          {hit.title}
        </Text>
        {meta !== null && (
          <Text numberOfLines={1} style={[Type.small, { color: colors.textSecondary }]}>
            {meta}
          </Text>
        )}
      </View>
      {trailing}
    </Pressable>
  );
}

/**
 * Without `minWidth: 0` a long title could refuse to shrink and push the row's end out. Poster and
 * placeholder share one size, so titles line up.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    minHeight: MIN_TOUCH_TARGET,
    paddingVertical: RAIL_GEOMETRY.phoneRow.paddingVerticalPx,
  },
  dimmed: { opacity: 0.5 },
  poster: { width: TITLE_ROW_THUMB_WIDTH, height: TITLE_ROW_THUMB_HEIGHT, borderRadius: Radius.sm },
  text: { flex: 1, minWidth: 0, gap: Spacing.half },
});
