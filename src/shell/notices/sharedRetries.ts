import { logger } from '../../core/logger';

/** What the regions that show an error would like to do again, as soon as it may help. */
export function createSharedRetries() {
  const retries = new Map<number, () => void>();
  let lastId = 0;

  return {
    register(retry: () => void): number {
      lastId += 1;
      retries.set(lastId, retry);
      return lastId;
    },
    unregister: (id: number): void => void retries.delete(id),
    isEmpty: () => retries.size === 0,
    runAll(): void {
      for (const retry of [...retries.values()]) {
        try {
          retry();
        } catch (error) {
          logger.warn('Notice', 'a boundary retry threw', error);
        }
      }
    },
  };
}

export type SharedRetries = ReturnType<typeof createSharedRetries>;
