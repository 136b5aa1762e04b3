import { adSupply } from '../../device/adSupply';

const LOAD_MS = 150;
const SLOW_LOAD_MS = 20_000;

/** Fails with the code that networks use for an empty shelf, or with any other. */
class DemoAdError extends Error {
  constructor(readonly code: string) {
    super(`demonstration ad: ${code}`);
  }
}

/** Takes as long as an ad does, and fails as the phone says. */
export async function loadDemoAd(): Promise<void> {
  const supply = adSupply();
  await new Promise((resolve) => setTimeout(resolve, supply === 'slow' ? SLOW_LOAD_MS : LOAD_MS));
  if (supply === 'noFill' || supply === 'none') throw new DemoAdError('no-fill');
  if (supply === 'failing') throw new DemoAdError('network-error');
}

export function demoFailureCode(error: unknown): string {
  return error instanceof DemoAdError ? error.code : 'internal-error';
}
