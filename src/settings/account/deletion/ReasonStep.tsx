import { StyleSheet } from 'react-native';

import { AuthCheckRowGhost } from '../../../auth/formGhosts';
import { DraftGuard } from '../../../chrome/screen/DraftGuard';
import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { confirmWordsLost } from '../../../chrome/sheets/confirm';
import { GhostRegion, repeat } from '../../../design/ghosts';
import { CheckboxRow } from '../../../design/rows';
import { PrimaryButton } from '../../../forms/buttons';
import { Field } from '../../../forms/Field';
import { FormError } from '../../../forms/formTexts';
import { t } from '../../../i18n/translate';
import { isDeletionReasonCategoryOffered } from '../../../support/client/productScope';
import type { StepProps } from './WarningStep';

/** Asks why, without insisting, and for the last word. */
export function ReasonStep({ locale, deletion, isLoading }: StepProps & { isLoading: boolean }) {
  const { reasons, scope, selected, customReason, busy } = deletion;
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.deleteAccount.${name}`, values);
  const max = reasons.customReasonMaxLength;
  return (
    <Card testID="delete-reason">
      {customReason.trim() !== '' && !busy && <DraftGuard ask={() => confirmWordsLost(locale)} />}
      <CardTitle>{line('reason.title')}</CardTitle>
      <Meta>{line('reason.description')}</Meta>
      {isLoading && (
        <GhostRegion locale={locale} testID="delete-reason-loading">
          {repeat(3, (row) => (
            <AuthCheckRowGhost key={row} />
          ))}
        </GhostRegion>
      )}
      {reasons.categories
        .filter(({ code }) => isDeletionReasonCategoryOffered(code, scope))
        .map(({ code, label }) => (
          <CheckboxRow key={code} checked={selected.includes(code)} onChange={() => deletion.toggle(code)}>
            {label}
          </CheckboxRow>
        ))}
      {reasons.allowCustomReason && (
        <>
          <Field
            label={line('reason.customLabel')}
            placeholder={line('reason.customPlaceholder')}
            value={customReason}
            onChangeText={deletion.setCustomReason}
            maxLength={max}
            multiline
            style={styles.text}
          />
          <Meta>{line('reason.customCount', { count: customReason.length, max })}</Meta>
        </>
      )}
      <FormError message={deletion.problem} />
      <PrimaryButton
        label={line(busy ? 'confirm.confirming' : 'confirm.button')}
        onPress={deletion.confirm}
        busy={busy}
        testID="delete-confirm"
      />
      <SmallButton label={line('goBack')} onPress={() => deletion.goTo('code')} />
    </Card>
  );
}

const styles = StyleSheet.create({ text: { minHeight: 96, textAlignVertical: 'top' } });
