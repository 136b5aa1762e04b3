import { prepareOptionalModules } from '../../device/optionalModules';
import { setBreadcrumbSink } from '../logger';
import { notifySessionReset } from '../session/sessionReset';
import { createFastStorage } from './fastStorage';

const mmkv = jest.requireMock<typeof import('react-native-mmkv')>('react-native-mmkv');

test('values wait in memory for a store that opens late, and survive one that fails', async () => {
  const storage = createFastStorage('tavorin.recent-searches', 'TestStorage');
  storage.write('early', '1');
  expect([storage.isDurable(), storage.read('early')]).toEqual([false, '1']);

  await prepareOptionalModules();
  const instance = mmkv.createMMKV({ id: 'tavorin.recent-searches' });
  jest.spyOn(mmkv, 'createMMKV').mockReturnValue(instance);
  expect([storage.isDurable(), storage.read('early')]).toEqual([true, '1']);

  const warnings = jest.fn();
  setBreadcrumbSink(warnings);
  const full = jest.spyOn(instance, 'set').mockImplementation(() => {
    throw new Error('full');
  });
  storage.write('early', '2');
  storage.write('late', '2');
  expect([storage.read('early'), storage.read('late')]).toEqual(['2', '2']);
  expect(warnings).toHaveBeenCalledTimes(1);
  notifySessionReset();
  expect(storage.read('late')).toBeNull();

  const broken = jest.spyOn(instance, 'getString').mockImplementation(() => {
    throw new Error('damaged');
  });
  expect(storage.read('late')).toBeNull();
  full.mockRestore();
  storage.write('late', '2');
  expect(storage.read('late')).toBe('2');
  broken.mockRestore();

  storage.write('late', '3');
  expect(instance.getString('late')).toBe('3');
  storage.remove('late');
  expect([storage.read('late'), instance.getString('late')]).toEqual([null, undefined]);
});

test('what was written early moves into the store, where nothing stands yet', async () => {
  await prepareOptionalModules();
  const instance = mmkv.createMMKV({ id: 'tavorin.community' });
  instance.set('known', 'stored');
  const opening = jest.spyOn(mmkv, 'createMMKV').mockImplementation(() => {
    throw new Error('not yet');
  });
  const storage = createFastStorage('tavorin.community', 'LateStorage', { carriesOver: true });
  storage.write('new', 'early');
  storage.write('known', 'early');
  expect([storage.read('new'), storage.read('known')]).toEqual(['early', 'early']);

  opening.mockReturnValue(instance);
  expect([storage.read('new'), storage.read('known')]).toEqual(['early', 'stored']);
  expect(instance.getString('new')).toBe('early');
});
