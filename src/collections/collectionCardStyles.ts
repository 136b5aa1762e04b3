import { StyleSheet } from 'react-native';

import { FontFamily, FontSize, Radius, Spacing } from '../design/theme/tokens';

/** What a collection's card and its ghost have in common. */

export const COVER = { width: 62, height: 54, border: 1 };
export const AVATAR = 16;

export const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: Spacing.three,
    padding: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  filling: { flexGrow: 1 },
  cover: {
    width: COVER.width,
    height: COVER.height,
    borderWidth: COVER.border,
    borderRadius: Radius.sm,
    overflow: 'hidden',
  },
  posterCard: { gap: Spacing.two },
  posterCover: {
    width: '100%',
    aspectRatio: 1,
    borderWidth: COVER.border,
    borderRadius: Radius.lg,
    overflow: 'hidden',
  },
  floating: {
    position: 'absolute',
    top: 6,
    start: 6,
    maxWidth: '80%',
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  words: { gap: Spacing.half },
  beside: { flex: 1, minWidth: 0, justifyContent: 'center' },
  topAligned: { justifyContent: 'flex-start' },
  title: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  caption: { fontFamily: FontFamily.regular, fontSize: FontSize.caption },
  shrinks: { flexShrink: 1 },
  badge: { flexDirection: 'row', alignItems: 'center', gap: Spacing.half, flexShrink: 1 },
  byline: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  avatar: { width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2 },
  ghostName: { flex: 1 },
  ghostGrid: { flexDirection: 'row', flexWrap: 'wrap' },
});
