import type { ActivityStart } from './intents';

/** A browser has no other apps to start. */
export async function startActivity({ packageName }: ActivityStart): Promise<void> {
  throw new Error(`${packageName} is not installed`);
}
