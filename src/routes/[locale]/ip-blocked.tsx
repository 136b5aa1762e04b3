/*
 * Serves IpBlockedRoute outside the tabs, from the 'account' group.
 */
import { laterScreen } from '../../shell/laterScreen';

export default laterScreen('account', ({ IpBlockedRoute }) => IpBlockedRoute);
