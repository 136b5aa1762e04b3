/*
 * Draws two notices about new policy versions: a page that asks a member to agree to each one, and
 * a card that only mentions them. On the page, a press goes through `accept`, which checks the
 * version's id and hands it to a single write that all the versions share. Whatever goes wrong on
 * that path ends up in `failure` and is shown above the versions. Accepting takes nothing off the
 * page by itself: the list is drawn straight from the `versions` prop, so a version goes once the
 * parent passes a list without it. The card keeps no state and has nothing to press.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { logger } from '../../core/logger';
import {
  isCommunityPolicyAcceptanceSubmittable,
  type CommunityPolicyAcceptanceSource,
} from '../../core/routes/communityPolicies';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { announce, focusForScreenReader } from '../../device/accessibility';
import { useProblemText } from '../../forms/lasting';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CommunityTextButton } from '../screen/buttons';
import { acceptCommunityPolicy, type CommunityPolicyVersion } from './policiesApi';

/**
 * `topInset` is the room to leave at the top. The page takes it as a margin, the card as padding,
 * so that the card's background also fills the inset.
 */
type NoticeProps = { locale: LocaleCode; versions: CommunityPolicyVersion[]; topInset: number };

/** In place of the screen: what a member has to agree to before going on. */
export function PolicyInterruption({
  locale,
  versions,
  source,
  onOpenPolicies,
  topInset,
}: NoticeProps & {
  source: CommunityPolicyAcceptanceSource;
  onOpenPolicies: () => void;
}) {
  const { colors } = useTheme();
  // Typed `unknown` because it holds two kinds of value: an error that the write threw, or a
  // sentence already translated when the id was turned down before sending.
  const [failure, setFailure] = useState<unknown>(null);
  const problem = useProblemText(failure);
  const title = useRef<Text>(null);
  const heading = t(locale, 'community.policy.interrupt.title');
  // An effect event reads the heading of the latest render, so the effect below can use it without
  // listing it as a dependency.
  const sayHeading = useEffectEvent(() => announce(heading));
  // Runs after the first render, when `title.current` is set, and again when the language changes,
  // since the heading then reads differently. A new list of versions does not move the focus.
  useEffect(() => {
    focusForScreenReader(title.current);
    sayHeading();
  }, [locale]);

  // One write serves every version, so `acceptance.busy` dims and disables all the accept buttons
  // while any one of them is being sent.
  const acceptance = useWrite(
    t(locale, 'community.policy.interrupt.accept'),
    async (versionId: string) => {
      try {
        await acceptCommunityPolicy(versionId, source, { locale });
      } catch (error) {
        logger.error('CommunityPolicy', 'acceptance failed', error, { userImpact: 'shown' });
        // Thrown on after logging: if it were swallowed, the promise would resolve, and a failed
        // acceptance would count as done.
        throw error;
      }
    },
    {
      // Only an outcome changes `failure` here. Starting another attempt does not clear it, so an
      // earlier failure stays set until the new attempt ends.
      onDone: () => setFailure(null),
      onFailed: setFailure,
    },
  );
  const accept = ({ versionId }: CommunityPolicyVersion) => {
    // An id that cannot be submitted never reaches the backend. The member sees a sentence in the
    // same place as a failed request, and the button stays usable.
    if (isCommunityPolicyAcceptanceSubmittable(versionId)) acceptance.run(versionId);
    else setFailure(t(locale, 'community.policy.acceptUnavailable'));
  };

  // A version with an empty id takes its position as its key, so two of them at places 0 and 2
  // still get different keys.
  return (
    <ScrollView style={{ marginTop: topInset }} contentContainerStyle={styles.page}>
      <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}>
        <Text ref={title} accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {heading}
        </Text>
        <Text style={[styles.body, { color: colors.textSecondary }]}>
          {t(locale, 'community.policy.interrupt.body')}
        </Text>
        {problem !== null && (
          <Text accessibilityLiveRegion="assertive" style={[styles.body, { color: colors.danger }]}>
            {problem}
          </Text>
        )}
        {versions.map((version, place) => (
          <View
            key={version.versionId || place}
            style={[styles.version, place > 0 && styles.ruled, { borderTopColor: colors.divider }]}
          >
            <Text style={[styles.label, { color: colors.text }]}>{version.versionLabel}</Text>
            {version.diffSummary ? (
              <Text style={[styles.body, { color: colors.textSecondary }]}>{version.diffSummary}</Text>
            ) : null}
            <View style={styles.link}>
              <CommunityTextButton
                label={t(locale, 'community.policy.readDocument')}
                onPress={onOpenPolicies}
              />
            </View>
            <Pressable
              haptic="tap"
              role="button"
              aria-disabled={acceptance.busy}
              disabled={acceptance.busy}
              onPress={() => accept(version)}
              style={[styles.accept, { backgroundColor: colors.accent }, acceptance.busy && styles.dimmed]}
            >
              <Text style={[styles.acceptLabel, { color: colors.onAccent }]}>
                {t(locale, 'community.policy.interrupt.accept')}
              </Text>
            </Pressable>
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

/** Mentions changes that nobody has to agree to, above the screen. */
export function QuietPolicyNote({ locale, versions, topInset }: NoticeProps) {
  const { colors } = useTheme();
  // An empty or missing summary becomes an empty array, which `flatMap` drops. Summaries of 'A',
  // '' and 'B' give two lines, while the count in the sentence above them is still 3.
  const summaries = versions.flatMap(({ diffSummary }) => diffSummary || []);
  return (
    <View style={[styles.note, { paddingTop: topInset + Spacing.two, backgroundColor: colors.background }]}>
      <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}>
        <Text style={[styles.body, { color: colors.text }]}>
          {t(locale, 'community.policy.quiet.body', { count: versions.length })}
        </Text>
        {summaries.map((summary, place) => (
          <Text key={place} style={[styles.body, { color: colors.textSecondary }]}>
            {summary}
          </Text>
        ))}
      </View>
    </View>
  );
}

/**
 * `ruled` has to come after `version` in the style array, as its larger top padding replaces the
 * other one. It also brings the border width: the divider colour is set on every version, but the
 * first has no width and so shows no line.
 */
const styles = StyleSheet.create({
  page: { padding: Spacing.three },
  card: { gap: Spacing.two, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.lg },
  title: Type.h3,
  body: { ...Type.small, lineHeight: 20 },
  version: { gap: Spacing.two, paddingTop: Spacing.two },
  ruled: { marginTop: Spacing.two, paddingTop: Spacing.three, borderTopWidth: 1 },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
  // Its words stand in line with the others.
  link: { marginStart: -Spacing.two },
  accept: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  dimmed: { opacity: 0.6 },
  acceptLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub, textAlign: 'center' },
  // The screen scrolls away below it.
  note: { zIndex: 1, paddingHorizontal: Spacing.three, paddingBottom: Spacing.two },
});
