/*
 * Serves AuthRoute at the bare auth address, outside the tabs.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('account', ({ AuthRoute }) => AuthRoute);
