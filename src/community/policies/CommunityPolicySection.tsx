import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ApiError, errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import {
  communityPolicyTextDirection,
  isCommunityPolicyUnpublished,
  isPolicyLocaleFallback,
} from '../../core/routes/communityPolicies';
import { useRead } from '../../core/state/useRead';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { TextBone } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { LINE_END } from '../../device/layoutDirection';
import { formatDate } from '../../i18n/dates';
import { isolatedIn } from '../../i18n/isolated';
import { isRTL, isSupportedLocale, LOCALE_NAMES, type LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { fetchCommunityPolicy, type CommunityPolicyDocument } from './policiesApi';

/** One of the community's policies, as the backend words it. Without a published version there is nothing to see. */
export function CommunityPolicySection({
  locale,
  documentKey,
  onUnpublished,
}: {
  locale: LocaleCode;
  documentKey: string;
  onUnpublished: (documentKey: string) => void;
}) {
  const { phase, value, error, retry, pull } = useRead(
    documentKey,
    async (signal): Promise<{ document: CommunityPolicyDocument | null }> => {
      try {
        return { document: await fetchCommunityPolicy(documentKey, { locale, signal }) };
      } catch (failure) {
        if (failure instanceof ApiError && isCommunityPolicyUnpublished(failure.errorCode))
          return { document: null };
        throw failure;
      }
    },
    { again: locale },
  );
  useEffect(() => {
    if (error !== null) logger.error('CommunityPolicy', 'policy read failed', error, { userImpact: 'shown' });
  }, [error]);
  const tellUnpublished = useEffectEvent(() => onUnpublished(documentKey));
  useEffect(() => {
    if (value?.document === null) tellUnpublished();
  }, [value]);

  const document = value?.document;
  if (document === null) return null;
  const message = error === null ? null : errorMessage(error, locale);
  return (
    <View style={styles.column}>
      {document && message !== null && <RereadFailure locale={locale} message={message} onRetry={pull} />}
      <AsyncBoundary
        locale={locale}
        phase={document ? 'ready' : phase}
        errorMessage={message}
        onRetry={retry}
        loading={<PolicyGhost />}
      >
        {document && <PolicyText locale={locale} document={document} />}
      </AsyncBoundary>
    </View>
  );
}

/** What is read stays, and what went wrong stands above it. */
function RereadFailure({
  locale,
  message,
  onRetry,
}: {
  locale: LocaleCode;
  message: string;
  onRetry: () => void;
}) {
  const { colors } = useTheme();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.panel, { borderColor: colors.border }]}>
      <Text style={[Type.caption, { color: colors.danger }]}>{message}</Text>
      <Pressable accessibilityRole="button" onPress={onRetry} style={styles.retry}>
        <Text style={[Type.smallSemibold, { color: colors.accentText }]}>{t(locale, 'common.retry')}</Text>
      </Pressable>
    </View>
  );
}

function PolicyText({ locale, document }: { locale: LocaleCode; document: CommunityPolicyDocument }) {
  const { colors } = useTheme();
  const { heading, versionLabel, effectiveAt, diffSummary, body, clauses } = document;
  const writingDirection = communityPolicyTextDirection(document.locale);
  // These lines are the app's own words, and only stand on the document's side.
  const beside = (writingDirection === 'rtl') !== isRTL(locale) && { textAlign: LINE_END };
  const own = [{ writingDirection }, beside];
  const secondary = { color: colors.textSecondary };
  const meta = [Type.caption, { color: colors.textMuted }, beside];
  const renderedLocale = isSupportedLocale(document.locale) ? LOCALE_NAMES[document.locale] : document.locale;

  return (
    <>
      <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }, own]}>
        {heading}
      </Text>
      <Text style={meta}>
        {t(locale, 'community.policy.version', { label: isolatedIn(locale, versionLabel) })}
      </Text>
      {effectiveAt ? (
        <Text style={meta}>
          {t(locale, 'community.policy.effective', { at: formatPolicyDate(effectiveAt, locale) })}
        </Text>
      ) : null}
      {diffSummary ? <Text style={[styles.text, secondary, own]}>{diffSummary}</Text> : null}
      {isPolicyLocaleFallback(document.localeFallbackUsed) && (
        <View style={[styles.panel, { borderColor: colors.warning }]}>
          <Text style={[Type.small, { color: colors.text }]}>
            {t(locale, 'community.policy.fallback.document', { renderedLocale })}
          </Text>
        </View>
      )}
      <Text style={[styles.text, { color: colors.text }, own]}>{body}</Text>
      {clauses?.map((clause, place) => (
        <View key={place} style={[styles.panel, { borderColor: colors.border }]}>
          <Text style={[styles.clauseHeading, { color: colors.text }, beside]}>{clause.heading ?? ''}</Text>
          {isPolicyLocaleFallback(clause.localeFallbackUsed) && (
            <Text style={meta}>{t(locale, 'community.policy.fallback.clause', { renderedLocale })}</Text>
          )}
          <Text style={[styles.text, secondary, own]}>{clause.body ?? ''}</Text>
        </View>
      ))}
    </>
  );
}

/** A bare date is the same day everywhere; what is no date stays as it was written. */
export function formatPolicyDate(value: string, locale: LocaleCode): string {
  return formatDate(value, locale, { dateStyle: 'long' });
}

export function PolicyGhost() {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} style={styles.column}>
      <TextBone fontSize={FontSize.h3} width="55%" />
      <TextBone fontSize={FontSize.caption} width="25%" />
      <TextBone fontSize={FontSize.caption} width="38%" />
      <TextBone fontSize={FontSize.body} lineHeight={LINE} lines={2} lastWidth="90%" />
      <View style={[styles.panel, { borderColor: colors.border }]}>
        <TextBone fontSize={FontSize.body} width="44%" />
        <TextBone fontSize={FontSize.body} lineHeight={LINE} lines={2} lastWidth="70%" />
      </View>
    </View>
  );
}

const LINE = 22;

const styles = StyleSheet.create({
  column: { gap: Spacing.three },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  text: { ...Type.body, lineHeight: LINE },
  panel: { gap: Spacing.two, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.md },
  clauseHeading: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  retry: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', alignSelf: 'flex-start' },
});
