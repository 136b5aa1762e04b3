import { trustedDevice, type TrustedDevice } from '../../auth/account/accountRecords';
import {
  listTrustedDevices,
  revokeAllTrustedDevices,
  revokeTrustedDevice,
} from '../../auth/account/sessions';
import { Badge, Card, CardTitle, ItemRow, Meta } from '../../chrome/settings/cards';
import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
import { SmallButton } from '../../chrome/settings/SmallButton';
import { relativeTime } from '../../chrome/settings/times';
import { useLoader } from '../../chrome/settings/useLoader';
import { fields, listOf } from '../../core/narrow';
import { needed } from '../../core/needed';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { CardListGhost } from '../../design/CardListGhost';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { useRevoking } from './useRevoking';

const LOG = 'TrustedDevices';
const REVOKE_FAILED = { namespace: LOG, message: 'revoke failed' };

/** The devices that sign in without the second factor, with a way to stop each. */
export function TrustedDevicesScreen({
  locale,
  topInset,
  onOpenTwoFactor,
}: SettingsScreenProps & { onOpenTwoFactor: () => void }) {
  const isProtected = useAuth().user?.twoFactorEnabled === true;
  const read = useLoader(async (signal) => (isProtected ? fetchDevices(signal, locale) : []), locale, LOG, [
    isProtected,
  ]);
  const devices = read.data ?? [];
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.trustedDevices.${name}`, values);
  const revokeAll = useRevoking({
    locale,
    question: ['settings.trustedDevices.revokeAllConfirm.title'],
    revoke: () => revokeAllTrustedDevices({ locale }),
    onDone: read.refresh,
    warning: REVOKE_FAILED,
  });

  return (
    <SettingsScroll
      title={line('title')}
      description={line('description')}
      topInset={topInset}
      refreshing={read.refreshing}
      onRefresh={isProtected ? read.refresh : undefined}
      testID="settings-trusted-devices"
    >
      {isProtected ? (
        <Loaded
          locale={locale}
          phase={read.phase}
          error={read.error}
          onRetry={read.reload}
          ghost={<TrustedDevicesGhost />}
        >
          <Card>
            <Meta>
              {devices.length === 1
                ? line('countSimpleSingular')
                : line('countSimple', { count: devices.length })}
            </Meta>
            {devices.length === 0 && <Meta>{line('empty')}</Meta>}
            {devices.map((device, index) => (
              <DeviceRow
                key={device.deviceId}
                locale={locale}
                device={device}
                last={index === devices.length - 1}
                onRevoked={read.refresh}
              />
            ))}
          </Card>
          {devices.length > 0 && <SmallButton label={line('revokeAllButton')} tone="danger" {...revokeAll} />}
        </Loaded>
      ) : (
        <Card testID="trusted-devices-need-two-factor">
          <CardTitle>{line('twoFactorRequired.title')}</CardTitle>
          <Meta>{line('twoFactorRequired.description')}</Meta>
          <SmallButton label={line('twoFactorRequired.enableLink')} onPress={onOpenTwoFactor} />
        </Card>
      )}
    </SettingsScroll>
  );
}

export function TrustedDevicesRouteScreen(props: SettingsScreenProps) {
  const { push } = useLocaleRouter(props.locale);
  return <TrustedDevicesScreen {...props} onOpenTwoFactor={() => push(ROUTES.SETTINGS_2FA)} />;
}

TrustedDevicesRouteScreen.routeGhost = settingsRouteGhost(
  'settings.trustedDevices.title',
  'settings.trustedDevices.description',
  () => [<TrustedDevicesGhost key="ghost" />],
);

function DeviceRow({
  locale,
  device: { deviceId, deviceName, isCurrent, lastUsedAt, expiresAt },
  last,
  onRevoked,
}: {
  locale: LocaleCode;
  device: TrustedDevice;
  last: boolean;
  onRevoked: () => void;
}) {
  const revoke = useRevoking({
    locale,
    question: ['settings.trustedDevices.confirm.revokeTitle'],
    revoke: () => revokeTrustedDevice(deviceId, { locale }),
    onDone: onRevoked,
    warning: REVOKE_FAILED,
  });
  const info = (name: string, iso?: string) =>
    t(locale, `settings.trustedDevices.info.${name}`, { time: relativeTime(locale, iso) });
  return (
    <ItemRow
      title={deviceName ?? info('unknownDevice')}
      badges={isCurrent && <Badge>{t(locale, 'settings.sessions.devices.thisDevice')}</Badge>}
      current={isCurrent}
      last={last}
      trailing={
        <SmallButton
          label={t(locale, 'settings.trustedDevices.actions.revoke')}
          tone="danger"
          compact
          {...revoke}
        />
      }
      meta={
        <>
          {lastUsedAt && <Meta>{info('lastUsed', lastUsedAt)}</Meta>}
          {expiresAt && <Meta>{info('expires', expiresAt)}</Meta>}
        </>
      }
    />
  );
}

async function fetchDevices(signal: AbortSignal, locale: LocaleCode): Promise<TrustedDevice[]> {
  return needed(listOf(trustedDevice)(fields(await listTrustedDevices({ signal, locale }))?.data));
}

export function TrustedDevicesGhost() {
  return (
    <CardListGhost
      cardSpecs={[{ lead: true, items: 2, action: 'compact' }]}
      footer
      testID="trusted-devices-ghost"
    />
  );
}
