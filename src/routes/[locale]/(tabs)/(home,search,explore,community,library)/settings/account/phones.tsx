/*
 * Serves PhonesRoute, one of the account screens in the 'settings' group.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('settings', ({ PhonesRoute }) => PhonesRoute);
