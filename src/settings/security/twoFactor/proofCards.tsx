import { useState } from 'react';

import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { PrimaryButton } from '../../../forms/buttons';
import { Field } from '../../../forms/Field';
import { FormError } from '../../../forms/formTexts';
import { t } from '../../../i18n/translate';
import { CodeEntry, isWhole, NO_CODE, type TypedCode } from './CodeEntry';
import type { StepProps } from './steps';

/** For these steps the member proves once more who they are. */

export function DisableCard({
  locale,
  busy,
  problem,
  onClearProblem,
  onBack,
  onDisable,
}: StepProps & { onDisable: (password: string, code: string) => void }) {
  const [password, setPassword] = useState('');
  const [code, setCode] = useState(NO_CODE);
  const line = (name: string) => t(locale, `settings.twoFactor.disable.${name}`);
  return (
    <Card testID="two-factor-disable-card">
      <CardTitle>{line('title')}</CardTitle>
      <Meta tone="danger">{line('warning')}</Meta>
      <Field
        label={line('passwordLabel')}
        placeholder={line('passwordPlaceholder')}
        value={password}
        onChangeText={setPassword}
        secureTextEntry
        autoCapitalize="none"
        autoComplete="current-password"
        autoFocus
        testID="two-factor-password"
      />
      <Meta>{line('codeDescription')}</Meta>
      <CodeEntry
        locale={locale}
        label={line('codeLabel')}
        typed={code}
        onType={setCode}
        onSwitch={onClearProblem}
      />
      <FormError message={problem} />
      <PrimaryButton
        label={line(busy ? 'disabling' : 'submitButton')}
        onPress={() => onDisable(password, code.text.trim())}
        busy={busy}
        disabled={password === ''}
        testID="two-factor-disable-submit"
      />
      <SmallButton label={t(locale, 'settings.twoFactor.back')} onPress={onBack} testID="two-factor-back" />
    </Card>
  );
}

export function RegenerateCard({
  locale,
  busy,
  problem,
  onClearProblem,
  onBack,
  onRegenerate,
}: StepProps & { onRegenerate: (code: string) => void }) {
  const [code, setCode] = useState<TypedCode>(NO_CODE);
  const line = (name: string) => t(locale, `settings.twoFactor.regenerate.${name}`);
  return (
    <Card testID="two-factor-regenerate-card">
      <CardTitle>{line('title')}</CardTitle>
      <Meta>{line('description')}</Meta>
      <CodeEntry
        locale={locale}
        label={t(locale, 'settings.twoFactor.verify.title')}
        typed={code}
        autoFocus
        onType={setCode}
        onSwitch={onClearProblem}
      />
      <FormError message={problem} />
      <PrimaryButton
        label={line(busy ? 'regenerating' : 'submitButton')}
        onPress={() => onRegenerate(code.text.trim())}
        busy={busy}
        disabled={!isWhole(code)}
        testID="two-factor-regenerate-submit"
      />
      <SmallButton label={t(locale, 'settings.twoFactor.back')} onPress={onBack} testID="two-factor-back" />
    </Card>
  );
}
