import { logger } from '../logger';

export type TransportFailure = {
  path: string;
  method: string;
  durationMs: number;
  /** The request itself failed, or nothing answered in time. */
  kind: 'transport' | 'deadline';
};

export type TransportListener = (outcome: 'success' | 'failure', info?: TransportFailure) => void;

let listener: TransportListener | null = null;

/** One listener learns whether the backend can be reached, from every request that the app sends anyway. */
export function registerTransportListener(next: TransportListener | null): void {
  listener = next;
}

export function tellTransport(outcome: 'success' | 'failure', info?: TransportFailure): void {
  try {
    listener?.(outcome, info);
  } catch (error) {
    logger.warn('API', 'transport listener threw', error);
  }
}
