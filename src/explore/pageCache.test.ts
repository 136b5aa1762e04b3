/*
 * Checks the page cache on a storage made from a Map: the age limits, the sweep after a write and
 * the fallback while the durable storage is missing. Where age matters the times are passed in, so
 * no test has to wait.
 */
import {
  createPageCache,
  layeredPageStorage,
  PAGE_CACHE_FRESH_MS,
  PAGE_CACHE_MAX_AGE_MS,
  PAGE_CACHE_MAX_ENTRIES,
  type PageStorage,
} from './pageCache';

function mapStorage(values = new Map<string, string>()): PageStorage {
  return {
    read: (key) => values.get(key) ?? null,
    write: (key, value) => void values.set(key, value),
    remove: (key) => void values.delete(key),
    keys: () => [...values.keys()],
  };
}

// Age, revalidate, stale. A limit still belongs to the younger side, and a negative age, as after
// the clock was set back, reads as 0.
test.each([
  [-1, false, false],
  [PAGE_CACHE_FRESH_MS, false, false],
  [PAGE_CACHE_FRESH_MS + 1, true, false],
  [PAGE_CACHE_MAX_AGE_MS + 1, true, true],
])('a page of %i ms', (age, revalidate, stale) => {
  const cache = createPageCache<string>({ storage: mapStorage() });
  cache.write('page', 'text', 1000);
  expect(cache.read('page', 1000 + age)).toEqual({
    value: 'text',
    ageMs: Math.max(0, age),
    revalidate,
    stale,
  });
});

test('the newest pages stay, and what can’t be read is swept out', () => {
  const storage = mapStorage();
  const cache = createPageCache<number>({ storage });
  storage.write('broken', '{');
  // It parses, but its s of 2 isn't the default shape of 1.
  storage.write('older form', JSON.stringify({ v: 1, s: 2, at: 99, value: 0 }));
  expect(cache.read('older form')).toBeNull();
  // One page more than fits, so page 0 goes; the first write already sweeps out both unreadable
  // entries.
  for (let at = 0; at <= PAGE_CACHE_MAX_ENTRIES; at += 1) cache.write(`page ${at}`, at, at);
  expect(storage.keys()).toHaveLength(PAGE_CACHE_MAX_ENTRIES);
  expect([cache.read('page 0'), cache.read('page 1')?.value]).toEqual([null, 1]);
});

test('without the phone’s store, pages live as long as the process', () => {
  let durable: PageStorage | null = null;
  const cache = createPageCache<string>({ storage: layeredPageStorage(() => durable) });
  cache.write('early', 'kept');
  // 'early' stays in memory and isn't moved over, so clear has to empty both layers.
  durable = mapStorage();
  cache.write('late', 'kept');
  expect([cache.read('early')?.value, cache.read('late')?.value]).toEqual(['kept', 'kept']);
  cache.clear();
  expect([cache.read('early'), cache.read('late')]).toEqual([null, null]);
});
