import { backend } from '../../backend/app';
import type { SentMessage } from '../../backend/auth/messages';

/** What the stand-in backend sent last, with its code. */
export async function lastMessage(): Promise<SentMessage> {
  const { messages } = await (await backend.request('/__control/messages')).json();
  return messages[0];
}
