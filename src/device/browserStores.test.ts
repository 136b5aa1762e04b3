/** @jest-environment jsdom */
import { asyncStore } from './asyncStore.web';
import { openFastStore } from './fastStore.web';
import { secureStore } from './secureStore.web';

test('each store, and each instance of the fast one, sees its own keys only', async () => {
  openFastStore('home').set('plan', 'a');
  openFastStore('home.rows').set('row', 'b');
  await asyncStore.setItem('plan', 'c');
  await secureStore.setItem('plan', 'd', 'whileUnlocked');

  expect(openFastStore('home').getAllKeys()).toEqual(['plan']);
  openFastStore('home').remove('plan');
  expect(openFastStore('home').getString('plan')).toBeUndefined();
  expect(await asyncStore.getItem('plan')).toBe('c');
  expect(secureStore.getItemNow('plan')).toBe('d');
});
