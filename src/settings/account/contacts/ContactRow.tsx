import { StyleSheet, View } from 'react-native';

import { Badge, ItemRow, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { formatDate } from '../../../chrome/settings/times';
import { Spacing } from '../../../design/theme/tokens';
import { Field } from '../../../forms/Field';
import { FormError } from '../../../forms/formTexts';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { MAX_LABEL_LENGTH, type Contact, type ContactKind } from './contactKinds';

export type RowAction = 'primary' | 'remove' | 'label' | 'verify';

type Props = {
  locale: LocaleCode;
  kind: ContactKind;
  row: Contact;
  last: boolean;
  /** Something is being done to one of the rows. */
  busy: boolean;
  /** What is being done to this one. */
  running: RowAction | null;
  error: unknown;
  /** The label that is being written; null while its editor is closed. */
  draft: string | null;
  onDraft: (draft: string | null) => void;
  onSaveLabel: (label: string) => void;
  onMakePrimary: () => void;
  onVerify: () => void;
  onRemove: () => void;
};

export function ContactRow(props: Props) {
  const { locale, kind, row, last, busy, running, error, draft } = props;
  const line = (name: string, values?: Record<string, string>) => t(locale, `${kind.tree}.${name}`, values);
  const labelAction = line(row.label ? 'actions.editLabel' : 'actions.addLabel');
  return (
    <ItemRow
      title={row.value}
      fullTitle
      badgesBelow
      last={last}
      testID={`contact-${row.id}`}
      badges={
        <>
          {row.label && <Badge>{row.label}</Badge>}
          {row.isPrimary && <Badge>{line('badges.primary')}</Badge>}
          <Badge>{line(row.verified ? 'badges.verified' : 'badges.unverified')}</Badge>
        </>
      }
      meta={
        <>
          {row.addedAt && <Meta>{line('labels.addedAt', { time: formatDate(locale, row.addedAt) })}</Meta>}
          {draft !== null && <LabelEditor {...props} draft={draft} label={labelAction} />}
          <FormError message={error} />
        </>
      }
      actions={
        <>
          {draft === null && (
            <SmallButton
              label={labelAction}
              onPress={() => props.onDraft(row.label ?? '')}
              disabled={busy}
              testID={`contact-label-${row.id}`}
            />
          )}
          {!row.isPrimary && row.verified && (
            <SmallButton
              label={line('actions.setPrimary')}
              onPress={props.onMakePrimary}
              busy={running === 'primary'}
              disabled={busy}
              testID={`contact-primary-${row.id}`}
            />
          )}
          {!row.verified && kind.resend && (
            <SmallButton
              label={t(locale, 'settings.emails.actions.verify')}
              onPress={props.onVerify}
              busy={running === 'verify'}
              disabled={busy}
              testID={`contact-verify-${row.id}`}
            />
          )}
          {row.canRemove && (
            <SmallButton
              label={line('actions.remove')}
              tone="danger"
              onPress={props.onRemove}
              busy={running === 'remove'}
              disabled={busy}
              testID={`contact-remove-${row.id}`}
            />
          )}
        </>
      }
    />
  );
}

function LabelEditor({
  locale,
  kind,
  row,
  busy,
  running,
  draft,
  label,
  onDraft,
  onSaveLabel,
}: Props & { draft: string; label: string }) {
  const save = () => onSaveLabel(draft);
  return (
    <View style={styles.editor} testID={`contact-label-editor-${row.id}`}>
      <Field
        label={label}
        placeholder={t(locale, `${kind.tree}.labels.labelPlaceholder`)}
        value={draft}
        onChangeText={onDraft}
        maxLength={MAX_LABEL_LENGTH}
        autoFocus
        returnKeyType="done"
        onSubmitEditing={save}
        testID={`contact-label-input-${row.id}`}
      />
      <View style={styles.buttons}>
        <SmallButton
          label={t(locale, 'common.save')}
          tone="primary"
          onPress={save}
          busy={running === 'label'}
          disabled={busy}
          testID={`contact-label-save-${row.id}`}
        />
        <SmallButton
          label={t(locale, 'common.cancel')}
          onPress={() => onDraft(null)}
          disabled={busy}
          testID={`contact-label-cancel-${row.id}`}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { gap: Spacing.two },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
});
