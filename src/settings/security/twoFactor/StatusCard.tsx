import { StyleSheet, View } from 'react-native';

import type { TwoFactorStatus } from '../../../auth/account/accountRecords';
import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { formatDate } from '../../../chrome/settings/times';
import { Bone, TextBone } from '../../../design/bones';
import { HIDDEN } from '../../../design/ghosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { PrimaryButton } from '../../../forms/buttons';
import { FormError } from '../../../forms/formTexts';
import { t } from '../../../i18n/translate';
import type { StepProps, TwoFactorMode } from './steps';

export function StatusCard({
  locale,
  busy,
  problem,
  status: { enabled, enabledAt, backupCodes },
  onSetUp,
  onOpen,
}: StepProps & {
  status: TwoFactorStatus;
  onSetUp: () => void;
  onOpen: (mode: TwoFactorMode) => void;
}) {
  const line = (name: string, values?: Record<string, string | number>) =>
    t(locale, `settings.twoFactor.${name}`, values);
  const warning = backupCodes?.exhausted ? 'exhausted' : backupCodes?.lowCodesWarning && 'lowWarning';
  return (
    <Card testID="two-factor-status">
      <CardTitle>{line(enabled ? 'status.enabled' : 'status.disabled')}</CardTitle>
      {enabled && enabledAt && (
        <Meta>{line('status.enabledSince', { date: formatDate(locale, enabledAt) })}</Meta>
      )}
      {enabled && backupCodes && (
        <>
          <Meta>
            {line('backupCodesStatus.remaining', {
              remaining: backupCodes.remaining,
              total: backupCodes.totalGenerated,
            })}
          </Meta>
          {warning && <Meta tone="danger">{line(`backupCodesStatus.${warning}`)}</Meta>}
        </>
      )}
      <FormError message={problem} />
      {enabled ? (
        <View style={styles.actions}>
          <SmallButton
            label={line('regenerate.title')}
            onPress={() => onOpen({ kind: 'regenerate' })}
            testID="two-factor-regenerate"
          />
          <SmallButton
            label={line('disable.button')}
            tone="danger"
            onPress={() => onOpen({ kind: 'disable' })}
            testID="two-factor-disable"
          />
        </View>
      ) : (
        <PrimaryButton
          label={line(busy ? 'enable.initiating' : 'enable.button')}
          onPress={onSetUp}
          busy={busy}
          testID="two-factor-enable"
        />
      )}
    </Card>
  );
}

export function TwoFactorGhost({ enabled }: { enabled: boolean }) {
  return (
    <View {...HIDDEN} style={styles.ghost} testID="two-factor-ghost">
      <TextBone fontSize={FontSize.body} width="44%" />
      {enabled ? (
        <>
          <TextBone fontSize={FontSize.small} width="52%" />
          <TextBone fontSize={FontSize.small} width="60%" />
          <View style={styles.actions}>
            <Bone width={120} height={MIN_TOUCH_TARGET} radius={Radius.full} />
            <Bone width={120} height={MIN_TOUCH_TARGET} radius={Radius.full} />
          </View>
        </>
      ) : (
        <Bone width="100%" height={MIN_TOUCH_TARGET} radius={Radius.md} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  ghost: { gap: Spacing.two, paddingTop: Spacing.three },
});
