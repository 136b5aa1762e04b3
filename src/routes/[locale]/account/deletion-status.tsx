/*
 * Serves DeletionStatusRoute outside the tabs, from the 'account' group.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('account', ({ DeletionStatusRoute }) => DeletionStatusRoute);
