import { CryptoDigestAlgorithm, CryptoEncoding, digestStringAsync, getRandomBytesAsync } from 'expo-crypto';

export function randomBytes(count: number): Promise<Uint8Array> {
  return getRandomBytesAsync(count);
}

export function sha256(text: string, encoding: 'hex' | 'base64'): Promise<string> {
  return digestStringAsync(CryptoDigestAlgorithm.SHA256, text, {
    encoding: encoding === 'hex' ? CryptoEncoding.HEX : CryptoEncoding.BASE64,
  });
}
