import { startActivityAsync } from 'expo-intent-launcher';

/** An explicit start of one activity of another app. */
export type ActivityStart = {
  action: string;
  data: string;
  packageName: string;
  className: string;
  flags?: number;
  extra?: Record<string, string | boolean>;
};

let lastStart: Promise<unknown> = Promise.resolve();

/**
 * Ends when the person comes back, whatever result the other app gives; rejects when that app is missing or refuses.
 * The system refuses a start while another is under way, so each waits for the one before.
 */
export async function startActivity({ action, ...start }: ActivityStart): Promise<void> {
  const begin = () => startActivityAsync(action, start);
  const started = lastStart.then(begin, begin);
  lastStart = started;
  await started;
}
