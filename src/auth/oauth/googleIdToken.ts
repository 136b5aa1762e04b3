import { settings } from '../../core/app/settings';
import { logger } from '../../core/logger';
import { googleIdToken, isGoogleIdTokenAvailable } from '../../device/nativeCore';
import { createNonce } from './secrets';

export const GOOGLE_WEB_CLIENT_ID = settings.googleWebClientId;

export type GoogleResult =
  { status: 'ok'; idToken: string; nonce: string } | { status: 'cancelled' | 'failed' | 'unavailable' };

/** The refusals that tell what to mend; the report names nothing else of what the phone said. */
const KNOWN_REFUSALS = [
  'NoCredentialException',
  'GetCredentialCancellationException',
  'GetCredentialInterruptedException',
  'GetCredentialProviderConfigurationException',
  'GetCredentialUnsupportedException',
  'GetCredentialUnknownException',
  'GetCredentialCustomException',
  'GoogleIdTokenParsingException',
];

export function nativeGoogleAvailable(clientId: string = GOOGLE_WEB_CLIENT_ID): boolean {
  return clientId !== '' && isGoogleIdTokenAvailable();
}

/** Asks the phone who its Google user is. The nonce goes to the backend too, so that no older token passes. */
export async function requestGoogleIdToken(clientId: string = GOOGLE_WEB_CLIENT_ID): Promise<GoogleResult> {
  if (!nativeGoogleAvailable(clientId)) return { status: 'unavailable' };
  let nonce: string;
  try {
    nonce = await createNonce();
  } catch {
    return { status: 'unavailable' };
  }
  const { status, idToken, errorClass, errorType } = await googleIdToken(clientId, nonce);
  if (status === 'ok' && idToken) return { status, idToken, nonce };
  if (status !== 'cancelled' && (errorClass || errorType)) {
    const known = KNOWN_REFUSALS.find((name) => errorClass?.endsWith(`.${name}`));
    logger.trace(
      'GoogleSignIn',
      `credential refused: ${known ?? 'an exception class outside the known set'}`,
    );
  }
  return { status: status === 'ok' ? 'failed' : status };
}
