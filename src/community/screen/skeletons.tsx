import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone } from '../../design/bones';
import { HIDDEN, repeat } from '../../design/ghosts';
import { ListDivider } from '../../design/rows';
import { HAIRLINE } from '../../design/sharedStyles';
import { COMMUNITY_SURFACE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import {
  COMMUNITY_AUTHOR_AVATAR_PX,
  COMMUNITY_DENSE_CONTROL_HEIGHT,
  COMMUNITY_DENSE_REACH,
} from '../cards/measures';

/** What stands in for the community's rows while they load. Rows that read a measure here are as tall as their ghosts. */

export const THREAD_REPLY_PAD_Y = 14;
export const THREAD_OP_HEADLINE = Object.freeze({ fontSize: 21, lineHeight: 26 });
export const COMMUNITY_SEARCH_HIT_PAD_Y = Spacing.three;
export const COMMUNITY_SEARCH_HIT_GAP = Spacing.one;

const BODY = { fontSize: FontSize.small, lineHeight: 20 } as const;

export type CommunityGhostKind = 'post' | 'reply' | 'hit' | 'activity';

export function CommunityFeedSkeleton({
  rows = 4,
  kind = 'post',
  flat = false,
  rowGap = 0,
  total = false,
}: {
  rows?: number;
  kind?: CommunityGhostKind;
  /** Without the room at the sides and the line below. */
  flat?: boolean;
  rowGap?: number;
  /** With a line for the number of results. */
  total?: boolean;
}) {
  return (
    <View {...HIDDEN} style={rowGap > 0 && { rowGap }} testID="community-feed-skeleton">
      {total && <TextBone fontSize={FontSize.caption} width="32%" testID="community-ghost-total" />}
      {repeat(rows, (row) => (
        <GhostRow key={row} kind={kind} flat={flat} />
      ))}
    </View>
  );
}

function GhostRow({ kind, flat }: { kind: CommunityGhostKind; flat: boolean }) {
  const { colors } = useTheme();
  const ruled = { borderBottomWidth: HAIRLINE, borderBottomColor: colors.border };
  switch (kind) {
    case 'post':
      return (
        <View
          style={[styles.post, !flat && [styles.wide, { borderBottomColor: colors.divider }]]}
          testID="community-ghost-row"
        >
          <AuthorGhost />
          <TextBone fontSize={FontSize.body} width="70%" />
          <TextBone {...BODY} lines={3} width="96%" lastWidth="64%" testID="community-ghost-body" />
          <FooterGhost width={44} testID="community-ghost-footer" />
        </View>
      );
    case 'reply':
      return (
        <View style={[styles.plainRow, ruled]} testID="community-ghost-row">
          <View style={styles.replyTarget} testID="community-ghost-reply-target">
            <TextBone fontSize={FontSize.small} width="58%" />
            <TextBone {...BODY} lines={2} width="96%" lastWidth="62%" />
            <TextBone fontSize={FontSize.small} width={64} />
          </View>
        </View>
      );
    case 'hit':
      return (
        <View style={[styles.hit, ruled]} testID="community-ghost-row">
          <AuthorGhost />
          <TextBone fontSize={FontSize.caption} width="22%" />
          <TextBone fontSize={FontSize.small} lines={2} width="88%" lastWidth="52%" />
          <TextBone fontSize={FontSize.caption} lines={3} width="96%" lastWidth="58%" />
        </View>
      );
    case 'activity':
      return (
        <View style={[styles.plainRow, ruled]} testID="community-ghost-row">
          <AuthorGhost />
          <TextBone fontSize={FontSize.small} width="74%" />
          <TextBone fontSize={FontSize.caption} width="30%" />
        </View>
      );
  }
}

function AuthorGhost({ menu = false }: { menu?: boolean }) {
  const name = <TextBone fontSize={FontSize.small} width={120} />;
  return (
    <View style={[styles.author, menu && styles.withMenu]} testID="community-ghost-author-line">
      <Bone
        width={COMMUNITY_AUTHOR_AVATAR_PX}
        height={COMMUNITY_AUTHOR_AVATAR_PX}
        radius={COMMUNITY_AUTHOR_AVATAR_PX / 2}
      />
      {menu ? <View style={styles.stretch}>{name}</View> : name}
      {menu && <View style={styles.menu} testID="community-ghost-menu-slot" />}
    </View>
  );
}

function FooterGhost({ width, style, testID }: { width: number; style?: object; testID: string }): ReactNode {
  return (
    <View style={[styles.footer, style]} testID={testID}>
      <Bone width={width} height={11} />
    </View>
  );
}

export function CommunityThreadSkeleton() {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} testID="community-thread-skeleton">
      <View style={[styles.opening, { borderBottomColor: colors.divider }]} testID="community-ghost-op">
        <AuthorGhost menu />
        <TextBone {...THREAD_OP_HEADLINE} width="80%" />
        <TextBone {...BODY} lines={3} width="96%" lastWidth="64%" />
        <FooterGhost width={44} style={styles.fullFooter} testID="community-ghost-op-footer" />
      </View>
      <View style={styles.repliesHeading} testID="community-ghost-replies-heading">
        <TextBone fontSize={14} width="26%" />
      </View>
      <CommunityThreadReplyGhosts rows={3} />
    </View>
  );
}

export function CommunityThreadReplyGhosts({
  rows,
  afterRows = false,
  testID,
}: {
  rows: number;
  /** They follow replies that are there. */
  afterRows?: boolean;
  testID?: string;
}) {
  return (
    <View {...HIDDEN} testID={testID}>
      {repeat(rows, (row) => (
        <View key={row}>
          {(row > 0 || afterRows) && <ListDivider />}
          <View style={styles.reply} testID="community-ghost-reply">
            <AuthorGhost menu />
            <TextBone {...BODY} lines={2} width="94%" lastWidth="58%" />
            <FooterGhost width={36} style={styles.replyFooter} testID="community-ghost-reply-footer" />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  post: { gap: 6, paddingVertical: COMMUNITY_SURFACE.rowPaddingYPx },
  wide: { paddingHorizontal: Spacing.three, borderBottomWidth: 1 },
  plainRow: { gap: Spacing.one, paddingVertical: Spacing.three },
  replyTarget: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', gap: Spacing.one },
  hit: { gap: COMMUNITY_SEARCH_HIT_GAP, paddingVertical: COMMUNITY_SEARCH_HIT_PAD_Y },
  author: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  withMenu: { alignItems: 'flex-start' },
  stretch: { flex: 1 },
  menu: { width: MIN_TOUCH_TARGET, height: MIN_TOUCH_TARGET },
  footer: { minHeight: COMMUNITY_DENSE_CONTROL_HEIGHT, justifyContent: 'center' },
  fullFooter: { minHeight: MIN_TOUCH_TARGET },
  opening: {
    gap: Spacing.two,
    paddingTop: Spacing.three,
    paddingBottom: Spacing.two,
    borderBottomWidth: HAIRLINE,
  },
  repliesHeading: { paddingTop: Spacing.three, paddingBottom: Spacing.one },
  reply: {
    gap: Spacing.one,
    paddingTop: THREAD_REPLY_PAD_Y,
    paddingBottom: Math.max(THREAD_REPLY_PAD_Y, COMMUNITY_DENSE_REACH),
  },
  replyFooter: { marginTop: Spacing.one },
});
