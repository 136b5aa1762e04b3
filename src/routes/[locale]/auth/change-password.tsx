/*
 * Serves ChangePasswordRoute outside the tabs, from the 'account' group.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('account', ({ ChangePasswordRoute }) => ChangePasswordRoute);
