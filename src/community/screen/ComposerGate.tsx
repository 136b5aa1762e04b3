/*
 * Shows a composer to those who may post, and to others the reason why not, with an optional way
 * out. The gate itself reads nothing; for the reason 'BANNED' alone it adds a line that fetches
 * the member's own restrictions and tells how long they last. That line stays away until it has
 * something complete to say, so the refusal above it has to make sense by itself.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useRead } from '../../core/state/useRead';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { formatMoment } from '../../i18n/dates';
import type { LocaleCode } from '../../i18n/locales';
import { communityParsedTime } from '../../i18n/timeLabels';
import { t } from '../../i18n/translate';
import { fetchCommunityIdentity } from '../model/client/reads';
import type { Maybe } from '../model/records/posts';
import { communityComposerRefusalKey, communityRestrictionLine } from '../model/rules/composing';

/** A composer, or why there is none here. */
export function CommunityComposerGate({
  locale,
  canPost,
  reason,
  children,
  action,
  surface = 'feed',
  layout = 'panel',
}: {
  locale: LocaleCode;
  canPost: boolean;
  reason: Maybe<string>;
  children?: ReactNode;
  /** The way out, where there is one: sign in, choose a username. */
  action?: ReactNode;
  surface?: 'feed' | 'thread';
  layout?: 'panel' | 'row';
}) {
  const { colors } = useTheme();
  // The reason is not looked at here: whoever may post gets the composer, even if a reason came
  // along.
  if (canPost) return children;
  // Shared by both layouts. The restriction line is mounted only for a ban, so other refusals
  // cause no read of the identity.
  const words = (
    <>
      <Text style={[styles.words, { color: colors.textSecondary }]}>
        {t(locale, communityComposerRefusalKey(reason, surface))}
      </Text>
      {reason === 'BANNED' && <CommunityRestrictionLine locale={locale} reason={reason} />}
    </>
  );
  // The panel stacks words and action; the row below sets them side by side.
  if (layout === 'panel') {
    return (
      <View
        style={[styles.panel, { borderColor: colors.border, backgroundColor: colors.surface }]}
        testID="community-composer-gate"
      >
        {words}
        {action}
      </View>
    );
  }
  // The action gets a box only when there is one, so that the words otherwise keep the full width.
  // With one, it takes at most half of the row.
  return (
    <View style={styles.row} testID="community-composer-gate">
      <View style={styles.rowWords}>{words}</View>
      {action && <View style={styles.rowAction}>{action}</View>}
    </View>
  );
}

/** Until when a member may not write. */
export function CommunityRestrictionLine({
  locale,
  reason,
  scopePublicId,
}: {
  locale: LocaleCode;
  reason: Maybe<string>;
  /**
   * Handed to the rules along with the reason, to pick the restriction that the line is about.
   */
  scopePublicId?: string | null;
}) {
  const { colors } = useTheme();
  const { value: identity } = useRead('restrictions', (signal) => fetchCommunityIdentity({ signal }), {
    again: locale,
    warning: { namespace: 'CommunityRestrictions', message: 'own restrictions unavailable' },
  });
  // Until the read has a value, the rules get undefined for the restrictions.
  const line = communityRestrictionLine(identity?.restrictions, reason, scopePublicId);
  // Three outcomes: undefined when the restriction names no end, null when its end can't be shown,
  // else the text. Only null hides the line; undefined still shows the sentence, without params.
  const date = line?.until ? formatRestrictionEnd(line.until, locale) : undefined;
  // A sentence without its date says nothing.
  if (!line || date === null) return null;
  return (
    <Text style={[styles.words, { color: colors.textSecondary }]}>
      {t(locale, line.key, date === undefined ? undefined : { date })}
    </Text>
  );
}

/**
 * Gives null instead of throwing, both for a time that can't be parsed and for a failed format, so
 * a caller has one case to check.
 */
export function formatRestrictionEnd(iso: string, locale: LocaleCode): string | null {
  const time = communityParsedTime(iso);
  if (time === null) return null;
  try {
    return formatMoment(time, locale, {
      year: 'numeric',
      month: 'short',
      day: 'numeric',
      hour: 'numeric',
      minute: '2-digit',
    });
  } catch {
    return null; // a language that the platform refuses
  }
}

const styles = StyleSheet.create({
  words: { ...Type.small, lineHeight: 20 },
  panel: { gap: Spacing.two, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  rowWords: { flex: 1, minWidth: 0 },
  rowAction: { flexShrink: 1, maxWidth: '50%' },
});
