import { StatusBar } from 'expo-status-bar';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { FirstScreenReady } from '../../chrome/screen/FirstScreenReady';
import type { ForceUpdateRule } from '../../core/app/updateState';
import { logger } from '../../core/logger';
import { markInAppSite } from '../../core/routes/webOrigins';
import { AUTH_NATIVE_SHELL } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { closeApp, onBackPress } from '../../device/backPress';
import { openLink } from '../../device/openLink';
import { PrimaryButton, SecondaryButton } from '../../forms/buttons';
import { AuthScreenShell } from '../../forms/formShell';
import { FormError, Head, Note } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Stands in place of the app until it is updated. */
export function ForceUpdateScreen({
  locale,
  rule,
  door,
}: {
  locale: LocaleCode;
  rule: ForceUpdateRule;
  /** A second way out. */
  door?: { label: string; onPress: () => void };
}) {
  const { mode } = useTheme();
  const [failed, setFailed] = useState(false);

  useEffect(
    () =>
      onBackPress(() => {
        closeApp();
        return true;
      }),
    [],
  );

  const open = async () => {
    if (rule.url === null) return;
    setFailed(false);
    try {
      await openLink(markInAppSite(rule.url));
    } catch (error) {
      logger.warn('Updates', 'the force-update link did not open', { error });
      setFailed(true);
    }
  };

  return (
    <AuthScreenShell>
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <FirstScreenReady />
      <ScrollView contentContainerStyle={styles.column}>
        <Head
          title={rule.title ?? t(locale, 'notice.update.title')}
          subtitle={rule.body ?? t(locale, 'notice.update.body')}
        />
        {rule.message && <Note>{rule.message}</Note>}
        <FormError message={failed ? t(locale, 'notice.update.openFailed') : null} />
        <PrimaryButton
          testID="force-update-open"
          label={rule.button ?? t(locale, 'notice.update.now')}
          onPress={() => void open()}
        />
        {door && <SecondaryButton testID="force-update-door" label={door.label} onPress={door.onPress} />}
      </ScrollView>
    </AuthScreenShell>
  );
}

const styles = StyleSheet.create({ column: { gap: AUTH_NATIVE_SHELL.columnGapPx } });
