/*
 * Serves TrustedDevicesRoute from the 'settings' group, under the security address.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('settings', ({ TrustedDevicesRoute }) => TrustedDevicesRoute);
