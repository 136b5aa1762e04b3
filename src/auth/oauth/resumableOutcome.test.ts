/*
 * Walks one outcome through the shared stash and the list of open forms, in a single scenario
 * whose steps build on what the earlier ones left behind.
 */
import { notifySessionReset } from '../../core/session/sessionReset';
import {
  hasResumableOAuthOutcome,
  offerResumableOAuthOutcome,
  stashResumableOAuthOutcome,
  subscribeResumableOAuthOutcome,
  takeResumableOAuthOutcome,
} from './resumableOutcome';

const denied = { kind: 'error', code: 'OAUTH_ACCESS_DENIED', state: null } as const;

test('the form that opened last takes an outcome; without one it waits until the session ends', () => {
  stashResumableOAuthOutcome(denied);
  expect(offerResumableOAuthOutcome()).toBe(false);

  const taken: string[] = [];
  // A form is noted only if the stash still held something, so the list shows who took each
  // outcome, not merely who was told.
  const take = (form: string) => () => {
    if (takeResumableOAuthOutcome()) taken.push(form);
  };
  const closeSheet = subscribeResumableOAuthOutcome(take('sheet'));
  const closePage = subscribeResumableOAuthOutcome(take('page'));
  offerResumableOAuthOutcome();
  closePage();
  stashResumableOAuthOutcome(denied);
  offerResumableOAuthOutcome();
  closeSheet();
  expect(taken).toEqual(['page', 'sheet']);

  stashResumableOAuthOutcome(denied);
  notifySessionReset();
  expect(hasResumableOAuthOutcome()).toBe(false);
});
