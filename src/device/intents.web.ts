import type { ActivityStart } from './intents';
import { isOnPhone } from './phone/phone';
import { startOnPhone } from './phone/startedApp';

export async function startActivity({ packageName, className, data, extra }: ActivityStart): Promise<void> {
  if (!isOnPhone(packageName)) throw new Error(`${packageName} is not installed`);
  await startOnPhone({ packageName, className, link: data, extras: extra ?? {} });
}
