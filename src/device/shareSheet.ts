import { Share } from 'react-native';

/** Hands a text to another app, with the link that it holds. A sheet that is closed without a choice is no failure. */
export async function shareText(message: string, url?: string): Promise<void> {
  await Share.share({ message, url });
}
