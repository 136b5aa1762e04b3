/*
 * Serves HandoffRoute for the ref in the address, outside the tabs.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('get', ({ HandoffRoute }) => HandoffRoute);
