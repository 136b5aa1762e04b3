/** The home apps of the family. Only one of them runs here; rules that differ between them ask which. */
export type HomeApp = 'seravin-to' | 'lumora' | 'tavorina';

export const HOME_APP_SERAVIN_TO = 'seravin-to';
export const HOME_APP_LUMORA = 'lumora';
export const HOME_APP_TAVORINA = 'tavorina';

const FULL_HOME_APPS: readonly HomeApp[] = [HOME_APP_SERAVIN_TO, HOME_APP_TAVORINA];

export function isFullHomeApp(app: HomeApp): boolean {
  return FULL_HOME_APPS.includes(app);
}
