/** Before the journeys: one that runs alone must not meet an older app. */
export { ensureWebBuild as default } from '../tools/workshop.mjs';
