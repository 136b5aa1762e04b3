/*
 * Draws the byline of a post or reply: avatar, then a name line with marks, then a line of small
 * facts such as handle, time and edited. The outer component decides once whether the profile can
 * be opened and hands the same callback to both lines, so avatar, name and handle lead to one
 * place. Without that callback the same elements are drawn as plain content. A missing author is
 * treated like a removed one, with no picture, handle or link.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { CHROME_TEXT } from '../../design/chromeText';
import { FactsRow } from '../../design/FactsRow';
import { HIDDEN } from '../../design/ghosts';
import { LockIcon, StaffSealIcon } from '../../design/icons';
import { UserAvatar } from '../../design/images/Avatar';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunityAuthor, Maybe } from '../model/records/posts';
import { communityDisplayName } from '../model/rules/authorNames';
import { memberTextStyle } from '../model/rules/textDirection';
import { COMMUNITY_AUTHOR_AVATAR_PX } from './measures';

const LINK_SLOP = { top: 14, bottom: 14, left: 4, right: 4 } as const;
/**
 * The visible link may be lower than a full touch target, since the slop adds 14 above and 14
 * below. With a target of 44, the link needs at least 44 - 28 = 16.
 */
export const AUTHOR_LINK_MIN_HEIGHT = MIN_TOUCH_TARGET - LINK_SLOP.top - LINK_SLOP.bottom;
const SEAL_SIZE = 15;
const LOCK_SIZE = 14;

/** Avatar and handle lead where the name leads: one way is enough for a screen reader. */
const SECOND_WAY = { ...HIDDEN, focusable: false } as const;

export type CommunityAuthorLineProps = {
  locale: LocaleCode;
  author: Maybe<CommunityAuthor>;
  /**
   * An empty string leaves the time out of the meta line.
   */
  timeLabel: string;
  /** What a screen reader says for the time. */
  timeTitle?: string;
  edited?: boolean;
  pinned?: boolean;
  official?: boolean;
  locked?: boolean;
  isMine?: boolean;
  /** Stands at the end of the row. */
  end?: ReactNode;
  /**
   * Also the least height of the text column, so that one line of text stays centred beside the
   * avatar.
   */
  avatarPx?: number;
  /**
   * When false, the handle is dropped altogether, not just its link: the meta line then shows no
   * handle either.
   */
  linkProfile?: boolean;
};

/** The handle as it is shown after an at sign; a removed member has none. */
export function communityBylineHandle(handle: Maybe<string>, removed: boolean): string | null {
  // Blank handles end up as null, too: " ana " gives "ana", while "   " trims to an empty string
  // and becomes null. Callers can therefore test the result for truth alone.
  return (!removed && handle?.trim()) || null;
}

/** Isolated, so that it reads the same way inside an Arabic text. */
export function communityBylineHandleText(handle: string): string {
  // The first character opens a left-to-right isolate and the last one closes it. They have to
  // stay a pair, or the isolate would run on into the text that follows.
  return `\u2066@${handle}\u2069`;
}

/** Who wrote something, and when. */
export function CommunityAuthorLine({
  locale,
  author,
  avatarPx = COMMUNITY_AUTHOR_AVATAR_PX,
  linkProfile = true,
  end,
  ...facts
}: CommunityAuthorLineProps) {
  const { onOpenProfile } = useCommunityStaffShell();
  // Having no author at all counts as removed, which also lets the avatar's fields be read below
  // without further null checks.
  const isRemoved = !author || author.removed === true;
  const handle = linkProfile ? communityBylineHandle(author?.handle, isRemoved) : null;
  // Exists just when there is both a handle and a shell that can open profiles. The child lines
  // branch on this one value, so a link is never drawn without a target.
  const openProfile = handle && onOpenProfile ? () => onOpenProfile(handle) : undefined;
  const avatar = (
    <UserAvatar
      src={isRemoved ? null : avatarUrlWithVersion(author.avatarUrl, author.avatarVersion)}
      identity={isRemoved ? null : { displayName: author.displayName, username: author.handle }}
      size={avatarPx}
    />
  );
  // The text column is a single stop for a screen reader while nothing in it can be pressed. With
  // a profile link it must not be, since an accessible parent would hide the link inside it.
  return (
    <View style={styles.line}>
      {openProfile ? (
        <Pressable {...SECOND_WAY} ripple="borderless" onPress={openProfile}>
          {avatar}
        </Pressable>
      ) : (
        avatar
      )}
      <View accessible={!openProfile} style={[styles.author, { minHeight: avatarPx }]}>
        <NameLine {...facts} locale={locale} author={author} handle={handle} openProfile={openProfile} />
        <MetaLine {...facts} locale={locale} handle={handle} openProfile={openProfile} />
      </View>
      {end && <View style={styles.end}>{end}</View>}
    </View>
  );
}

/**
 * When openProfile is set, handle is not null; the outer component derives the one from the other.
 */
type LineProps = Pick<CommunityAuthorLineProps, 'locale'> & {
  handle: string | null;
  openProfile: (() => void) | undefined;
};

function NameLine({
  locale,
  author,
  handle,
  openProfile,
  isMine = false,
  pinned = false,
}: LineProps & Pick<CommunityAuthorLineProps, 'author' | 'isMine' | 'pinned'>) {
  const { colors } = useTheme();
  const name = communityDisplayName(author, (key) => t(locale, key));
  // Just the name of an author who is present gets the direction of member text; the name shown
  // for a missing or removed one keeps the default direction.
  const direction = !author || author.removed ? null : memberTextStyle(name, locale);
  const text = (
    <Text numberOfLines={1} style={[styles.name, { color: colors.text }, direction]}>
      {name}
    </Text>
  );
  // The link's label holds both name and handle, because the avatar and the handle below are
  // hidden from screen readers once they are links. The empty fallback for the handle merely
  // satisfies the type.
  return (
    <View style={styles.nameLine}>
      {openProfile ? (
        <Pressable
          accessibilityRole="link"
          accessibilityLabel={t(locale, 'community.author.profileLinkWithHandle', {
            name,
            handle: handle ?? '',
          })}
          hitSlop={LINK_SLOP}
          ripple="none"
          onPress={openProfile}
          style={styles.nameLink}
        >
          {text}
        </Pressable>
      ) : (
        text
      )}
      {isMine && (
        <Text {...CHROME_TEXT} style={[Type.caption, { color: colors.textMuted }]}>
          {t(locale, 'library.collections.ownerYouSuffix')}
        </Text>
      )}
      {author?.staff === true && (
        <View accessible accessibilityRole="image" accessibilityLabel={t(locale, 'community.author.staff')}>
          <StaffSealIcon size={SEAL_SIZE} color={colors.accent} />
        </View>
      )}
      {pinned && <Chip label={t(locale, 'community.post.pinned')} />}
    </View>
  );
}

function MetaLine({
  locale,
  handle,
  openProfile,
  timeLabel,
  timeTitle,
  edited = false,
  official = false,
  locked = false,
}: LineProps & Pick<CommunityAuthorLineProps, 'timeLabel' | 'timeTitle' | 'edited' | 'official' | 'locked'>) {
  const { colors } = useTheme();
  // This list has to match the facts drawn below. A new fact that is missing here would not show
  // when it is the only one.
  if (!handle && !timeLabel && !edited && !official && !locked) return null;

  const muted = [Type.caption, { color: colors.textMuted }];
  const handleText = handle && (
    <Text numberOfLines={1} style={[styles.handle, { color: colors.textSecondary }]}>
      {communityBylineHandleText(handle)}
    </Text>
  );
  // The handle as a link, as plain text, or null when there is none; the row below places it.
  const by =
    openProfile && handleText ? (
      <Pressable
        {...SECOND_WAY}
        ripple="none"
        hitSlop={LINK_SLOP}
        onPress={openProfile}
        style={styles.shrink}
      >
        {handleText}
      </Pressable>
    ) : (
      handleText
    );
  // An empty title becomes undefined, so that a screen reader falls back to the visible time.
  const time = timeLabel !== '' && (
    <Text {...CHROME_TEXT} accessibilityLabel={timeTitle || undefined} style={muted}>
      {timeLabel}
    </Text>
  );
  const lock = locked && (
    <View accessible accessibilityRole="image" accessibilityLabel={t(locale, 'community.post.locked')}>
      <LockIcon size={LOCK_SIZE} color={colors.textSecondary} />
    </View>
  );
  // With time and handle, the handle comes first and the time shares its place with the lock. With
  // one of them, the first slot stays empty and that one stands beside the lock, so the handle is
  // not drawn twice. A lock alone still gets its place. Leading spaces and dots are cut from the
  // edited label because the row sets its own dots: " · edited" becomes "edited".
  return (
    <FactsRow
      gapPx={Spacing.one}
      align="center"
      dot={{ ...CHROME_TEXT, ...HIDDEN, style: muted }}
      style={styles.metaLine}
    >
      {time && by}
      {/* The lock is no fact of its own. */}
      {(time || by || lock) && (
        <View style={styles.withLock}>
          {time || by}
          {lock}
        </View>
      )}
      {edited && (
        <Text {...CHROME_TEXT} style={muted}>
          {t(locale, 'community.post.edited').replace(/^[\s·・]+/, '')}
        </Text>
      )}
      {official && <Chip label={t(locale, 'community.post.official')} />}
    </FactsRow>
  );
}

function Chip({ label }: { label: string }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { borderColor: colors.accent }]}>
      <Text {...CHROME_TEXT} style={[styles.chipLabel, { color: colors.accentText }]}>
        {label}
      </Text>
    </View>
  );
}

/**
 * In metaLine, 14 of padding and -14 of margin cancel out, so the touch area takes no extra height
 * in the layout. The box-none setting keeps that padding from catching touches meant for the name
 * line it overlaps.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  author: { flex: 1, minWidth: 0, justifyContent: 'center' },
  end: { flexShrink: 0 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  nameLink: { flexShrink: 1, minHeight: AUTHOR_LINK_MIN_HEIGHT, justifyContent: 'center' },
  name: { ...Type.smallSemibold, flexShrink: 1 },
  // The row cuts off what reaches out of it: it has to hold the touch area of the handle.
  metaLine: { marginVertical: -LINK_SLOP.top, paddingVertical: LINK_SLOP.top, pointerEvents: 'box-none' },
  withLock: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one, flexShrink: 1 },
  shrink: { flexShrink: 1 },
  handle: { ...Type.caption, flexShrink: 1, writingDirection: 'ltr' },
  chip: { paddingHorizontal: 6, borderWidth: 1, borderRadius: Radius.full },
  chipLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
