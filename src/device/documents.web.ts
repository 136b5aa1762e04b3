import type { PickedFolder, TextDocument } from './documents';
import { showPhoneDialog } from './phone/dialog';

export type { PickedFolder, TextDocument } from './documents';

/** A browser has one folder to save into, its own for downloads. */
export function pickFolder(): Promise<PickedFolder | null> {
  return new Promise((resolve) => {
    const close = () => resolve(null);
    showPhoneDialog({
      testId: 'phone-folder',
      title: 'Choose a folder',
      buttons: [
        { label: 'Cancel', testId: 'phone-folder-cancel', onPress: close },
        { label: 'Downloads', testId: 'phone-folder-choose', onPress: () => resolve({ save: download }) },
      ],
      onDismiss: close,
    });
  });
}

export function isPickerClosed(): boolean {
  return false;
}

export function shareDocument(document: TextDocument, { title }: { title: string; appleType: string }) {
  return new Promise<void>((resolve) => {
    showPhoneDialog({
      testId: 'phone-share-file',
      title,
      details: [{ label: 'File', testId: 'phone-share-file-name', value: document.name }],
      buttons: [
        { label: 'Open', testId: 'phone-share-file-open', onAction: () => download(document) },
        { label: 'Close', testId: 'phone-share-file-close', onPress: resolve },
      ],
      onDismiss: resolve,
    });
  });
}

/** Nothing of a shared file stays in a browser. */
export function forgetSharedDocuments(): void {}

function download({ name, type, content }: TextDocument): void {
  const anchor = document.createElement('a');
  anchor.href = URL.createObjectURL(new Blob([content], { type }));
  anchor.download = name;
  anchor.click();
}
