import { AuthPrimaryGhost } from '../../../auth/formGhosts';
import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { TextBone } from '../../../design/bones';
import { CARD_GHOST } from '../../../design/CardListGhost';
import { repeat } from '../../../design/ghosts';
import { PrimaryButton } from '../../../forms/buttons';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { deletionDataItemKeys } from '../../../support/client/productScope';
import { DELETION_GRACE_DAYS, type AccountDeletion } from './useAccountDeletion';

export type StepProps = { locale: LocaleCode; deletion: AccountDeletion };

export function WarningStep({ locale, deletion: { scope, goTo } }: StepProps) {
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.deleteAccount.warning.${name}`, values);
  return (
    <Card testID="delete-warning">
      <CardTitle>{line('title')}</CardTitle>
      <Meta>{line(scope.streaming ? 'description' : 'descriptionNoHistory')}</Meta>
      <Meta>{line('dataLoss')}</Meta>
      {deletionDataItemKeys(scope).map((key) => (
        <Meta key={key}>{`• ${t(locale, key)}`}</Meta>
      ))}
      <Meta tone="danger">{line('gracePeriod', { days: DELETION_GRACE_DAYS })}</Meta>
      <Meta>{line('irreversible')}</Meta>
      <PrimaryButton
        label={t(locale, 'settings.deleteAccount.code.continue')}
        onPress={() => goTo('request')}
        testID="delete-continue"
      />
    </Card>
  );
}

export function DeleteAccountGhost() {
  const line = { fontSize: CARD_GHOST.metaFontSize };
  return (
    <Card testID="delete-account-ghost">
      <TextBone fontSize={CARD_GHOST.titleFontSize} width="52%" />
      <TextBone {...line} width="94%" lines={2} lastWidth="56%" />
      <TextBone {...line} width="72%" />
      {repeat(5, (item) => (
        <TextBone key={item} {...line} width={item % 2 ? '38%' : '46%'} />
      ))}
      <TextBone {...line} width="90%" lines={2} lastWidth="40%" />
      <TextBone {...line} width="64%" />
      <AuthPrimaryGhost testID="delete-account-ghost-continue" />
    </Card>
  );
}
