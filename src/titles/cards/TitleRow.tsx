/*
 * Lays out one list entry, a title or a person, by filling the shared ListRow with a 2:3
 * thumbnail, a text block and an optional trailing part. It settles which picture to show, image
 * record, plain address or placeholder, and leaves the row's layout and pressing to ListRow. The
 * thumbnail measures are exported because the boxed title card draws its picture at the same size.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, type AccessibilityRole } from 'react-native';

import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import type { ImageRecord } from '../../design/images/imageRecord';
import type { AppPressableProps } from '../../design/Pressable';
import { ListRow } from '../../design/rows';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { Radius } from '../../design/theme/tokens';

export const TITLE_ROW_THUMB_WIDTH = RAIL_GEOMETRY.card.thumbPx.mobile;
/**
 * Rounded to a whole pixel: a width of 45 would give 67.5 and so 68.
 */
export const TITLE_ROW_THUMB_HEIGHT = Math.round((TITLE_ROW_THUMB_WIDTH * 3) / 2);

/**
 * The row is memoised on a shallow comparison, so a newly built meta, trailing or pressProps
 * counts as a change and draws it again.
 */
export type TitleRowProps = {
  title: string;
  art?: string | ImageRecord | null;
  artKind?: 'title' | 'person';
  artLabel?: string;
  locale?: string;
  recyclingKey?: string;
  meta?: ReactNode;
  metaLines?: number;
  trailing?: ReactNode;
  onPress?: () => void;
  pressRole?: AccessibilityRole;
  pressProps?: AppPressableProps;
  accessibilityLabel?: string;
  titleLines?: number;
  last?: boolean;
  divider?: boolean;
  inset?: boolean;
  testID?: string;
};

/** A title or a person in a list, with a small picture. */
export const TitleRow = memo(function TitleRow({
  title,
  art,
  artKind = 'title',
  artLabel,
  locale,
  recyclingKey,
  meta,
  metaLines = 1,
  trailing,
  onPress,
  pressRole = 'link',
  pressProps,
  accessibilityLabel,
  titleLines = 2,
  last,
  divider,
  inset,
  testID,
}: TitleRowProps) {
  const record = typeof art === 'string' ? null : art;
  // A missing art, an empty address and a record without a url all end as an empty string, which
  // selects the placeholder below.
  const url = typeof art === 'string' ? art : (art?.url ?? '');
  const part = (name: string) => testID && `${testID}-${name}`;
  // The role is passed only together with a handler; otherwise it is undefined, and a row that
  // does nothing is not announced as a link.
  return (
    <ListRow
      title={title}
      titleLines={titleLines}
      supporting={meta}
      supportingLines={metaLines}
      leading={
        url ? (
          <AppImage
            testID={part('art')}
            {...(record ? { image: record } : { source: { uri: url } })}
            recyclingKey={recyclingKey}
            contentFit="cover"
            style={styles.thumb}
          />
        ) : (
          <ArtPlaceholder
            testID={part('art-placeholder')}
            kind={artKind}
            label={artLabel}
            locale={locale}
            style={styles.thumb}
          />
        )
      }
      trailing={trailing}
      onPress={onPress}
      accessibilityRole={onPress && pressRole}
      accessibilityLabel={accessibilityLabel}
      bodyProps={pressProps}
      last={last}
      divider={divider}
      inset={inset}
      testID={testID}
    />
  );
});

/**
 * flexShrink 0 keeps the thumbnail at full width when a long title presses on the row.
 */
const styles = StyleSheet.create({
  thumb: {
    width: TITLE_ROW_THUMB_WIDTH,
    height: TITLE_ROW_THUMB_HEIGHT,
    borderRadius: Radius.sm,
    flexShrink: 0,
  },
});
