import { StyleSheet, Text } from 'react-native';

import { relativeTime } from '../../chrome/settings/times';
import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { ListRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  canReceivePush,
  isAlreadyRevoked,
  isKnownDeviceKind,
  isPushExpired,
  isRevoked,
  revokeUserDevice,
  type UserDevice,
} from './userDevices';

export const DEVICE_META_FONT_SIZE = FontSize.caption;

/** Each row revokes its own device, so that one needn't wait for another. */
export function DeviceRow({
  locale,
  device,
  last,
  confirm,
  onRevoked,
  onFailed,
}: {
  locale: LocaleCode;
  device: UserDevice;
  last: boolean;
  confirm: (name: string) => Promise<boolean>;
  onRevoked: (device: UserDevice) => void;
  onFailed: (failure: unknown) => void;
}) {
  const { colors } = useTheme();
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.devices.${name}`, values);
  const name = device.label ?? line('unnamed');
  const revoke = useWrite(
    t(locale, 'settings.devices.revoke'),
    () => revokeUserDevice(device.id, { locale }),
    {
      onDone(answer) {
        if (isRevoked(answer)) onRevoked(device);
        else onFailed(line('error.notRevoked'));
      },
      onFailed,
      warning: { namespace: 'Devices', message: 'revoke failed' },
    },
  );
  const ask = async () => {
    if (await confirm(name)) revoke.run();
  };

  return (
    <ListRow
      title={name}
      inset
      last={last}
      testID={`device-${device.id}`}
      supporting={factsOf(locale, device).map(({ text, tone = 'textMuted' }) => (
        <Text key={text} style={[styles.fact, { color: colors[tone] }]}>
          {text}
        </Text>
      ))}
      trailing={
        !isAlreadyRevoked(device) && (
          <Pressable
            ripple="borderless"
            accessibilityRole="button"
            accessibilityLabel={`${line('revoke')}, ${name}`}
            accessibilityState={{ disabled: revoke.busy, busy: revoke.busy }}
            disabled={revoke.busy}
            onPress={() => void ask()}
            style={[styles.revoke, revoke.busy && styles.busy]}
          >
            <Text {...CHROME_TEXT} style={[styles.revokeLabel, { color: colors.danger }]}>
              {line('revoke')}
            </Text>
          </Pressable>
        )
      }
    />
  );
}

type Fact = { text: string; tone?: 'textMuted' | 'warning' | 'success' };

function factsOf(locale: LocaleCode, device: UserDevice): Fact[] {
  const { kind, lastSeenAt, createdAt } = device;
  const line = (name: string, time?: string | null) =>
    t(locale, `settings.devices.${name}`, { time: relativeTime(locale, time) });
  const facts: (Fact | false)[] = [
    kind !== '' && { text: isKnownDeviceKind(kind) ? line(`kind.${kind}`) : kind },
    lastSeenAt !== null && { text: line('lastSeen', lastSeenAt) },
    createdAt !== null && { text: line('added', createdAt) },
    isAlreadyRevoked(device) && { text: line('revoked') },
    isPushExpired(device) && { text: line('pushExpired'), tone: 'warning' },
    canReceivePush(device) && { text: line('pushLive'), tone: 'success' },
  ];
  return facts.filter((fact) => fact !== false);
}

const styles = StyleSheet.create({
  fact: { fontFamily: FontFamily.regular, fontSize: DEVICE_META_FONT_SIZE },
  revoke: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  revokeLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.small },
  busy: { opacity: 0.5 },
});
