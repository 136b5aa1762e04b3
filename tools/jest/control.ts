import { backend } from '../../backend/app';
import type { SentMessage } from '../../backend/auth/messages';
import type { Fault } from '../../backend/control';

export type Trouble = Partial<Omit<Fault, 'kind' | 'details'>> & {
  kind: Fault['kind'];
  [detail: string]: unknown;
};

/** Tells the stand-in backend how to be: `control('/catalogue', { extraTitles: 200 })`. */
export function control(path: string, body: object = {}, method = 'POST') {
  const headers = { 'Content-Type': 'application/json' };
  return backend.request(`/__control${path}`, { method, headers, body: JSON.stringify(body) });
}

/** Makes trouble on one path of the API or on all. `backend/control.ts` has the kinds. */
export async function trouble(fault: Trouble): Promise<void> {
  const answer = await control('/faults', fault);
  if (!answer.ok) throw new Error(`The stand-in backend refuses this trouble: ${await answer.text()}`);
}

/** What the stand-in backend sent last, with its code. */
export async function lastMessage(): Promise<SentMessage> {
  const { messages } = await (await backend.request('/__control/messages')).json();
  return messages[0];
}
