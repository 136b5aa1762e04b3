import type { AppId } from '../core/appId';

/** Whether a home app keeps a library for each member. Where it doesn't, nothing offers to save or to hide a title. */
export function hasPersonalLibrary(app: AppId): boolean {
  return app !== 'tavorina';
}
