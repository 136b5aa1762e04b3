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

/** Rejects when that app is missing or refuses. */
export async function startActivity({ action, ...start }: ActivityStart): Promise<void> {
  await startActivityAsync(action, start);
}
