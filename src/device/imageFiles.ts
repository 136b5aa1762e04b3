import { File } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

export type ShrunkImage = { uri: string; width: number; height: number };

/** Writes the image anew as a JPEG whose named edge is this long. Null where the device can't. */
export async function shrinkImage(
  uri: string,
  edge: { width: number } | { height: number },
  quality: number,
): Promise<ShrunkImage | null> {
  const image = await ImageManipulator.manipulate(uri).resize(edge).renderAsync();
  return image.saveAsync({ compress: quality, format: SaveFormat.JPEG });
}

export async function sizeOfFile(uri: string): Promise<number> {
  return new File(uri).size;
}
