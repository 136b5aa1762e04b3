import { openBrowserStorage } from '../browserStorage';

const storage = openBrowserStorage('layout');

const RIGHT_TO_LEFT_LANGUAGE = /^(ar|fa|he|ur)\b/;

/** The side from which the phone lays apps out. As on Android, a change shows at an app's next start. */
export const phoneLayout = {
  isRightToLeft() {
    const asked = storage.get('rightToLeft');
    return asked === null ? RIGHT_TO_LEFT_LANGUAGE.test(navigator.language) : asked === 'true';
  },
  setRightToLeft: (wanted: boolean) => storage.set('rightToLeft', String(wanted)),
};
