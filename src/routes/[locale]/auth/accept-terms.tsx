/*
 * Serves AcceptTermsRoute outside the tabs, from the 'account' group.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('account', ({ AcceptTermsRoute }) => AcceptTermsRoute);
