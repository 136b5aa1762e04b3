import { DeletionScheduledState } from '../../../auth/gates/DeletionScheduledState';
import {
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../../chrome/settings/settingsPage';
import { useLoader } from '../../../chrome/settings/useLoader';
import { t } from '../../../i18n/translate';
import { CodeStep } from './CodeStep';
import { fetchDeletionReasons } from './deletionReasons';
import { ReasonStep } from './ReasonStep';
import { RequestStep } from './RequestStep';
import { useAccountDeletion } from './useAccountDeletion';
import { DeleteAccountGhost, WarningStep } from './WarningStep';

/** Leads a member out, one card at a time, with a way back until the last word. */
export function DeleteAccountScreen({ locale, topInset }: SettingsScreenProps) {
  const reasons = useLoader((signal) => fetchDeletionReasons({ signal, locale }), locale, 'DeleteAccount');
  const deletion = useAccountDeletion(locale, reasons.data ?? undefined);
  const { step, scheduled } = deletion;
  const card = { locale, deletion };
  return (
    <SettingsScroll
      title={t(locale, 'settings.deleteAccount.title')}
      description={t(locale, 'settings.deleteAccount.description')}
      topInset={topInset}
      testID="settings-delete-account"
    >
      {step === 'warning' && <WarningStep {...card} />}
      {step === 'request' && <RequestStep {...card} />}
      {step === 'code' && <CodeStep {...card} />}
      {step === 'reason' && <ReasonStep {...card} isLoading={reasons.phase === 'loading'} />}
      {scheduled && <DeletionScheduledState locale={locale} scheduled={scheduled} signingOut />}
    </SettingsScroll>
  );
}

DeleteAccountScreen.routeGhost = settingsRouteGhost(
  'settings.deleteAccount.title',
  'settings.deleteAccount.description',
  () => [<DeleteAccountGhost key="ghost" />],
);
