/*
 * Renders the sheets of a collection's page and ties each one to its handle in `sheets`, which
 * says whether it is open and, for the menu and the note, which title it is about. The owner gets
 * editing sheets and the selection bar, anyone else the suggestion sheet, and both get the sign-in
 * sheet. Changes to the collection go through `actions`, changes to its titles through `titles`.
 * The member menu leads on to the note sheet by opening `note` with the same id.
 */
import { TrashIcon } from '../../design/icons';
import { t } from '../../i18n/translate';
import { SelectionTopBar } from '../../lists/paged/SelectionTopBar';
import { titleFromMember } from '../knownTitles';
import { CollectionAddTitlesSheet } from './CollectionAddTitlesSheet';
import { CollectionOwnerSheet } from './CollectionOwnerSheet';
import { CollectionSuggestSheet } from './CollectionSuggestSheet';
import { MemberMenuSheet } from './MemberMenuSheet';
import { MemberNoteSheet } from './MemberNoteSheet';
import type { CollectionDetail } from './useCollectionDetail';

/** What opens over a collection's page. */
export function DetailSheets({ detail }: { detail: CollectionDetail }) {
  // `memberIds` tells the suggestion sheet which titles are in the collection already.
  // `page.check` is handed to the sign-in sheet as its callback.
  const { locale, collectionId, page, isOwner, memberIds, sheets, signIn } = detail;
  return (
    <>
      {isOwner ? (
        <OwnerSheets detail={detail} />
      ) : (
        <CollectionSuggestSheet
          locale={locale}
          collectionId={collectionId}
          visible={sheets.suggest.isOpen}
          memberIds={memberIds}
          onClose={sheets.suggest.close}
        />
      )}
      {signIn.renderSheet(page.check)}
    </>
  );
}

function OwnerSheets({ detail }: { detail: CollectionDetail }) {
  const { locale, collectionId, page, write, actions, titles, memberIds, selection, sheets } = detail;
  const { record, copy, members } = page;
  const { owner, addTitles, menu, note } = sheets;
  // Privacy and the member count are read from the record below, so none of the owner's sheets
  // exist until there is one.
  if (!record) return null;

  // Whether the menu sheet is mounted depends on `about`, whether it shows on `isOpen`, so it can
  // stay mounted while hidden. Held in a constant, the id also stays known as non-null inside the
  // callbacks below.
  const menuRef = menu.about;
  // -1 when there is no menu, or when its title has left the list; the sheet is then hidden. With
  // three ids, index 0 is first, and index 2 is last because 2 === 3 - 1.
  const menuIndex = menuRef === null ? -1 : memberIds.indexOf(menuRef);
  // Looked up among the loaded members on each render, so the sheet sees the current note. With no
  // match it is undefined and the note sheet is not mounted.
  const noteMember = members.items.find((member) => member.id === note.about);
  // A missing `canBePublic` counts as no, while a missing `available` counts as available: only an
  // explicit false makes `hasUnavailable` true. That test sees the loaded members alone, whereas
  // `memberCount` comes from the record. `void` marks promises whose outcome is not awaited here.
  return (
    <>
      <CollectionOwnerSheet
        locale={locale}
        visible={owner.isOpen}
        onClose={owner.close}
        copy={copy}
        privacy={record.privacy}
        canBePublic={record.canBePublic === true}
        memberCount={record.memberCount}
        hasUnavailable={members.items.some(({ available }) => available === false)}
        busy={write.busy}
        onEdit={actions.edit}
        onShare={actions.share}
        onPickPrivacy={(privacy) => void actions.changePrivacy(privacy)}
        onRemoveUnavailable={() => void titles.removeUnavailable()}
        onDelete={() => void actions.remove()}
      />
      <CollectionAddTitlesSheet
        locale={locale}
        collectionId={collectionId}
        visible={addTitles.isOpen}
        memberIds={memberIds}
        memberLabels={
          new Map(members.items.map((member) => [member.id, titleFromMember(member, locale).label]))
        }
        memberCount={record.memberCount}
        onClose={addTitles.close}
        onAdded={members.check}
      />
      {menuRef !== null && (
        <MemberMenuSheet
          locale={locale}
          visible={menu.isOpen && menuIndex >= 0}
          onClose={menu.close}
          busy={write.busy}
          isFirst={menuIndex <= 0}
          isLast={menuIndex === memberIds.length - 1}
          onMove={(step) => titles.reorder(menuIndex, step)}
          onEditNote={() => note.open(menuRef)}
          onRemove={() => void titles.remove(menuRef)}
        />
      )}
      {noteMember && (
        <MemberNoteSheet
          locale={locale}
          collectionId={collectionId}
          member={noteMember}
          visible={note.isOpen}
          onClose={note.close}
          maxLength={copy?.noteMaxLength ?? null}
          busy={write.busy}
          onSave={(text) => titles.saveNote(noteMember.id, text)}
        />
      )}
      <SelectionTopBar
        locale={locale}
        selection={selection}
        total={memberIds.length}
        busy={write.busy}
        actions={[
          {
            key: 'remove',
            icon: TrashIcon,
            label: t(locale, 'library.collections.removeSelected', { count: selection.count }),
            destructive: true,
            // Takes the whole selection and not just its ids; the label above shows the same
            // selection's count.
            onPress: () => void titles.removeSelected(selection),
          },
        ]}
        testID="collection-selection"
      />
    </>
  );
}
