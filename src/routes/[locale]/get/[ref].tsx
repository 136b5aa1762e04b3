export { HandoffRoute as default } from '../../../handoff/HandoffRoute';
