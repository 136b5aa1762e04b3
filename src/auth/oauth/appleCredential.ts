import { createNonce, sha256Hex } from './secrets';

type AppleCredential = { identityToken: string };

/** What a platform layer brings along that can sign people in with Apple. */
export type AppleSignInPort = {
  signIn(hashedNonce: string): Promise<{ status: string; credential?: AppleCredential }>;
};

export type AppleResult =
  | { status: 'ok'; credential: AppleCredential; nonce: string }
  | { status: string; credential?: undefined; nonce?: undefined };

let port: AppleSignInPort | null = null;

export function registerAppleSignIn(platformPort: AppleSignInPort): void {
  port = platformPort;
}

export function appleSignInPort(): AppleSignInPort | null {
  return port;
}

/** Apple gets the nonce's digest, the backend the nonce itself. */
export async function requestAppleCredential(): Promise<AppleResult> {
  if (!port) return { status: 'unavailable' };
  try {
    const nonce = await createNonce();
    const { status, credential } = await port.signIn(await sha256Hex(nonce));
    if (status !== 'ok') return { status };
    return credential?.identityToken ? { status, credential, nonce } : { status: 'failed' };
  } catch {
    return { status: 'failed' };
  }
}
