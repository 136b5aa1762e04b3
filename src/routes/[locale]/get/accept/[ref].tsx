export { HandoffAcceptRoute as default } from '../../../../handoff/getRoutes';
