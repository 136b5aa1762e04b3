import { Share } from 'react-native';

/** Hands a text with its link to another app. A sheet that is closed without a choice is no failure. */
export async function shareText(message: string): Promise<void> {
  await Share.share({ message });
}
