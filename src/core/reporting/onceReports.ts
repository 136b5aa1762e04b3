import { logger } from '../logger';

const missingModules = new Set<string>();
const failedStores = new Set<string>();

/** Whether a native module is missing from this build, which is reported once for each. */
export function isMissingNativeModule(module: string, present: boolean): boolean {
  if (present) return false;
  if (!missingModules.has(module)) {
    missingModules.add(module);
    const message = 'this build is missing a native module it declares';
    logger.error('NativeBuild', message, { module }, { userImpact: 'risk' });
  }
  return true;
}

/** A store that fails does so again and again: only its first failure is told. */
export function reportStorageFailure(tag: string, message: string, detail?: unknown): void {
  if (failedStores.has(tag)) return;
  failedStores.add(tag);
  logger.warn(tag, message, detail);
}
