import { checkForUpdateAsync, fetchUpdateAsync, isEnabled } from 'expo-updates';

/** The service that brings new scripts for the installed app. */
export function overTheAirEnabled(): boolean {
  return isEnabled;
}

/** A way back to the scripts that the app was installed with counts as an update too. */
export async function isUpdateAvailable(): Promise<boolean> {
  const answer = await checkForUpdateAsync();
  return answer.isAvailable || answer.isRollBackToEmbedded;
}

/** True when something was fetched that the next start would run. */
export async function fetchUpdate(): Promise<boolean> {
  const answer = await fetchUpdateAsync();
  return answer.isNew || answer.isRollBackToEmbedded;
}
