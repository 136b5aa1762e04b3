import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card, Meta } from '../../../chrome/settings/cards';
import { confirmChoice, confirmDestructive } from '../../../chrome/sheets/confirm';
import { fields, text } from '../../../core/narrow';
import { useAuth } from '../../../core/session/authContext';
import { EyeIcon, EyeOffIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { useToast } from '../../../design/toast/ToastProvider';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { MAX_CONTACTS, type Contact, type ContactKind } from './contactKinds';
import { ContactRow, type RowAction } from './ContactRow';

/** The member's addresses or numbers, with what can be done to each. One thing is done at a time. */
export function ContactList({
  locale,
  kind,
  rows,
  onChange,
  onRefresh,
  unmask,
  onToggleReveal,
}: {
  locale: LocaleCode;
  kind: ContactKind;
  rows: Contact[];
  onChange: (rows: Contact[]) => void;
  onRefresh: () => void;
  unmask: boolean;
  onToggleReveal: () => void;
}) {
  const { colors } = useTheme();
  const { refreshUser } = useAuth();
  const toast = useToast();
  const [failed, setFailed] = useState<{ id: string; error: unknown } | null>(null);
  const [editor, setEditor] = useState<{ id: string; draft: string } | null>(null);
  const line = (name: string, values?: Record<string, number>) => t(locale, `${kind.tree}.${name}`, values);

  const act = useWrite(
    line('title'),
    async ({ id }: Contact, action: RowAction, label: string | null) => {
      if (action === 'label') return kind.updateLabel(id, label, locale);
      if (action === 'verify') return kind.resend?.(id, locale);
      const answer = await (action === 'primary' ? kind.setPrimary(id, locale) : kind.remove(id, locale));
      void refreshUser({ isSilent: true });
      return answer;
    },
    {
      onDone(answer, row, action, label) {
        onChange(changed(rows, row, action, label));
        const said =
          action === 'verify'
            ? t(locale, 'settings.emails.verification.resentDescription')
            : text(fields(answer)?.message)?.trim();
        if (said) toast.show(said, { tone: 'success' });
        if (action === 'label') setEditor(null);
        onRefresh();
      },
      onFailed(failure, row, action) {
        setFailed({ id: row.id, error: failure });
        if (action === 'label') setEditor(null);
      },
      warning: { namespace: 'Contacts', message: 'row action failed' },
    },
  );
  const start = (row: Contact, action: RowAction, label: string | null = null) => {
    setFailed(null);
    act.run(row, action, label);
  };

  const makePrimary = async (row: Contact) => {
    const choice = await confirmChoice(locale, {
      title: line('confirm.setPrimaryTitle'),
      body: line('confirm.setPrimaryDescription'),
      confirmLabel: line('actions.setPrimary'),
    });
    if (choice === 'confirm') start(row, 'primary');
  };
  const remove = async (row: Contact) => {
    if (await confirmDestructive(locale, `${kind.tree}.confirm.removeTitle`)) start(row, 'remove');
  };

  const Eye = unmask ? EyeOffIcon : EyeIcon;
  const isRevealOff = act.busy || rows.length === 0;
  return (
    <Card>
      <View style={styles.count}>
        <Meta>{line('count', { current: rows.length, max: MAX_CONTACTS })}</Meta>
        <Pressable
          ripple="borderless"
          hitSlop={8}
          accessibilityRole="switch"
          accessibilityState={{ checked: unmask, disabled: isRevealOff }}
          accessibilityLabel={line(unmask ? 'actions.hideAll' : 'actions.showAll')}
          disabled={isRevealOff}
          onPress={onToggleReveal}
          testID={`${kind.testID}-reveal`}
        >
          <Eye size={20} color={isRevealOff ? colors.textMuted : colors.textSecondary} />
        </Pressable>
      </View>
      {rows.length === 0 && <Meta>{line('empty')}</Meta>}
      {rows.map((row, index) => (
        <ContactRow
          key={row.id}
          locale={locale}
          kind={kind}
          row={row}
          last={index === rows.length - 1}
          busy={act.busy}
          running={act.running?.[0].id === row.id ? act.running[1] : null}
          error={failed?.id === row.id ? failed.error : null}
          draft={editor?.id === row.id ? editor.draft : null}
          onDraft={(draft) => setEditor(draft === null ? null : { id: row.id, draft })}
          onSaveLabel={(label) => start(row, 'label', label.trim() || null)}
          onMakePrimary={() => void makePrimary(row)}
          onVerify={() => start(row, 'verify')}
          onRemove={() => void remove(row)}
        />
      ))}
    </Card>
  );
}

/** What the next read will bring, shown at once. */
function changed(rows: Contact[], { id }: Contact, action: RowAction, label: string | null): Contact[] {
  switch (action) {
    case 'primary':
      return rows.map((row) => ({ ...row, isPrimary: row.id === id }));
    case 'remove':
      return rows.filter((row) => row.id !== id);
    case 'label':
      return rows.map((row) => (row.id === id ? { ...row, label } : row));
    default:
      return rows;
  }
}

const styles = StyleSheet.create({
  count: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
