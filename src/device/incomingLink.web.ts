import { phone } from './phone/phone';

export function onIncomingLink(listener: (url: string) => void): () => void {
  return phone.on('link', listener);
}
