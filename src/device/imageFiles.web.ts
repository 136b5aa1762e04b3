import type { ShrunkImage } from './imageFiles';

export type { ShrunkImage } from './imageFiles';

/** A browser's form takes only the file that was chosen. */
export async function shrinkImage(): Promise<ShrunkImage | null> {
  return null;
}

export async function sizeOfFile(uri: string): Promise<number> {
  return (await (await fetch(uri)).blob()).size;
}
