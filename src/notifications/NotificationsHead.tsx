import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { CHIP_HEIGHT, ChipFace } from '../chrome/controls/chips';
import { FilterBar } from '../chrome/controls/FilterBar';
import { UnderlineTabs } from '../chrome/controls/tabsAndSwitch';
import { useScreenActions } from '../chrome/header/ScreenHeader';
import { ActionMenu } from '../chrome/menu/ActionMenu';
import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { ROUTES } from '../core/routes/routePaths';
import { Bone, TextBone } from '../design/bones';
import { CHROME_TEXT } from '../design/chromeText';
import { designEl } from '../design/elementIds';
import { HIDDEN } from '../design/ghosts';
import { SettingsIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { NOTIFICATION_CENTER } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';

const ANY = 'any';
/** In a long language, it breaks before it takes the filter's room. */
const MARK_ALL_SHARE = 0.46;
const { titleSizePx, titleLineHeight, titleLetterSpacingEm } = NOTIFICATION_CENTER.head;

/** The page's name and the way to its settings, unless a header above the page has them. */
export function NotificationsHead({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  const ownHeading = useOwnPageHeading();
  const settings = {
    key: 'notification-settings',
    label: t(locale, 'notification.settings.title'),
    icon: SettingsIcon,
    onPress: () => router.push(ROUTES.SETTINGS_NOTIFICATIONS),
    testID: 'notifications-settings-action',
  };
  const inHeader = useScreenActions([settings]);
  return (
    <View testID={designEl('notificationsHead')}>
      {(ownHeading || !inHeader) && (
        <View style={styles.head}>
          {ownHeading ? (
            <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
              {t(locale, 'notification.center.title')}
            </Text>
          ) : (
            <View style={styles.fill} />
          )}
          {!inHeader && (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={settings.label}
              ripple="borderless"
              onPress={settings.onPress}
              testID={settings.testID}
              style={styles.gear}
            >
              <SettingsIcon size={24} color={colors.text} />
            </Pressable>
          )}
        </View>
      )}
    </View>
  );
}

export const NOTIFICATION_TAB_KEYS = {
  all: 'notification.center.tab.all',
  replies: 'notification.center.tab.replies',
  requests: 'notification.center.tab.requests',
} as const;
type Tab = keyof typeof NOTIFICATION_TAB_KEYS;

export function NotificationsTabs({
  locale,
  tabs,
  tab,
  onTab,
}: {
  locale: LocaleCode;
  tabs: readonly Tab[];
  tab: Tab;
  onTab: (tab: Tab) => void;
}) {
  return (
    <View testID={designEl('notificationsTabs')}>
      <UnderlineTabs
        tabs={tabs.map((value) => ({
          value,
          label: t(locale, NOTIFICATION_TAB_KEYS[value]),
          testID: `notification-tab-${value}`,
        }))}
        value={tab}
        onChange={onTab}
        accessibilityLabel={t(locale, 'notification.center.title')}
      />
    </View>
  );
}

export function NotificationsToolbar({
  locale,
  categories,
  category,
  onCategory,
  onMarkAll,
  isMarkingAll,
}: {
  locale: LocaleCode;
  categories: readonly string[];
  /** Empty: all. */
  category: string;
  onCategory: (category: string) => void;
  /** Null where nothing is unread. */
  onMarkAll: (() => void) | null;
  isMarkingAll: boolean;
}) {
  const { colors } = useTheme();
  const { width } = useWindowDimensions();
  const choices = [
    { id: ANY, title: t(locale, 'notification.center.filter.any') },
    ...categories.map((id) => ({ id, title: t(locale, `notification.category.${id}`) })),
  ];
  const chosen = category || ANY;
  return (
    <View testID={designEl('notificationsList')}>
      <FilterBar
        testID="notifications-toolbar"
        style={styles.toolbar}
        trailing={
          onMarkAll && (
            <Pressable
              accessibilityRole="button"
              accessibilityState={{ disabled: isMarkingAll }}
              disabled={isMarkingAll}
              onPress={onMarkAll}
              testID="notification-mark-all"
              style={styles.markAll}
            >
              <Text
                {...CHROME_TEXT}
                numberOfLines={2}
                style={[styles.markAllLabel, { color: colors.accent, maxWidth: MARK_ALL_SHARE * width }]}
              >
                {t(locale, 'notification.markAllRead')}
              </Text>
            </Pressable>
          )
        }
      >
        <ActionMenu
          testID="notification-category"
          items={choices.map((choice) => ({ ...choice, selected: choice.id === chosen }))}
          onSelect={(id) => onCategory(id === ANY ? '' : id)}
        >
          <ChipFace
            kind="menu"
            size="sm"
            label={choices.find(({ id }) => id === chosen)?.title ?? chosen}
            selected={category !== ''}
            accessibilityLabel={t(locale, 'notification.center.filter.category')}
            testID="notification-category-trigger"
          />
        </ActionMenu>
      </FilterBar>
    </View>
  );
}

export function ToolbarGhost() {
  return (
    <View {...HIDDEN} testID="notifications-ghost-list">
      <FilterBar
        testID="notifications-ghost-toolbar"
        style={styles.toolbar}
        trailing={<TextBone fontSize={FontSize.small} width={96} />}
      >
        <Bone width={120} height={CHIP_HEIGHT.sm} />
      </FilterBar>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
  },
  title: {
    flex: 1,
    fontFamily: FontFamily.semibold,
    fontSize: titleSizePx.mobile,
    lineHeight: titleSizePx.mobile * titleLineHeight,
    letterSpacing: titleSizePx.mobile * titleLetterSpacingEm,
  },
  gear: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  toolbar: { paddingHorizontal: Spacing.three },
  markAll: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  markAllLabel: { ...Type.smallSemibold },
});
