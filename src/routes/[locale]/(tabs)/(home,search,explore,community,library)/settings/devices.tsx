/*
 * Serves DevicesRoute from the 'settings' group; trusted devices have their own address.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('settings', ({ DevicesRoute }) => DevicesRoute);
