import type { DialogButton } from './dialog';
import { phone } from './phone';

const ASKED = /^[\w.]+:\/\/session-transfer\?challenge=([\w-]+)&state=([\w-]+)$/;

/** All that the older app can answer to being asked for its session. Without a word it leaves the question open. */
export function olderAppButtons(link: string, comeBack: () => void): DialogButton[] {
  const [, challenge, state] = ASKED.exec(link) ?? [];
  if (!challenge || !state) return [];
  const answer = (label: string, testId: string, read: () => Promise<string> | string): DialogButton => ({
    label,
    testId: `phone-older-app-${testId}`,
    async onPress() {
      const said = await read();
      comeBack();
      phone.signal('link', `lumora://session-transfer?state=${state}&${said}`);
    },
  });
  return [
    answer('Hand over the session', 'code', async () => `code=${await codeFor(challenge)}`),
    answer('Nobody is signed in', 'signed-out', () => 'status=signed-out'),
    answer('Not now', 'cancelled', () => 'status=cancelled'),
    answer('Fail', 'failed', () => 'status=failed'),
  ];
}

async function codeFor(challenge: string): Promise<string> {
  const answer = await fetch('/__control/session-transfer', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ challenge }),
  });
  const { code } = await answer.json();
  return code;
}
