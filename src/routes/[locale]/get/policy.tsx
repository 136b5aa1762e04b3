/*
 * Serves the handoff's content policy; the fixed name wins over the [ref] route beside it.
 */
import { laterScreen } from '../../../shell/laterScreen';

export default laterScreen(({ HandoffContentPolicyRoute }) => HandoffContentPolicyRoute);
