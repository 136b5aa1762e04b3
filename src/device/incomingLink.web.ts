import { phone } from './phone/phone';

/** Read at once: the router soon writes addresses of its own. The bare address is the app opened without a link. */
const openedWith = window.location.pathname === '/' ? null : window.location.href;

export function onIncomingLink(listener: (url: string) => void): () => void {
  return phone.on('link', listener);
}

export async function initialLink(): Promise<string | null> {
  return openedWith;
}
