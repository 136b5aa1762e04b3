import { File } from 'expo-file-system';
import { launchImageLibraryAsync, type ImagePickerOptions } from 'expo-image-picker';

import { withoutMetadata } from './withoutMetadata';

/** An image that a person chose from the phone's own. Type, name and size are the original's. */
export type PickedImage = {
  uri: string;
  width: number;
  height: number;
  fileName?: string | null;
  fileSize?: number | null;
  mimeType?: string | null;
};

/** One file of a form. */
export type FilePart = { uri: string; name: string; type: string };

async function pick(options: ImagePickerOptions): Promise<PickedImage[] | null> {
  const { canceled, assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], ...options });
  return canceled ? null : assets;
}

/** Null when the person chose nothing. */
export function pickImages({ limit, quality }: { limit: number; quality: number }) {
  return pick({ allowsMultipleSelection: true, selectionLimit: limit, quality });
}

/** One image, cut to a square. Null when the person chose nothing. */
export async function pickSquareImage({ quality }: { quality: number }): Promise<PickedImage | null> {
  return (await pick({ allowsEditing: true, aspect: [1, 1], quality }))?.[0] ?? null;
}

/**
 * The image as its file really is: below full quality, Android writes everything but a PNG as a JPEG. To be asked after
 * the original's type was judged.
 */
export function asWritten(image: PickedImage): PickedImage {
  const type = image.mimeType?.toLowerCase();
  if (!type || /^image\/(png|jpe?g)$/.test(type)) return image;
  return {
    ...image,
    mimeType: 'image/jpeg',
    fileName: image.fileName && `${image.fileName.replace(/\.[^.]*$/, '')}.jpg`,
  };
}

/** A picture as a form takes it: its bytes are read when the form is sent, and tell nothing but the picture. */
export function multipartFilePart({ uri, name, type }: FilePart): FilePart {
  const bytes = async () => withoutMetadata(await new File(uri).bytes());
  return Object.defineProperty({ uri, name, type }, 'bytes', { value: bytes });
}
