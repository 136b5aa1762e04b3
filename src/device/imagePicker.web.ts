import type { FilePart, PickedImage } from './imagePicker';

export type { FilePart, PickedImage } from './imagePicker';

/** The chosen files by their addresses, because a browser's form takes nothing else. */
const files = new Map<string, Blob>();

async function pick(several: boolean): Promise<PickedImage[] | null> {
  // Only a press asks for it, and every start would load it.
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: several,
  });
  for (const { uri, file } of assets ?? []) if (file) files.set(uri, file);
  return assets;
}

/** A browser's file chooser knows no limit, so what is too much is left out. */
export async function pickImages({ limit }: { limit: number; quality: number }) {
  return (await pick(true))?.slice(0, limit) ?? null;
}

/** Not cut: only a phone can. */
export async function pickSquareImage(_: { quality: number }): Promise<PickedImage | null> {
  return (await pick(false))?.[0] ?? null;
}

/** A browser gives the original. */
export function asWritten(image: PickedImage): PickedImage {
  return image;
}

export function multipartFilePart({ uri, name, type }: FilePart): FilePart {
  return Object.assign(new File([files.get(uri) ?? ''], name, { type }), { uri });
}
