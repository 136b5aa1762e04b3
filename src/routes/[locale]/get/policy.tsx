export { HandoffContentPolicyRoute as default } from '../../../handoff/getRoutes';
