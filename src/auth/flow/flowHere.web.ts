import type { AuthFlow } from './AuthFlow';

let here: typeof AuthFlow | null = null;

/** The sign-in is a script of its own, which comes when its sheet first opens. */
export function flowHere(): typeof AuthFlow | null {
  return here;
}

export async function fetchFlow(): Promise<typeof AuthFlow> {
  here = (await import('./AuthFlow')).AuthFlow;
  return here;
}
