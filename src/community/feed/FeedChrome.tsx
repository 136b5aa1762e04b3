import { useRef, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { AccountAffordance } from '../../chrome/account/AccountAffordance';
import { CHIP_GAP, CHIP_HEIGHT } from '../../chrome/controls/chips';
import { FILTER_BAR_HEIGHT } from '../../chrome/controls/FilterBar';
import { useAccountInBars } from '../../chrome/screen/posture';
import type { HomeApp } from '../../core/app/homeApps';
import { designEl } from '../../design/elementIds';
import { ClockIcon, HelpIcon, SearchIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { MEMBER_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { focusForScreenReader } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { FollowForumCard } from '../follow/FollowForumCard';
import type { CommunityFeedFilterContext, CommunityFeedFilters } from '../model/rules/feedFilters';
import { isCommunityOnboardingViewer } from '../model/rules/composing';
import { communityRetryAfterText } from '../retryAfter';
import { CommunityComposerGate } from '../screen/ComposerGate';
import type { FeedViewer } from './feedViewer';
import { CommunityFilterButton } from './filters/CommunityFilterButton';
import { CommunityFilterChips } from './filters/CommunityFilterChips';
import { OnboardingBanner } from './OnboardingBanner';
import { useIntroSeen } from './useIntroSeen';

const TOOL_ICON = 18;

export type FeedTools = {
  onOpenSearch?: () => void;
  onOpenActivity?: () => void;
  onOpenFaqs?: () => void;
};

/** What stands above the posts. */
export function FeedChrome({
  locale,
  tools: { onOpenSearch, onOpenActivity, onOpenFaqs },
  filters,
  onFilters,
  context,
  isLoading,
  viewer,
  hasPage,
  retryAfter,
  socialsApp,
  accountInBar,
}: {
  locale: LocaleCode;
  tools: FeedTools;
  /** As they apply. */
  filters: CommunityFeedFilters;
  onFilters: (filters: CommunityFeedFilters) => void;
  context: CommunityFeedFilterContext;
  isLoading: boolean;
  viewer: FeedViewer;
  hasPage: boolean;
  /** Seconds until something may be asked again. */
  retryAfter: number;
  socialsApp?: HomeApp;
  accountInBar: boolean;
}) {
  const { colors } = useTheme();
  const filterButton = useRef<View>(null);
  const [introSeen, markIntroSeen] = useIntroSeen();
  const invites = introSeen === false && isCommunityOnboardingViewer(viewer);
  const openFaqs =
    onOpenFaqs &&
    (() => {
      markIntroSeen();
      onOpenFaqs();
    });
  const tool = (name: string, labelKey: string, Icon: typeof SearchIcon, onPress?: () => void) =>
    onPress && (
      <ToolButton label={t(locale, labelKey)} onPress={onPress} testID={`community-tool-${name}`}>
        <Icon size={TOOL_ICON} color={colors.textSecondary} />
      </ToolButton>
    );

  return (
    <View style={styles.column} testID="community-feed-column">
      <View testID={designEl('feedBar')}>
        <View style={[styles.tools, accountInBar && styles.topBar]} testID="community-feed-tools">
          <CommunityFilterButton
            locale={locale}
            state={filters}
            onChange={onFilters}
            {...context}
            disabled={isLoading}
            triggerRef={filterButton}
          />
          <View style={styles.spacer} />
          {tool('search', 'community.nav.search', SearchIcon, onOpenSearch)}
          {viewer.isMember && tool('activity', 'community.nav.activity', ClockIcon, onOpenActivity)}
          {tool('faqs', 'community.faqs.short', HelpIcon, openFaqs)}
          {accountInBar && <AccountAffordance size="compact" guest="pill" />}
        </View>
        <CommunityFilterChips
          locale={locale}
          state={filters}
          onChange={onFilters}
          disabled={isLoading}
          onEmptied={() => focusForScreenReader(filterButton.current)}
        />
      </View>
      {retryAfter > 0 && (
        <Text accessibilityLiveRegion="polite" style={[styles.line, { color: colors.textSecondary }]}>
          {communityRetryAfterText(locale, retryAfter)}
        </Text>
      )}
      {invites && (
        <OnboardingBanner
          locale={locale}
          requestsEnabled={context.requestsEnabled}
          onOpenFaqs={openFaqs}
          onDismiss={markIntroSeen}
        />
      )}
      {socialsApp && !invites && <FollowForumCard locale={locale} app={socialsApp} />}
      {hasPage && !viewer.offersComposer && (
        <View style={styles.line}>
          <CommunityComposerGate locale={locale} canPost={false} reason={viewer.reason} layout="row" />
        </View>
      )}
    </View>
  );
}

export function ToolButton({
  label,
  onPress,
  children,
  testID,
}: {
  label: string;
  onPress: () => void;
  children: ReactNode;
  testID?: string;
}) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      ripple="borderless"
      hitSlop={TOOL_SLOP}
      onPress={onPress}
      style={styles.tool}
      testID={testID}
    >
      {children}
    </Pressable>
  );
}

/** In place of the tools while the viewer's age is asked. */
export function AccountBar() {
  if (!useAccountInBars()) return null;
  return (
    <View style={[styles.tools, styles.topBar, styles.atEnd]} testID="community-age-gate-bar">
      <AccountAffordance size="compact" guest="pill" />
    </View>
  );
}

const TOOL_SLOP = Math.ceil((MIN_TOUCH_TARGET - CHIP_HEIGHT.md) / 2);

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: MEMBER_PAGE.maxWidthPx, alignSelf: 'center' },
  tools: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: CHIP_GAP,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.one,
  },
  topBar: { minHeight: FILTER_BAR_HEIGHT },
  atEnd: { justifyContent: 'flex-end' },
  spacer: { flex: 1 },
  tool: {
    width: CHIP_HEIGHT.md,
    height: CHIP_HEIGHT.md,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.full,
  },
  line: { ...Type.small, paddingHorizontal: Spacing.three, paddingBottom: Spacing.two },
});
