import { getStringAsync, setStringAsync } from 'expo-clipboard';

/** Rejects when the text did not reach the clipboard. */
export async function copyText(text: string): Promise<void> {
  if (!(await setStringAsync(text))) throw new Error('The clipboard took no text');
}

/** Empty when there is no text to paste. */
export function copiedText(): Promise<string> {
  return getStringAsync();
}
