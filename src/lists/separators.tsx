import type { ComponentType } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { ListDivider } from '../design/rows';
import type { CatalogListRow } from './listRows';

/** What stands between two rows. Each is made once, so that a list never sees a new component and draws anew. */
export type SeparatorProps = { trailingItem?: CatalogListRow<unknown> };
export type Separator = ComponentType<SeparatorProps>;

function rememberedBy<Key, Made>(make: (key: Key) => Made): (key: Key) => Made {
  const made = new Map<Key, Made>();
  return (key) => {
    const known = made.get(key);
    if (known !== undefined) return known;
    const fresh = make(key);
    made.set(key, fresh);
    return fresh;
  };
}

export const rowGapSeparator = rememberedBy((height: number): Separator => {
  return function CatalogListRowGap() {
    return <View style={{ height }} />;
  };
});

export const spacedDivider = rememberedBy((height: number): Separator => {
  return function CatalogListSpacedDivider() {
    return (
      <>
        <ListDivider />
        <View style={{ height }} />
      </>
    );
  };
});

/** The separator, but not before a row that belongs to the one above it. */
export const joinedSeparator = rememberedBy((separator: Separator): Separator => {
  const Separator = separator;
  return function CatalogListJoinedSeparator(props) {
    const { trailingItem: row } = props;
    return row?.kind === 'items' && row.joined ? null : <Separator {...props} />;
  };
});

export function contentGap(style: StyleProp<ViewStyle>): number {
  const { rowGap, gap } = StyleSheet.flatten(style) ?? {};
  const height = rowGap ?? gap;
  return typeof height === 'number' && height > 0 ? height : 0;
}

/** What parts the rows of a list: a line, a space, both, or nothing. */
export function separatorBetween({
  divided,
  rowGap,
  gap,
  joins,
}: {
  divided: boolean;
  rowGap: number;
  /** The content's own, which lies between the rows instead. */
  gap: number;
  /** Some rows belong to the one above them. */
  joins: boolean;
}): Separator | null {
  const space = divided ? gap : rowGap + gap;
  const line = divided ? ListDivider : null;
  const separator = space === 0 ? line : divided ? spacedDivider(space) : rowGapSeparator(space);
  return separator && joins ? joinedSeparator(separator) : separator;
}
