import { PrimaryButton } from '../../../forms/buttons';
import { Head } from '../../../forms/formTexts';
import { t } from '../../../i18n/translate';
import type { StepProps } from './stepParts';

export function DoneStep({ state: { afterDone }, host: { locale, onDone, finishAt } }: StepProps) {
  return (
    <>
      <Head title={t(locale, 'auth.done.heading')} subtitle={t(locale, 'auth.done.description')} />
      <PrimaryButton
        label={t(locale, 'auth.done.continue')}
        onPress={() => (afterDone ? finishAt(afterDone) : onDone())}
        testID="auth-done"
      />
    </>
  );
}
