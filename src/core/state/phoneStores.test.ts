import { createMMKV } from 'react-native-mmkv';

import { prepareOptionalModules } from '../../device/optionalModules';
import { notifySessionReset } from '../session/sessionReset';

const kept = {
  'tavorin.recent-searches': { theirs: 'recent' },
  'tavorin.home': { theirs: 'home-snapshot|member-home|m1|en', stays: 'home-plan|lumora|en|compact' },
  'tavorin.community': { theirs: 'not-listed', stays: 'age-gate-passed' },
  'tavorin.updates': { stays: 'rule' },
};
const stores = Object.entries(kept).map(([id, keys]) => ({ store: createMMKV({ id }), keys }));

test('a member takes along what is theirs from stores that this run never used, also before they can be opened', async () => {
  for (const leaves of [
    () => {
      notifySessionReset();
      return prepareOptionalModules();
    },
    notifySessionReset,
  ]) {
    for (const { store, keys } of stores) for (const key of Object.values(keys)) store.set(key, 'x');
    await leaves();
    expect(stores.flatMap(({ store }) => store.getAllKeys())).toEqual([
      kept['tavorin.home'].stays,
      kept['tavorin.community'].stays,
      kept['tavorin.updates'].stays,
    ]);
  }
});
