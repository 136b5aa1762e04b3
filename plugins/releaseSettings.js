/** What the legal pages say of the firm that operates the app; one package has another firm, and settings of its own. */
const FIRM = ['ADDRESS', 'FORM', 'REGISTRATION', 'COUNTRY', 'LAW', 'COURTS', 'STORAGE'];
const PACKAGE_OF_THE_SECOND_FIRM = 'com.tavorina.lumoraapp';
/** How long they say that data is kept. */
const KEPT = ['PROOFS', 'SIGN_INS', 'DEVICES', 'ERROR_REPORTS', 'ANALYTICS', 'MESSAGES'];

/**
 * The settings without which a release would show people examples. All others may be left out.
 * @param {{ APP_PACKAGE?: string }} environment
 */
function neededSettings({ APP_PACKAGE } = process.env) {
  const ofTheFirm = APP_PACKAGE === PACKAGE_OF_THE_SECOND_FIRM ? '_OMBRIN' : '';
  return [
    'API_ORIGIN',
    'WEB_ORIGIN',
    'SUPPORT_ADDRESS',
    'RIGHTS_ADDRESS',
    ...FIRM.map((name) => `FIRM_${name}${ofTheFirm}`),
    ...KEPT.map((name) => `KEPT_${name}`),
  ].map((name) => `EXPO_PUBLIC_${name}`);
}

module.exports = { neededSettings };
