import { Directory, File, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

import { deviceLog } from './deviceLog';

export type TextDocument = { name: string; type: string; content: string };

/** A folder that a person chose, into which the app may write. */
export type PickedFolder = { save(document: TextDocument): void };

/** Null when the person closed the picker. */
export async function pickFolder(): Promise<PickedFolder | null> {
  try {
    const folder = await Directory.pickDirectoryAsync();
    return { save: (document) => saveIn(folder, document) };
  } catch (failure) {
    if (isPickerClosed(failure)) return null;
    throw failure;
  }
}

/** The system says in words only that nothing was chosen. */
export function isPickerClosed(failure: unknown): boolean {
  const { code = '', message = '' } = Object(failure);
  return /cancel/i.test(`${code} ${message}`);
}

function saveIn(folder: Directory, { name, type, content }: TextDocument): void {
  const file = folder.createFile(name, type);
  try {
    file.write(content);
  } catch (failure) {
    removeQuietly(file);
    throw failure;
  }
}

/** For a file that is only in the way: the person has to hear of what went wrong before. */
function removeQuietly(file: File): void {
  try {
    if (file.exists) file.delete();
  } catch (failure) {
    deviceLog().warn('DataExport', 'temporary file not removed', failure);
  }
}

const shared = () => new Directory(Paths.cache, 'shared-documents');

/**
 * Hands a document to another app. The other app often reads it only after the sheet has closed, so it stays until
 * `forgetSharedDocuments` or the next one.
 */
export async function shareDocument(
  { name, type, content }: TextDocument,
  { title, appleType }: { title: string; appleType: string },
): Promise<void> {
  forgetSharedDocuments();
  const folder = shared();
  folder.create({ intermediates: true });
  const file = new File(folder, name);
  file.write(content);
  await shareAsync(file.uri, { mimeType: type, UTI: appleType, dialogTitle: title });
}

export function forgetSharedDocuments(): void {
  const folder = shared();
  if (folder.exists) folder.delete();
}
