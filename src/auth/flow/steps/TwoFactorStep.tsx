import { useState } from 'react';

import { CheckboxRow } from '../../../design/rows';
import { LinkButton, PrimaryButton } from '../../../forms/buttons';
import { Field } from '../../../forms/Field';
import { Head, Note } from '../../../forms/formTexts';
import { OtpInput } from '../../../forms/OtpInput';
import { t } from '../../../i18n/translate';
import { canSwitchMethod, initialMethod, submitTwoFactor } from '../twoFactor';
import { CODE_LENGTH } from '../verify';
import { Hindrance, timeLeft, type StepProps } from './stepParts';

const TRUST_DAYS = 30;

/** The second proof, for members who set one up: a code from their app, or one of those they keep for emergencies. */
export function TwoFactorStep({ flow, state, host }: StepProps) {
  const { locale } = host;
  const { challenge, code, fieldError, busy } = state;
  const [method, setMethod] = useState(() => (challenge ? initialMethod(challenge) : 'totp'));
  const [trustDevice, setTrustDevice] = useState(false);
  const text = (name: string, values?: Record<string, string | number>) =>
    t(locale, `auth.twoFactor.${name}`, values);
  const isBackup = method === 'backup_code';

  return (
    <>
      <Head title={text('title')} subtitle={text(isBackup ? 'backupCodeLabel' : 'enterCode')} />
      {isBackup ? (
        <Field
          label={text('backupCodeLabel')}
          placeholder={text('backupCodePlaceholder')}
          value={code}
          onChangeText={flow.typeCode}
          autoCapitalize="characters"
          autoCorrect={false}
          pastable
          error={fieldError}
          testID="auth-backup-code"
        />
      ) : (
        <OtpInput
          locale={locale}
          length={CODE_LENGTH}
          mode="numeric"
          value={code}
          onChange={flow.typeCode}
          error={fieldError}
        />
      )}
      {challenge?.expiresIn !== undefined && (
        <Note>{text('expiresIn', { time: timeLeft(locale, challenge.expiresIn) })}</Note>
      )}
      {canSwitchMethod(challenge) && (
        <LinkButton
          label={text(isBackup ? 'useAuthApp' : 'useBackupCode')}
          onPress={() => {
            setMethod(isBackup ? 'totp' : 'backup_code');
            flow.typeCode('');
          }}
          testID="auth-toggle-2fa-method"
        />
      )}
      <CheckboxRow checked={trustDevice} onChange={setTrustDevice} testID="auth-trust-device">
        {text('trustDevice', { days: TRUST_DAYS })}
      </CheckboxRow>
      <Hindrance state={state} host={host} />
      <PrimaryButton
        label={t(locale, 'auth.phoneAuth.verify')}
        onPress={() => void submitTwoFactor(flow, method, trustDevice)}
        busy={busy}
        testID="auth-verify-2fa"
      />
    </>
  );
}
