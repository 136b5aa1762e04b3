import { openBrowserStorage } from '../../src/device/browserStorage';
import { control } from './backend';

const kinds = {
  none: 'Answers at once',
  slow: 'Slow',
  broken: 'Fails',
  limited: 'Too many requests',
  silent: 'Never answers',
} as const;

type Kind = keyof typeof kinds;

/** Kept for the tab, so that a reload shows how the app starts in this trouble. */
const memory = openBrowserStorage('panel', sessionStorage);

/** What the backend was told last, by any tab. */
const lastMade = openBrowserStorage('panel', localStorage);

const current = () =>
  Object.keys(kinds).find((kind): kind is Kind => kind === memory.get('backend')) ?? 'none';

async function make(kind: Kind): Promise<void> {
  memory.set('backend', kind);
  lastMade.set('backend', kind);
  await control('DELETE', '/faults');
  if (kind !== 'none') await control('POST', '/faults', { kind, delayMs: 3000 });
}

/** What goes wrong in the stand-in backend, for every request until another choice. */
export const trouble = { kinds, current, make, reset: () => control('POST', '/reset') };

void make(current());
addEventListener('visibilitychange', () => {
  if (!document.hidden && (lastMade.get('backend') ?? 'none') !== current()) void make(current());
});
