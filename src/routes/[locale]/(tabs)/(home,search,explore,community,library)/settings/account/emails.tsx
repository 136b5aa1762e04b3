/*
 * Serves EmailsRoute, one of the account screens in the 'settings' group.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('settings', ({ EmailsRoute }) => EmailsRoute);
