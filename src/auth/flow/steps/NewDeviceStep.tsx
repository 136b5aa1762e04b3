import { StyleSheet, Text, View } from 'react-native';

import { ROUTES } from '../../../core/routes/routePaths';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../../design/theme/tokens';
import { LinkButton, PrimaryButton } from '../../../forms/buttons';
import { Head } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { StepProps } from './stepParts';

/** The sign-in was finished elsewhere than it was asked for: was that the same person? */
export function NewDeviceStep({ flow, state: { newDevice }, host }: StepProps) {
  const { locale, finishAt } = host;
  const { details = {}, road = 'generic', owesUsername = false } = newDevice ?? {};
  const { requestDevice, requestLocation, verificationDevice, verificationLocation } = details;
  const text = (name: string) => t(locale, `security.ipMismatch.${name}`);
  /** A username is asked for first. */
  const leadTo = (route: string) =>
    owesUsername ? flow.change({ step: 'username', afterDone: route }) : finishAt(route);

  return (
    <View testID="auth-new-device" style={styles.column}>
      <Head title={text('heading')} subtitle={text(`description.${road}`)} />
      <MismatchSide
        locale={locale}
        label={text('requestedFrom')}
        device={requestDevice}
        location={requestLocation}
        testID="auth-new-device-requested"
      />
      <MismatchSide
        locale={locale}
        label={text('signedInFrom')}
        device={verificationDevice}
        location={verificationLocation}
        testID="auth-new-device-signed-in"
      />
      <PrimaryButton
        label={text('thisWasMe')}
        onPress={() => flow.change({ step: owesUsername ? 'username' : 'done' })}
        testID="auth-new-device-continue"
      />
      <LinkButton
        label={text('secureAccount')}
        onPress={() => leadTo(ROUTES.SETTINGS_PASSWORD)}
        testID="auth-new-device-secure"
      />
      <LinkButton
        label={t(locale, 'settings.nav.sessions')}
        onPress={() => leadTo(ROUTES.SETTINGS_SESSIONS)}
        testID="auth-new-device-sessions"
      />
    </View>
  );
}

function MismatchSide({
  locale,
  label,
  device,
  location,
  testID,
}: {
  locale: LocaleCode;
  label: string;
  device?: string | null;
  location?: string | null;
  testID: string;
}) {
  const { colors } = useTheme();
  if (!device && !location) return null;
  const line = (name: 'device' | 'location', value?: string | null) =>
    value ? (
      <Text style={[Type.small, { color: colors.textSecondary }]}>
        {`${t(locale, `security.ipMismatch.${name}`)}: ${value}`}
      </Text>
    ) : null;
  return (
    <View testID={testID} style={styles.side}>
      <Text style={[Type.smallSemibold, { color: colors.text }]}>{label}</Text>
      {line('device', device)}
      {line('location', location)}
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: Spacing.three }, side: { gap: 2 } });
