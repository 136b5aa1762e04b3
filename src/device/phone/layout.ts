import { openBrowserStorage } from '../browserStorage';

const storage = openBrowserStorage('layout');

/** The side from which the phone lays apps out. As on Android, a change shows at an app's next start. */
export const phoneLayout = {
  isRightToLeft: () => storage.get('rightToLeft') === 'true',
  setRightToLeft: (wanted: boolean) => storage.set('rightToLeft', String(wanted)),
};
