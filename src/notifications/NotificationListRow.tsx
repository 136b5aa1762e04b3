import { createElement, memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ActionMenu, type ActionMenuItem } from '../chrome/menu/ActionMenu';
import { entryOf } from '../core/narrow';
import { HIDDEN } from '../design/ghosts';
import {
  BellIcon,
  ChatBubbleIcon,
  CheckIcon,
  FilmIcon,
  MoreVertIcon,
  PersonIcon,
  PlayIcon,
  StaffSealIcon,
  type NamedIcon,
} from '../design/icons';
import { AppImage } from '../design/images/AppImage';
import { drawableImage } from '../design/images/sizeLadder';
import { Pressable } from '../design/Pressable';
import { withAlpha } from '../design/sharedStyles';
import { NOTIFICATION_CENTER } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius } from '../design/theme/tokens';
import { formatCommunityTime } from '../i18n/communityTime';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import type { NotificationEntry } from '../push/notificationRecords';
import { isAggregated, isTombstoned, notificationRowKind } from '../push/notificationRules';

export const NOTIFICATION_KIND_GLYPHS = { landed: CheckIcon, staffReply: StaffSealIcon } as const;
export const NOTIFICATION_CATEGORY_GLYPHS: Readonly<Record<string, NamedIcon>> = {
  COMMUNITY: ChatBubbleIcon,
  CATALOG: FilmIcon,
  ACCOUNT: PersonIcon,
  PLAYBACK: PlayIcon,
  SYSTEM: BellIcon,
};

const { row: SIZES } = NOTIFICATION_CENTER;
const GLYPH_PX = 20;

export type NotificationListRowProps = {
  row: NotificationEntry;
  locale: LocaleCode;
  now: number;
  busy: boolean;
  /** It came after the member last looked. */
  isNew: boolean;
  target: string | null;
  navigable: boolean;
  onOpenRow: (row: NotificationEntry, target: string | null) => void;
  onMarkRead: (row: NotificationEntry) => void;
  onDelete: (row: NotificationEntry) => void;
};

export const NotificationListRow = memo(function NotificationListRow({
  row,
  locale,
  now,
  busy,
  isNew,
  target,
  navigable,
  onOpenRow,
  onMarkRead,
  onDelete,
}: NotificationListRowProps) {
  const { colors } = useTheme();
  const { id, read } = row;
  const words = wordsOf(row, locale, now);

  const content = (
    <>
      <Leading row={row} />
      <View style={styles.main}>
        <Text testID={`notification-line-${id}`} style={[styles.line, { color: colors.textSecondary }]}>
          <Text style={[styles.title, { color: colors.text }]}>{words.title}</Text>
          {words.body && ` ${words.body}`}
          {words.translated && (
            <Text testID={`notification-translated-${id}`} style={{ color: colors.textMuted }}>
              {`  ${words.translated}`}
            </Text>
          )}
        </Text>
        {words.time && <Text style={[styles.time, { color: colors.textMuted }]}>{words.time}</Text>}
        {[words.gone, words.count].map(
          (text) =>
            text && (
              <Text key={text} style={[styles.note, { color: colors.textMuted }]}>
                {text}
              </Text>
            ),
        )}
      </View>
      {!read && (
        <View
          {...HIDDEN}
          testID="notification-row-dot"
          style={[styles.dot, { backgroundColor: colors.accent }]}
        />
      )}
    </>
  );

  return (
    <View
      testID={`notification-row-${id}`}
      style={[
        styles.row,
        (!read || isNew) && { backgroundColor: withAlpha(colors.accent, SIZES.unreadTintAlpha) },
      ]}
    >
      {navigable ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={words.label}
          onPress={() => onOpenRow(row, target)}
          testID={`notification-open-${id}`}
          style={styles.body}
        >
          {content}
        </Pressable>
      ) : (
        <View
          accessible
          accessibilityLabel={words.label}
          testID={`notification-body-${id}`}
          style={styles.body}
        >
          {content}
        </View>
      )}
      <ActionMenu
        testID={`notification-menu-${id}`}
        items={menuItems(locale, read, busy)}
        onSelect={(action) => (action === 'read' ? onMarkRead(row) : onDelete(row))}
      >
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel={`${t(locale, 'common.moreActions')}, ${words.title}`}
          testID={`notification-more-${id}`}
          style={styles.more}
        >
          <MoreVertIcon size={GLYPH_PX} color={colors.textSecondary} />
        </View>
      </ActionMenu>
    </View>
  );
});

function menuItems(locale: LocaleCode, read: boolean, disabled: boolean): ActionMenuItem[] {
  const remove = { id: 'delete', title: t(locale, 'notification.delete'), destructive: true, disabled };
  return read ? [remove] : [{ id: 'read', title: t(locale, 'notification.markRead'), disabled }, remove];
}

/** What the row says, for the eye and for the ear. */
function wordsOf(row: NotificationEntry, locale: LocaleCode, now: number) {
  const title = row.title ?? t(locale, 'notification.untitled');
  const body = row.body || null;
  const translated = row.translated ? t(locale, 'community.translation.mark') : null;
  const time = row.createdAt === null ? null : formatCommunityTime(row.createdAt, locale, now);
  const gone = isTombstoned(row) ? t(locale, 'notification.unavailable') : null;
  const count = isAggregated(row)
    ? t(locale, 'notification.aggregate', { count: String(row.aggregateCount) })
    : null;
  const unread = row.read ? null : t(locale, 'notification.center.unread');
  const spoken = [unread, [title, body].filter(Boolean).join(' '), translated, time, gone, count];
  return { title, body, translated, time, gone, count, label: spoken.filter(Boolean).join(', ') };
}

/** What it is about, as a picture or as a sign. */
function Leading({ row }: { row: NotificationEntry }) {
  const { colors } = useTheme();
  const image = drawableImage(row.subject?.image);
  const address = image?.url ?? row.subject?.imageUrl;
  if (address) {
    return (
      <View {...HIDDEN} testID={`notification-image-${row.id}`}>
        <AppImage
          image={image}
          source={image ? undefined : { uri: address }}
          recyclingKey={row.id}
          contentFit="cover"
          style={styles.image}
        />
      </View>
    );
  }
  const kind = notificationRowKind(row);
  const isNeutral = kind === 'neutral';
  const tone = { landed: colors.success, staffReply: colors.accent, neutral: colors.textSecondary }[kind];
  const backgroundColor = isNeutral ? colors.surfaceSelected : withAlpha(tone, SIZES.discTintAlpha);
  return (
    <View {...HIDDEN} testID={`notification-disc-${row.id}`} style={[styles.disc, { backgroundColor }]}>
      {createElement(glyphOf(row), { size: GLYPH_PX, color: tone })}
    </View>
  );
}

function glyphOf(row: NotificationEntry): NamedIcon {
  const kind = notificationRowKind(row);
  if (kind !== 'neutral') return NOTIFICATION_KIND_GLYPHS[kind];
  return entryOf(NOTIFICATION_CATEGORY_GLYPHS, row.channel) ?? BellIcon;
}

export const ROW_FRAME = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: SIZES.gapPx,
  marginHorizontal: 4,
  paddingVertical: SIZES.paddingPx.vertical,
  paddingHorizontal: SIZES.paddingPx.horizontal,
  borderRadius: SIZES.radiusPx,
} as const;

const styles = StyleSheet.create({
  row: ROW_FRAME,
  body: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SIZES.gapPx,
    minHeight: MIN_TOUCH_TARGET,
  },
  main: { flex: 1 },
  line: {
    fontFamily: FontFamily.regular,
    fontSize: SIZES.textSizePx,
    lineHeight: SIZES.textSizePx * SIZES.textLineHeight,
  },
  title: { fontFamily: FontFamily.semibold },
  time: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: SIZES.timeSizePx },
  note: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: FontSize.caption },
  dot: { width: SIZES.dotPx, height: SIZES.dotPx, borderRadius: SIZES.dotPx / 2 },
  disc: {
    width: SIZES.discPx,
    height: SIZES.discPx,
    borderRadius: SIZES.discPx / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  image: { width: SIZES.discPx, height: SIZES.discPx, borderRadius: Radius.sm },
  more: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
