import { exchange } from './exchange';

export const REACHABILITY_PATH = '/catalog/genres';
export const REACHABILITY_TIMEOUT_MS = 5000;

/** Whether the backend answers at all. It never fails, and says nothing of who asks. */
export async function probeReachability(): Promise<boolean> {
  try {
    const { release } = await exchange({
      path: REACHABILITY_PATH,
      method: 'GET',
      headers: { Accept: 'application/json' },
      timeoutMs: REACHABILITY_TIMEOUT_MS,
      background: true,
    });
    release();
    return true;
  } catch {
    return false;
  }
}
