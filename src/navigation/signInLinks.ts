import { decoded, pathOfSystemUrl, queryPieces } from './systemUrl';

/** E-mailed sign-in links never open a screen: their token waits here for whoever signs the person in. */

const SIGN_IN_PATH = /^\/[A-Za-z]{2,3}(-[A-Za-z]{2,4})?\/sign-in\/?(\?.*)?$/s;
const TOKEN = /^[\w-]{16,256}$/;

export function isSignInLink(url: string): boolean {
  return SIGN_IN_PATH.test(pathOfSystemUrl(url));
}

export function signInLinkToken(url: string): string | null {
  if (!isSignInLink(url)) return null;
  const written = queryPieces(pathOfSystemUrl(url)).find(({ name }) => name === 'token');
  const token = written ? decoded(written.value) : null;
  return token !== null && TOKEN.test(token) ? token : null;
}

type Listener = () => void;

let waiting: string | null = null;
const claimers = new Set<Listener>();
const unclaimedListeners = new Set<Listener>();

/** An open sign-in form claims the token first; only an unclaimed one goes to the others. */
export function deliverMagicLinkToken(token: string): void {
  waiting = token;
  for (const claim of [...claimers]) claim();
  if (waiting === null) return;
  for (const receive of [...unclaimedListeners]) receive();
}

export function takeMagicLinkToken(): string | null {
  const token = waiting;
  waiting = null;
  return token;
}

export function hasPendingMagicLink(): boolean {
  return waiting !== null;
}

export function claimMagicLinks(listener: Listener): () => void {
  claimers.add(listener);
  return () => void claimers.delete(listener);
}

export function receiveUnclaimedMagicLinks(listener: Listener): () => void {
  unclaimedListeners.add(listener);
  return () => void unclaimedListeners.delete(listener);
}
