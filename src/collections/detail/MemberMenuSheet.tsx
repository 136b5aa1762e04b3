/*
 * Shows the owner's menu for one title, with rows to move it up or down, edit its note or remove
 * it. It changes nothing itself: each press closes the sheet and then calls the callback it was
 * given.
 */
import { AppSheet } from '../../chrome/sheets/AppSheet';
import { ArrowDownIcon, ArrowUpIcon, CloseIcon, EditIcon } from '../../design/icons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { SheetRow } from './SheetRow';

/** What the owner can do with one title. */
export function MemberMenuSheet({
  locale,
  visible,
  onClose,
  busy,
  isFirst,
  isLast,
  onMove,
  onEditNote,
  onRemove,
}: {
  locale: LocaleCode;
  visible: boolean;
  onClose: () => void;
  busy: boolean;
  /** Of the titles that are loaded. */
  isFirst: boolean;
  isLast: boolean;
  /**
   * -1 moves the title towards the start of the list, 1 towards its end.
   */
  onMove: (step: 1 | -1) => void;
  onEditNote: () => void;
  onRemove: () => void;
}) {
  // Closes first and acts second. This matters for the note, whose action opens another sheet: the
  // menu has been told to close by then.
  const closing = (act: () => void) => () => {
    onClose();
    act();
  };
  // Only for keys under this prefix: 'reorderUp' becomes 'library.collections.reorderUp'.
  const label = (key: string) => t(locale, `library.collections.${key}`);
  return (
    <AppSheet locale={locale} visible={visible} onClose={onClose} testID="collection-member-menu">
      <SheetRow
        label={label('reorderUp')}
        Icon={ArrowUpIcon}
        disabled={busy || isFirst}
        onPress={closing(() => onMove(-1))}
      />
      <SheetRow
        label={label('reorderDown')}
        Icon={ArrowDownIcon}
        disabled={busy || isLast}
        onPress={closing(() => onMove(1))}
      />
      <SheetRow label={label('noteEdit')} Icon={EditIcon} disabled={busy} onPress={closing(onEditNote)} />
      <SheetRow
        label={label('memberRemove')}
        Icon={CloseIcon}
        disabled={busy}
        destructive
        onPress={closing(onRemove)}
      />
    </AppSheet>
  );
}
