import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import {
  COMMUNITY_GUIDELINES_TABS,
  communityGuidelinesPolicyAnchor,
  communityGuidelinesTabForSection,
  type CommunityGuidelinesTab,
} from '../../core/routes/communityGuidelines';
import { COMMUNITY_POLICY_DOCUMENT_KEYS } from '../../core/routes/communityPolicies';
import { useSafeArea } from '../../design/contentInsets';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CommunityPolicySection } from '../policies/CommunityPolicySection';
import { CommunityFaqsSection } from './CommunityFaqsSection';
import { CommunityRulesSection } from './CommunityRulesSection';

/** Questions, rules and policies of the community. The section names the tab, or one of the policies. */
export function CommunityGuidelinesScreen({
  locale,
  section = null,
  topInset = 0,
}: {
  locale: LocaleCode;
  section?: string | null;
  topInset?: number;
}) {
  const { colors } = useTheme();
  const { bottom } = useSafeArea();
  const ownHeading = useOwnPageHeading();
  const [tab, setTab] = useState(() => communityGuidelinesTabForSection(section));
  const [lastSection, setLastSection] = useState(section);
  if (section !== lastSection) {
    setLastSection(section);
    setTab(communityGuidelinesTabForSection(section));
  }
  const [unpublished, setUnpublished] = useState<readonly string[]>([]);
  const noteUnpublished = useCallback(
    (key: string) => setUnpublished((known) => (known.includes(key) ? known : [...known, key])),
    [],
  );
  const { scroll, letGo, onBodyLayout, onPolicyLayout } = usePolicyAnchor(section, tab, topInset);

  return (
    <ScrollView
      ref={scroll}
      onScrollBeginDrag={letGo}
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[
        styles.page,
        { paddingTop: topInset + Spacing.three, paddingBottom: bottom + Spacing.five },
      ]}
      testID="community-guidelines"
    >
      <View style={styles.head}>
        {ownHeading && (
          <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
            {t(locale, 'community.guidelines.heading')}
          </Text>
        )}
        <Text style={[Type.sub, { color: colors.textMuted }]}>{t(locale, 'community.guidelines.sub')}</Text>
      </View>
      <Tabs
        locale={locale}
        selected={tab}
        onSelect={(next) => {
          letGo();
          setTab(next);
        }}
      />
      <View onLayout={({ nativeEvent: { layout } }) => onBodyLayout(layout.y)}>
        {tab === 'faqs' && <CommunityFaqsSection locale={locale} />}
        {tab === 'rules' && <CommunityRulesSection locale={locale} />}
        {tab === 'policies' &&
          (unpublished.length === COMMUNITY_POLICY_DOCUMENT_KEYS.length ? (
            <Text style={[Type.sub, { color: colors.textMuted }]}>
              {t(locale, 'community.guidelines.noPolicies')}
            </Text>
          ) : (
            COMMUNITY_POLICY_DOCUMENT_KEYS.map((key) => (
              <View
                key={key}
                onLayout={({ nativeEvent: { layout } }) => onPolicyLayout(key, layout.y)}
                style={!unpublished.includes(key) && styles.policy}
              >
                <CommunityPolicySection locale={locale} documentKey={key} onUnpublished={noteUnpublished} />
              </View>
            ))
          ))}
      </View>
    </ScrollView>
  );
}

/**
 * Brings the policy that the section names to the top, and keeps it there while those above it load and grow: until
 * somebody scrolls or turns to another tab.
 */
function usePolicyAnchor(section: string | null, tab: CommunityGuidelinesTab, topInset: number) {
  const scroll = useRef<ScrollView>(null);
  const places = useRef<{ wanted: string | null; body: number | null; policies: Record<string, number> }>({
    wanted: null,
    body: null,
    policies: {},
  });
  const follow = () => {
    const { wanted, body, policies } = places.current;
    const policy = wanted === null ? undefined : policies[wanted];
    if (body === null || policy === undefined) return;
    scroll.current?.scrollTo({ y: Math.max(0, body + policy - topInset), animated: false });
  };

  useEffect(() => {
    // Their places are gone with them.
    if (tab !== 'policies') places.current.policies = {};
  }, [tab]);
  const seek = useEffectEvent(() => {
    places.current.wanted = section?.startsWith(ANCHOR) ? section : null;
    follow();
  });
  useEffect(() => seek(), [section]);

  return {
    scroll,
    letGo() {
      places.current.wanted = null;
    },
    onBodyLayout(y: number) {
      places.current.body = y;
      follow();
    },
    onPolicyLayout(key: string, y: number) {
      places.current.policies[communityGuidelinesPolicyAnchor(key)] = y;
      follow();
    },
  };
}

function Tabs({
  locale,
  selected,
  onSelect,
}: {
  locale: LocaleCode;
  selected: CommunityGuidelinesTab;
  onSelect: (tab: CommunityGuidelinesTab) => void;
}) {
  const { colors } = useTheme();
  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel={t(locale, 'community.guidelines.tabsNav')}
      style={styles.tabs}
    >
      {COMMUNITY_GUIDELINES_TABS.map((tab) => {
        const isSelected = tab === selected;
        return (
          <Pressable
            key={tab}
            accessibilityRole="tab"
            accessibilityState={{ selected: isSelected }}
            onPress={() => onSelect(tab)}
            style={[
              styles.tab,
              isSelected
                ? { borderColor: 'transparent', backgroundColor: selectedFill(colors) }
                : { borderColor: colors.divider },
            ]}
          >
            <Text
              style={[styles.tabLabel, { color: isSelected ? selectedInk(colors) : colors.textSecondary }]}
            >
              {t(locale, `community.guidelines.tab.${tab}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const ANCHOR = 'policy-';

const styles = StyleSheet.create({
  page: { gap: Spacing.four, paddingHorizontal: Spacing.three },
  head: { gap: Spacing.one },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.h2 },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  tab: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  tabLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.sub },
  policy: { paddingBottom: Spacing.five },
});
