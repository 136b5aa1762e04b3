import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ParentBackDisc } from '../chrome/header/ParentUp';
import { useAuth, type AuthStatus } from '../core/session/authContext';
import { useSafeArea } from '../design/contentInsets';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import { isLayoutRTL } from '../i18n/layoutDirection';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { AuthHubGhost } from './AuthHubGhost';
import { AuthFlow } from './flow/AuthFlow';
import { hasResumableOAuthOutcome } from './oauth/resumableOutcome';

type AuthPageState = 'flow' | 'pending' | 'leave';

/** A provider's answer that waits is taken up whoever is signed in; it may still ask for something. */
function stateFor(status: AuthStatus): AuthPageState {
  if (hasResumableOAuthOutcome()) return 'flow';
  if (status === 'loading') return 'pending';
  return status === 'authenticated' ? 'leave' : 'flow';
}

/** The sign-in as a page of its own. Whoever is signed in already has nothing to do here. */
export function AuthPage({
  locale,
  onDone,
  onCancel,
  taglineKey,
}: {
  locale: LocaleCode;
  onDone: () => void;
  onCancel: () => void;
  taglineKey?: string;
}) {
  const { colors } = useTheme();
  const { status } = useAuth();
  const [settled, setSettled] = useState(() => stateFor(status));
  let state = settled;
  // Decided once: who signs in on this page stays until the flow is through.
  if (settled === 'pending' && status !== 'loading') {
    state = stateFor(status);
    setSettled(state);
  }

  const leave = useEffectEvent(() => onDone());
  useEffect(() => {
    if (state === 'leave') leave();
  }, [state]);

  const page = [styles.page, { backgroundColor: colors.background }];
  if (state === 'leave') return <View style={page} testID="auth-page-arriving" />;
  return (
    <View style={page} testID={state === 'pending' ? 'auth-page-arriving' : undefined}>
      {state === 'pending' ? (
        <AuthHubGhost locale={locale} />
      ) : (
        <AuthFlow locale={locale} onDone={onDone} onCancel={onCancel} taglineKey={taglineKey} />
      )}
      <AuthPageBack locale={locale} onPress={onCancel} />
    </View>
  );
}

function AuthPageBack({ locale, onPress }: { locale: LocaleCode; onPress: () => void }) {
  const { top, left, right } = useSafeArea();
  const back = t(locale, 'common.back');
  const start = Spacing.three + (isLayoutRTL() ? right : left);
  return (
    <View pointerEvents="box-none" style={[styles.back, { top: top + Spacing.two, start }]}>
      <ParentBackDisc
        locale={locale}
        parentTitle={back}
        accessibilityLabel={back}
        onPress={onPress}
        testID="auth-page-back"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // The back button stands above the heading.
  page: { flex: 1, paddingTop: Spacing.three },
  back: { position: 'absolute' },
});
