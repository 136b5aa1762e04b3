/**
 * Draws one random byte per character and picks the letter by remainder.
 */
export function randomCode(alphabet: string, length: number): string {
  const random = crypto.getRandomValues(new Uint8Array(length));
  return Array.from(random, (byte) => alphabet[byte % alphabet.length]).join('');
}
