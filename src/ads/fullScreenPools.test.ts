/*
 * Checks that two pools act as one: the second is asked when the first is empty, goes when memory
 * is short and comes back afterwards. The fake pool enters its name in `Pool.alive` when made and
 * strikes it when destroyed, so the list tells which pools exist at each step. The second pool is
 * made in the background, which is why the tests wait with `settled` before they look.
 */
import { createAdaptivePool, withExtraPool } from './fullScreenPools';
import { createMemoryDepth } from './memoryPressure';

class Pool {
  static alive: string[] = [];
  #events = 'events of';

  constructor(
    readonly name: string,
    readonly size: number,
    public status: 'filled' | 'empty' = 'empty',
  ) {
    Pool.alive.push(name);
  }
  async poll() {
    return { status: this.status, from: this.name };
  }
  listen() {
    return `${this.#events} ${this.name}`;
  }
  destroy() {
    Pool.alive.splice(Pool.alive.indexOf(this.name), 1);
  }
}

function phone({ lowRam }: { lowRam: boolean }) {
  const state = { lowMemory: false, trim: () => {}, reads: 0 };
  const depth = createMemoryDepth({
    lowRamTier: () => lowRam,
    readMemory: () => {
      state.reads += 1;
      return { lowMemory: state.lowMemory };
    },
    // Keeps the listener, so that a test can call `state.trim()` in the system's place.
    onTrim: (listener) => (state.trim = listener),
  });
  return { state, depth };
}

const settled = () => new Promise(process.nextTick);

beforeEach(() => (Pool.alive = []));

test('a phone with enough memory has one deep pool, and nobody reads its memory', async () => {
  const { state, depth } = phone({ lowRam: false });
  const pool = await createAdaptivePool(async (suffix, size) => new Pool(`p${suffix}`, size), 2, depth);
  // `state.reads` stands last, after `refresh` and `natives` have had their chance to read.
  expect([pool.size, Pool.alive, depth.refresh(), depth.natives(5), state.reads]).toEqual([
    2,
    ['p'],
    false,
    5,
    0,
  ]);
});

test('on a phone with little memory the second pool gives way to pressure and returns after it', async () => {
  const { state, depth } = phone({ lowRam: true });
  const make = async (suffix: string, size: number) =>
    new Pool(`p${suffix}`, size, suffix ? 'filled' : 'empty');
  const pool = await createAdaptivePool(make, 2, depth);
  await settled();
  expect(Pool.alive).toEqual(['p', 'p-2']);
  expect(await pool.poll()).toEqual({ status: 'filled', from: 'p-2' });
  expect(pool.listen()).toBe('events of p');

  state.lowMemory = true;
  state.trim();
  // No wait is needed here: the second pool is destroyed within the trim call.
  expect([Pool.alive, depth.natives(5)]).toEqual([['p'], 3]);
  await pool.poll();
  await settled();
  expect(Pool.alive).toEqual(['p']);

  state.lowMemory = false;
  // The poll itself looks at the memory again, and then makes the second pool anew.
  await pool.poll();
  await settled();
  expect(Pool.alive).toEqual(['p', 'p-2']);
  pool.destroy();
  expect(Pool.alive).toEqual([]);
});

test('the second pool waits for its gate, and one that comes after the end is destroyed', async () => {
  let open = false;
  let tell = () => {};
  const stop = jest.fn();
  const gate = {
    open: () => open,
    subscribe(listener: () => void) {
      tell = listener;
      return stop;
    },
  };
  const pool = withExtraPool(new Pool('p', 1), async () => new Pool('extra', 1), { gate, failure: '' });
  await settled();
  expect(Pool.alive).toEqual(['p']);
  open = true;
  tell();
  // The second pool is still being made at this point, so it is destroyed on arrival instead of
  // kept.
  pool.destroy();
  await settled();
  // The gate's subscription is stopped twice, on opening and on `destroy`.
  expect([Pool.alive, stop.mock.calls.length]).toEqual([[], 2]);
});
