import { backend } from '../../backend/app';
import type { SentMessage } from '../../backend/auth/messages';

type Fault = { kind: string; path?: string; method?: string; times?: number; [detail: string]: unknown };

/** Tells the stand-in backend how to be: `control('/catalogue', { extraTitles: 200 })`. */
export function control(path: string, body: object = {}, method = 'POST') {
  const headers = { 'Content-Type': 'application/json' };
  return backend.request(`/__control${path}`, { method, headers, body: JSON.stringify(body) });
}

/** Makes trouble on one path of the API or on all. `backend/control.ts` has the kinds. */
export const trouble = (fault: Fault) => control('/faults', fault);

/** What the stand-in backend sent last, with its code. */
export async function lastMessage(): Promise<SentMessage> {
  const { messages } = await (await backend.request('/__control/messages')).json();
  return messages[0];
}
