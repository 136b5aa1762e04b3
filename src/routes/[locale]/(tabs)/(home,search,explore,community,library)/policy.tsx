export { ContentPolicyRoute as default } from '../../../../handoff/ContentPolicyScreen';
