import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useRead } from '../../core/state/useRead';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { TextBone } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { fetchCommunityRules } from '../model/client/reads';
import { communityRetryAfterText } from '../retryAfter';

/** The few rules that everybody should know, as the backend words them. */
export function CommunityRulesSection({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();
  const { phase, value, error, retry } = useRead(
    'rules',
    (signal) => fetchCommunityRules({ locale, signal }),
    {
      again: locale,
    },
  );
  useEffect(() => {
    if (error === null) return;
    logger.error('CommunityRules', 'rules load failed', error, { userImpact: 'shown' });
    const wait = rateLimitWait(error);
    if (wait !== null) setRateLimited(wait);
  }, [error, setRateLimited]);

  const rules = [...(value?.sections ?? [])].sort((one, other) => one.ordinal - other.ordinal);
  return (
    <View>
      {isRateLimited && (
        <Text accessibilityLiveRegion="polite" style={[Type.caption, { color: colors.textMuted }]}>
          {communityRetryAfterText(locale, retryAfter)}
        </Text>
      )}
      <AsyncBoundary
        locale={locale}
        phase={phase}
        errorMessage={error === null ? null : errorMessage(error, locale)}
        onRetry={retry}
        retryDisabled={isRateLimited}
        loading={<RulesGhost />}
      >
        {rules.map(({ title, body }, place) => (
          <View key={place} style={[styles.rule, { borderBottomColor: colors.divider }]}>
            <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
            <Text style={[styles.body, { color: colors.textSecondary }]}>{body}</Text>
          </View>
        ))}
      </AsyncBoundary>
    </View>
  );
}

function RulesGhost() {
  return (
    <View {...HIDDEN}>
      {[1, 2, 3].map((row) => (
        <View key={row} style={styles.rule}>
          <TextBone fontSize={FontSize.body} width="48%" />
          <TextBone fontSize={FontSize.small} lineHeight={20} lines={2} width="94%" lastWidth="62%" />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rule: { gap: Spacing.one, paddingVertical: Spacing.three, borderBottomWidth: HAIRLINE },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  body: { ...Type.small, lineHeight: 20 },
});
