import { fetchAllEnglish } from '../i18n/catalogues';
import type { LaterScreens } from './laterScreensHere';

export type { LaterScreens } from './laterScreensHere';

let here: LaterScreens | null = null;

export function laterScreensHere(): LaterScreens | null {
  return here;
}

export async function fetchLaterScreens(): Promise<LaterScreens> {
  const [screens] = await Promise.all([import('./laterScreens'), fetchAllEnglish()]);
  return (here ??= screens);
}
