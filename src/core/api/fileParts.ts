import { multipartFilePart, type FilePart, type PickedImage } from '../../device/imagePicker';
import { entryOf } from '../narrow';

const EXTENSIONS: Readonly<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
  'image/heic': 'heic',
  'image/heif': 'heif',
};

/** Some phones write the type of a JPEG in a way of their own. */
export function normalisedImageType(type: string): string {
  return type.toLowerCase().replace(/^image\/jpg$/, 'image/jpeg');
}

/** An image as one file of a form; an image without a name gets `baseName`. */
export function imageUploadPart(
  { uri, fileName, mimeType }: Pick<PickedImage, 'uri' | 'fileName' | 'mimeType'>,
  baseName: string,
): FilePart {
  const type = normalisedImageType(mimeType || 'image/jpeg');
  return { uri, name: fileName || `${baseName}.${entryOf(EXTENSIONS, type) ?? 'jpg'}`, type };
}

export function appendFileParts(form: FormData, field: string, files: readonly FilePart[]): FormData {
  // What each platform's form takes as a file; the types know only the browser's.
  for (const file of files) form.append(field, multipartFilePart(file) as FilePart & Blob);
  return form;
}
