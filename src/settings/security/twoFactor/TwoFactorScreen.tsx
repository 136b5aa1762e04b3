import { useState } from 'react';

import { twoFactorStatus } from '../../../auth/account/accountRecords';
import {
  disableTwoFactor,
  getTwoFactorStatus,
  initiateTwoFactorSetup,
  regenerateBackupCodes,
  verifyTwoFactorSetup,
} from '../../../auth/account/sessions';
import { useScreenFocused } from '../../../chrome/screen/screenEvents';
import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../../chrome/settings/settingsPage';
import { useLoader } from '../../../chrome/settings/useLoader';
import { fields, list, text } from '../../../core/narrow';
import { needed } from '../../../core/needed';
import { useAuth } from '../../../core/session/authContext';
import { patchStore, useStore } from '../../../core/state/store';
import { useSecureScreen } from '../../../design/secureScreen';
import { useToast } from '../../../design/toast/ToastProvider';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { BackupCodesCard } from './BackupCodesCard';
import { DisableCard, RegenerateCard } from './proofCards';
import { SetupCard } from './SetupCard';
import { StatusCard, TwoFactorGhost } from './StatusCard';
import type { StepProps, TwoFactorMode } from './steps';
import { unsavedCodes, type IssuedCodes } from './unsavedCodes';

/** What a step did to the account. */
type Change = 'enable' | 'disable' | 'regenerate';

const STATUS: TwoFactorMode = { kind: 'status' };

/** Turns the second proof of a sign-in on and off, and hands out the codes for the day when the phone is lost. */
export function TwoFactorScreen({ locale, topInset }: SettingsScreenProps) {
  const { user, refreshUser } = useAuth();
  const toast = useToast();
  const [mode, setMode] = useState(STATUS);
  const status = useLoader(
    async (signal) => {
      const answer = await readStatus(signal, locale);
      if (afterLostAnswer(mode, answer.enabled) && !signal.aborted) {
        const change = answer.enabled ? 'enable' : 'disable';
        toast.show(t(locale, `settings.twoFactor.${change}.success`), { tone: 'success' });
      }
      return answer;
    },
    locale,
    'TwoFactor',
  );
  // A step may end after its card or its page was closed: codes that were made have to be seen all the same.
  const memberId = user?.userId ?? '';
  const unsaved = useStore(unsavedCodes)[memberId] ?? null;
  if (unsaved && mode !== unsaved) setMode(unsaved);
  useSecureScreen(useScreenFocused());

  const step = useWrite(
    t(locale, 'settings.twoFactor.title'),
    (take: () => Promise<TwoFactorMode>, _change: Change | null) => take(),
    {
      onDone(next, _take, change) {
        setMode(next);
        if (!change) return;
        toast.show(t(locale, `settings.twoFactor.${change}.success`), { tone: 'success' });
        if (change !== 'regenerate')
          status.setData({ enabled: change === 'enable', enabledAt: null, backupCodes: null });
        status.refresh();
      },
      warning: { namespace: 'TwoFactor', message: 'step failed' },
    },
  );
  const open = (next: TwoFactorMode) => {
    step.clearError();
    setMode(next);
  };
  // A step whose answer was lost is over as soon as the status says so.
  const next = status.data && afterLostAnswer(mode, status.data.enabled);
  if (next) open(next);

  const card: StepProps = {
    locale,
    busy: step.busy,
    problem: step.error,
    onClearProblem: step.clearError,
    onBack: () => open(STATUS),
  };

  const keep = (answer: unknown, titleKey: string, descriptionKey: string): TwoFactorMode => {
    const issued: IssuedCodes = { kind: 'codes', codes: codesOf(answer), titleKey, descriptionKey };
    patchStore(unsavedCodes, { [memberId]: issued });
    return issued;
  };
  const setUp = () => step.run(async () => setupOf(await initiateTwoFactorSetup({ locale })), null);
  const verify = (code: string) =>
    step.run(async () => {
      const answer = await verifyTwoFactorSetup(code, { locale, isForOwner: true });
      void refreshUser({ isSilent: true });
      return keep(
        answer,
        'settings.twoFactor.backupCodesSetup.title',
        'settings.twoFactor.backupCodesSetup.description',
      );
    }, 'enable');
  const turnOff = (password: string, code: string) =>
    step.run(async () => {
      await disableTwoFactor(password, code || null, { locale });
      void refreshUser({ isSilent: true });
      return STATUS;
    }, 'disable');
  const regenerate = (code: string) =>
    step.run(
      async () =>
        keep(
          await regenerateBackupCodes(code, { locale, isForOwner: true }),
          'settings.twoFactor.regenerate.successTitle',
          'settings.twoFactor.regenerate.successDescription',
        ),
      'regenerate',
    );

  const finish = () => {
    open(STATUS);
    status.refresh();
  };

  return (
    <SettingsScroll
      title={t(locale, 'settings.twoFactor.title')}
      description={t(locale, 'settings.twoFactor.description')}
      topInset={topInset}
      refreshing={status.refreshing}
      onRefresh={mode.kind === 'status' ? status.refresh : undefined}
      testID="settings-two-factor"
    >
      {mode.kind === 'status' && (
        <Loaded
          locale={locale}
          phase={status.phase}
          error={status.error}
          onRetry={status.reload}
          ghost={<TwoFactorGhost enabled={user?.twoFactorEnabled === true} />}
        >
          {status.data && <StatusCard {...card} status={status.data} onSetUp={setUp} onOpen={open} />}
        </Loaded>
      )}
      {/* Outside what was read: no failed read may cost a step, or codes that nobody sees again. */}
      {mode.kind === 'setup' && <SetupCard {...card} setup={mode} onVerify={verify} />}
      {mode.kind === 'codes' && (
        <BackupCodesCard
          locale={locale}
          issued={mode}
          isSaved={unsaved === null}
          onSaved={(isSaved) => patchStore(unsavedCodes, { [memberId]: isSaved ? null : mode })}
          onDone={finish}
        />
      )}
      {mode.kind === 'disable' && <DisableCard {...card} onDisable={turnOff} />}
      {mode.kind === 'regenerate' && <RegenerateCard {...card} onRegenerate={regenerate} />}
    </SettingsScroll>
  );
}

TwoFactorScreen.routeGhost = settingsRouteGhost(
  'settings.twoFactor.title',
  'settings.twoFactor.description',
  () => [<TwoFactorGhost key="ghost" enabled={false} />],
);

/** Codes that never arrived are gone: whoever turned it on gets new ones. */
function afterLostAnswer({ kind }: TwoFactorMode, isOn: boolean): TwoFactorMode | null {
  if (kind === 'setup' && isOn) return { kind: 'regenerate' };
  return (kind === 'disable' || kind === 'regenerate') && !isOn ? STATUS : null;
}

async function readStatus(signal: AbortSignal, locale: LocaleCode) {
  return needed(twoFactorStatus(fields(await getTwoFactorStatus({ signal, locale }))?.data));
}

function setupOf(answer: unknown): TwoFactorMode {
  const data = fields(fields(answer)?.data);
  return {
    kind: 'setup',
    qr: text(data?.qrCodeDataUri) ?? '',
    secret: text(data?.secret) ?? '',
    otpauth: text(data?.otpauthUri) ?? '',
  };
}

function codesOf(answer: unknown): string[] {
  return list(fields(fields(answer)?.data)?.backupCodes, text);
}
