import type { ActivityStart } from './intents';
import { isOnPhone } from './phone/phone';
import { startOnPhone } from './phone/startedApp';

export async function startActivity({ packageName, className, data, extra }: ActivityStart): Promise<void> {
  if (!isOnPhone(packageName)) {
    throw Object.assign(new Error(`${packageName} is not installed`), { code: 'ERR_PACKAGE_NOT_FOUND' });
  }
  await startOnPhone({ packageName, className, link: data, extras: extra ?? {} });
}
