import type { AuthFlow } from './AuthFlow';

/** A phone has the sign-in on board; it runs at its first use. */
export function flowHere(): typeof AuthFlow | null {
  return (require('./AuthFlow') as typeof import('./AuthFlow')).AuthFlow;
}

export async function fetchFlow(): Promise<typeof AuthFlow> {
  return flowHere()!;
}
