import { logger } from '../core/logger';

type Level = 'debug' | 'warn';

/** Settings about the language never stop anybody: what fails is logged and comes back as undefined. */
export async function attempt<T>(
  level: Level,
  complaint: string,
  work: () => T | Promise<T>,
): Promise<T | undefined> {
  try {
    return await work();
  } catch (error) {
    logger[level]('i18n', complaint, error);
    return undefined;
  }
}

export function attemptNow<T>(level: Level, complaint: string, work: () => T): T | undefined {
  try {
    return work();
  } catch (error) {
    logger[level]('i18n', complaint, error);
    return undefined;
  }
}
