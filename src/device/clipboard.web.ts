/** Rejects when the text did not reach the clipboard. */
export async function copyText(text: string): Promise<void> {
  await navigator.clipboard.writeText(text);
}

export function copiedText(): Promise<string> {
  return navigator.clipboard.readText();
}
