/*
 * Runs the recent searches through their public functions and compares the list in memory with the
 * stored string. The first test needs the module with no list read yet and the store still closed.
 */
import { createMMKV } from 'react-native-mmkv';

import { notifySessionReset } from '../core/session/sessionReset';
import { prepareOptionalModules } from '../device/optionalModules';
import {
  clearRecentSearches,
  noteRecentSearch,
  RECENT_SEARCHES_STORE_ID,
  recentSearches,
  removeRecentSearch,
  subscribeRecentSearches,
} from './recentSearches';

const told = jest.fn();
const stored = () => createMMKV({ id: RECENT_SEARCHES_STORE_ID }).getString('recent');

test('a member who leaves before the store is open still takes the searches along', async () => {
  createMMKV({ id: RECENT_SEARCHES_STORE_ID }).set('recent', '["secret"]');
  notifySessionReset();
  await prepareOptionalModules();
  expect([recentSearches(), stored()]).toEqual([[], undefined]);
});

test('the last five searches stay, newest first and each once', () => {
  // 'TWO' replaces 'two' and moves to the front, ' four ' loses its spaces, the blank one is
  // ignored, and 'six' pushes out 'one'.
  for (const phrase of ['one', 'two', 'three', ' four ', 'five', 'TWO', '  ', 'six'])
    noteRecentSearch(phrase);
  expect(recentSearches()).toEqual(['six', 'TWO', 'five', 'four', 'three']);
  expect(stored()).toBe(JSON.stringify(recentSearches()));

  const stop = subscribeRecentSearches(told);
  const list = recentSearches();
  // Neither call changes anything: 'six' is already first, and removal matches the exact case, so
  // 'two' misses 'TWO'. Subscribers must not hear of it, and the array must stay the same object.
  noteRecentSearch('six');
  removeRecentSearch('two');
  expect(recentSearches()).toBe(list);
  expect(told).not.toHaveBeenCalled();
  removeRecentSearch('TWO');
  expect([recentSearches().length, told.mock.calls.length]).toEqual([4, 1]);
  stop();
});

test('they leave with the member, and by hand', () => {
  noteRecentSearch('x'.repeat(250));
  expect(recentSearches()[0]).toBe('x'.repeat(200));
  notifySessionReset();
  expect([recentSearches(), stored()]).toEqual([[], undefined]);
  noteRecentSearch('x');
  clearRecentSearches();
  expect([recentSearches(), stored()]).toEqual([[], undefined]);
});
