import { Image } from 'expo-image';

export const Picture = Image;

/** Fetches a picture for later. False when it didn't come. */
export function fetchPicture(url: string): Promise<boolean> {
  return Image.prefetch(url, 'memory-disk');
}
