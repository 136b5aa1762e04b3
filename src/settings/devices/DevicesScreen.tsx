import { useRef, useState } from 'react';

import {
  Loaded,
  settingsFrame,
  ToTheEdges,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
import { useLoader } from '../../chrome/settings/useLoader';
import { WriteError } from '../../chrome/settings/WriteError';
import { confirmDestructive } from '../../chrome/sheets/confirm';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { ListGhost } from '../../design/ghosts';
import { t } from '../../i18n/translate';
import { DEVICE_META_FONT_SIZE, DeviceRow } from './DeviceRow';
import { fetchUserDevices, type UserDevice } from './userDevices';

/** The devices that get the member's notifications, or that they watch on. */
export function DevicesScreen({ locale, topInset }: SettingsScreenProps) {
  const read = useLoader((signal) => fetchUserDevices({ signal, locale }), locale, {
    namespace: 'Devices',
    message: 'load failed',
  });
  const [problem, setProblem] = useState<unknown>(null);
  const isAsking = useRef(false);
  const devices = read.data?.data ?? [];

  const confirm = async (name: string) => {
    if (isAsking.current) return false;
    isAsking.current = true;
    const isMeant = await confirmDestructive(locale, 'settings.devices.confirm.revoke', {
      confirmKey: 'settings.devices.revoke',
      values: { name },
    });
    isAsking.current = false;
    return isMeant;
  };
  const markRevoked = ({ id }: UserDevice) => {
    setProblem(null);
    const revokedAt = new Date().toISOString();
    read.setData({ data: devices.map((device) => (device.id === id ? { ...device, revokedAt } : device)) });
  };

  return (
    <DevicesFrame
      locale={locale}
      topInset={topInset}
      refresh={{ refreshing: read.refreshing, onRefresh: read.refresh }}
    >
      <AsyncBoundary
        locale={locale}
        phase={read.phase === 'ready' && devices.length === 0 ? 'empty' : read.phase}
        errorMessage={read.error}
        emptyMessage={t(locale, 'settings.devices.empty')}
        onRetry={read.reload}
        loading={<DevicesGhost />}
      >
        <WriteError problem={problem} testID="devices-write-error" />
        <ToTheEdges>
          {devices.map((device, index) => (
            <DeviceRow
              key={device.id}
              locale={locale}
              device={device}
              last={index === devices.length - 1}
              confirm={confirm}
              onRevoked={markRevoked}
              onFailed={setProblem}
            />
          ))}
        </ToTheEdges>
      </AsyncBoundary>
    </DevicesFrame>
  );
}

DevicesScreen.routeLoading = DevicesLoadingPage;

export const DevicesFrame = settingsFrame(
  'settings.devices.title',
  'settings.devices.subtitle',
  'settings-devices',
);

export function DevicesLoadingPage({ locale, topInset }: SettingsScreenProps) {
  return (
    <DevicesFrame locale={locale} topInset={topInset}>
      <Loaded locale={locale} phase="loading" ghost={<DevicesGhost />} />
    </DevicesFrame>
  );
}

export function DevicesGhost() {
  return (
    <ToTheEdges>
      <ListGhost
        leading="none"
        lines={4}
        supportingFontSize={DEVICE_META_FONT_SIZE}
        inset
        trailing="text"
        testID="devices-ghost"
      />
    </ToTheEdges>
  );
}
