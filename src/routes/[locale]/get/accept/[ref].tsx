/*
 * Serves HandoffAcceptRoute for its ref, a separate step from HandoffRoute.
 */
import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen('get', ({ HandoffAcceptRoute }) => HandoffAcceptRoute);
