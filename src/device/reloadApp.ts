import { reloadAppAsync } from 'expo';
import { isEnabled, reloadAsync } from 'expo-updates';

/** Starts the app's scripts again, with an update that came meanwhile. Fails when the system refuses. */
export async function reloadApp(): Promise<void> {
  await (isEnabled ? reloadAsync() : reloadAppAsync());
}
