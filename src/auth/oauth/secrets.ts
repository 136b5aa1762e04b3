import { randomBytes, sha256 } from '../../device/digests';

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';

/** Six bits of each byte pick a character, so all are equally likely. */
async function randomText(length: number): Promise<string> {
  const bytes = await randomBytes(length);
  return Array.from(bytes, (byte) => ALPHABET.charAt(byte & 63)).join('');
}

/** Ties a provider's answer to the question that this app asked. */
export function createState(): Promise<string> {
  return randomText(43);
}

export function createNonce(): Promise<string> {
  return randomText(32);
}

export type PkcePair = { codeVerifier: string; codeChallenge: string };

/** A secret that stays here, and its digest for whoever hands out the code that it will redeem. */
export async function createPkcePair(): Promise<PkcePair> {
  const codeVerifier = await randomText(43);
  const digest = await sha256(codeVerifier, 'base64');
  return {
    codeVerifier,
    codeChallenge: digest.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, ''),
  };
}

export function sha256Hex(text: string): Promise<string> {
  return sha256(text, 'hex');
}
