/*
 * Serves the handoff's report screen from the 'help' group, not 'get'.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen('help', ({ HandoffReportRoute }) => HandoffReportRoute);
