export { HandoffRoute } from '../../handoff/HandoffRoute';
export { HandoffAcceptRoute, HandoffContentPolicyRoute } from '../../handoff/getRoutes';
export { ContentPolicyRoute } from '../../handoff/ContentPolicyScreen';
