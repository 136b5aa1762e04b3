/*
 * Asks staff for a note, and for a reason class too when something is being hidden, before the
 * action can be confirmed. One sheet serves both hiding and reopening, and the kind of dialog
 * decides its words and fields. The caller owns the dialog, the reason, the note and the busy
 * flag, and does the work in `onConfirm`. Setting the dialog to null hides the sheet, while the
 * last dialog is kept so that its contents don't change on the way out.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { communityRemovalReasonLabelKey } from '../model/records/labels';
import { COMMUNITY_STAFF_NOTE_MAX_LENGTH } from '../model/records/limits';
import { COMMUNITY_REMOVAL_REASON_CLASSES } from '../model/records/vocabulary';
import { isCommunityStaffReasonComplete } from '../model/rules/staffMenu';
import { StaffField, StaffFormSheet, StaffRadios } from './staffForm';

/** What staff have to give a reason for. */
export type StaffReasonDialog =
  | { kind: 'hide'; target: 'POST' | 'REPLY'; id: string; reload: () => void }
  | { kind: 'reopen'; postId: string; reload: () => void };

export function StaffReasonSheet({
  locale,
  dialog,
  reasonClass,
  note,
  busy,
  onReasonClass,
  onNote,
  onCancel,
  onClosedByLink = onCancel,
  onConfirm,
}: {
  locale: LocaleCode;
  /**
   * Null hides the sheet. Its `reload` is not called here, so that is left to whoever handles the
   * confirm.
   */
  dialog: StaffReasonDialog | null;
  reasonClass: string | null;
  note: string;
  busy: boolean;
  onReasonClass: (reasonClass: string) => void;
  onNote: (note: string) => void;
  onCancel: () => void;
  /**
   * Falls back to `onCancel`, so a caller needs it only if leaving by a link should differ from
   * cancelling.
   */
  onClosedByLink?: () => void;
  onConfirm: () => void;
}) {
  const { colors } = useTheme();
  // The sheet slides out as what it was.
  const shown = useLatchedValue(dialog);
  // Before the first dialog there is nothing to name, and this gives empty text. Otherwise the
  // reopening words, which are the fallback below, would stand in the hidden sheet.
  const text = (key: string) => (shown ? t(locale, key) : '');
  const isHiding = shown?.kind === 'hide';
  // The reason class is asked for only when hiding, so a reopening isn't held up by a choice that
  // it never shows.
  const isComplete = isCommunityStaffReasonComplete({ note, withReasonClass: isHiding, reasonClass });
  // Holds translation keys, not texts; `text` translates them. A hidden reply and a hidden post
  // differ in the title alone.
  const words = isHiding
    ? {
        title: `community.staff.deleteTitle.${shown.target === 'REPLY' ? 'reply' : 'post'}`,
        body: 'community.staff.deleteBody',
        confirm: 'common.delete',
      }
    : {
        title: 'community.staff.reopenTitle',
        body: 'community.staff.reopenBody',
        confirm: 'community.staff.reopenConfirm',
      };

  return (
    <StaffFormSheet
      locale={locale}
      visible={dialog !== null}
      onClose={onCancel}
      onClosedByLink={onClosedByLink}
      title={text(words.title)}
      cancel={{ label: t(locale, 'common.keepIt'), onPress: onCancel, disabled: busy }}
      confirm={{
        label: text(words.confirm),
        onPress: onConfirm,
        disabled: busy || !isComplete,
        destructive: isHiding,
      }}
      testID="staff-reason-sheet"
    >
      <Text style={[Type.sub, { color: colors.textSecondary }]}>{text(words.body)}</Text>
      {isHiding && (
        <StaffRadios
          label={t(locale, 'community.report.reasonLabel')}
          values={COMMUNITY_REMOVAL_REASON_CLASSES}
          labelOf={(value) => t(locale, communityRemovalReasonLabelKey(value))}
          chosen={reasonClass}
          onChoose={onReasonClass}
          disabled={busy}
        />
      )}
      <StaffField
        multiline
        label={t(locale, 'community.staff.noteLabel')}
        hint={t(locale, 'community.staff.noteHint')}
        value={note}
        onChangeText={onNote}
        maxLength={COMMUNITY_STAFF_NOTE_MAX_LENGTH}
        editable={!busy}
      />
    </StaffFormSheet>
  );
}

/** The value, or the last one that there was. */
export function useLatchedValue<T>(value: T): T {
  const [kept, setKept] = useState(value);
  // Setting state while rendering makes React render again at once with the new value. The
  // comparison with `kept` ends that after one round. Given A, then null, then B, the hook returns
  // A, A, B.
  if (value !== null && value !== kept) setKept(value);
  return value ?? kept;
}
