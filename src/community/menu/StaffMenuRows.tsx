/*
 * Draws the staff's part of a menu from a list of items that the caller has chosen and put in
 * order. One table gives each item its label and icon, and both components read from it. A press
 * only passes the item to onPress; nothing is carried out here.
 */
import { StyleSheet, View } from 'react-native';

import { entryOf } from '../../core/narrow';
import {
  AddCircleIcon,
  ChatBubbleIcon,
  CheckIcon,
  EyeOffIcon,
  LockIcon,
  PersonIcon,
  PinIcon,
  ReportIcon,
  RotateCcwIcon,
  TrashIcon,
  type NamedIcon,
} from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityStaffMenuItem } from '../model/rules/staffMenu';
import { StaffGroupLabel } from '../staff/StaffGroupLabel';
import { MENU_ICON_SIZE, MenuRow } from './MenuRow';

/**
 * The Record type demands an entry for each item, so a new item without one is a type error and
 * StaffMenuRows can look up without a check. Labels are kept as keys because the locale is known
 * only when a row is drawn.
 */
const ITEMS: Readonly<Record<CommunityStaffMenuItem, { labelKey: string; Icon: NamedIcon }>> = {
  PIN: { labelKey: 'community.staff.pin', Icon: PinIcon },
  UNPIN: { labelKey: 'community.staff.unpin', Icon: PinIcon },
  LOCK: { labelKey: 'community.staff.lock', Icon: LockIcon },
  UNLOCK: { labelKey: 'community.staff.unlock', Icon: LockIcon },
  MARK_SPOILER: { labelKey: 'community.staff.markSpoiler', Icon: EyeOffIcon },
  UNMARK_SPOILER: { labelKey: 'community.staff.unmarkSpoiler', Icon: EyeOffIcon },
  MARK_NSFW: { labelKey: 'community.staff.markNsfw', Icon: ReportIcon },
  UNMARK_NSFW: { labelKey: 'community.staff.unmarkNsfw', Icon: ReportIcon },
  CHANGE_TO_POST: { labelKey: 'community.staff.changeToPost', Icon: ChatBubbleIcon },
  CHANGE_TO_REQUEST: { labelKey: 'community.staff.changeToRequest', Icon: AddCircleIcon },
  CLOSE_REQUEST: { labelKey: 'community.staff.closeRequest', Icon: CheckIcon },
  REOPEN_REQUEST: { labelKey: 'community.staff.reopen', Icon: RotateCcwIcon },
  VIEW_PROFILE: { labelKey: 'community.staff.viewProfile', Icon: PersonIcon },
  DELETE: { labelKey: 'common.delete', Icon: TrashIcon },
};

/**
 * Takes any string, so it looks up through entryOf and draws nothing for a name that isn't in the
 * table.
 */
export function StaffItemIcon({ item, color }: { item: string; color: string }) {
  const Icon = entryOf(ITEMS, item)?.Icon;
  return Icon ? <Icon size={MENU_ICON_SIZE} color={color} /> : null;
}

/** What staff can do, below what everybody can. */
export function StaffMenuRows({
  locale,
  items,
  onPress,
}: {
  locale: LocaleCode;
  items: readonly CommunityStaffMenuItem[];
  onPress: (item: CommunityStaffMenuItem) => void;
}) {
  const { colors } = useTheme();
  // The item's name is the React key, so the list must not hold an item twice. It also ends the
  // testID: PIN gives community-post-menu-staff-PIN.
  return (
    <View style={[styles.group, { borderTopColor: colors.border }]} testID="community-post-menu-staff">
      <StaffGroupLabel locale={locale} />
      {items.map((item) => (
        <MenuRow
          key={item}
          label={t(locale, ITEMS[item].labelKey)}
          Icon={ITEMS[item].Icon}
          destructive={item === 'DELETE'}
          onPress={() => onPress(item)}
          testID={`community-post-menu-staff-${item}`}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { marginTop: Spacing.two, paddingTop: Spacing.three, borderTopWidth: 1 },
});
