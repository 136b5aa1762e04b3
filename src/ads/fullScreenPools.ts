import { logger } from '../core/logger';
import { failureText } from './failureText';
import type { MemoryDepth } from './memoryPressure';

/** What two pools need to stand as one; whatever else they offer passes through. */
type FullScreenPool = {
  poll(...args: never[]): Promise<{ status: string }>;
  destroy(): void;
};

type ExtraPoolOptions = {
  /** No second pool before it has opened once. */
  gate?: { open(): boolean; subscribe(listener: () => void): () => void };
  /** No second pool while memory is short. */
  depth?: MemoryDepth;
  /** What the log says when the second pool can't be made. */
  failure: string;
};

/** A pool that also asks a second one, which is made when there is time and memory for it. */
export function withExtraPool<Pool extends FullScreenPool>(
  pool: Pool,
  makeExtra: () => Promise<Pool>,
  { gate, depth, failure }: ExtraPoolOptions,
): Pool {
  let extra: Pool | null = null;
  let making = false;
  let destroyed = false;
  let gateOpen = !gate;
  let stopGate = () => {};

  const isWanted = () => !destroyed && gateOpen && !depth?.pressured();
  const dropExtra = () => {
    extra?.destroy();
    extra = null;
  };
  const make = async () => {
    if (extra || making || !isWanted()) return;
    making = true;
    try {
      const made = await makeExtra();
      if (isWanted()) extra = made;
      else made.destroy();
    } catch (error) {
      logger.warn('ADS', failure, { err: failureText(error) });
    } finally {
      making = false;
    }
  };
  const passGate = () => {
    if (gateOpen || destroyed || !gate?.open()) return;
    gateOpen = true;
    stopGate();
    void make();
  };

  const stopDepth = depth?.subscribe(() => {
    if (depth.pressured()) dropExtra();
  });
  if (gate) {
    stopGate = gate.subscribe(passGate);
    passGate();
  }
  void make();

  const own: FullScreenPool = {
    async poll(...args) {
      let result = await pool.poll(...args);
      if (result.status !== 'filled' && extra) result = await extra.poll(...args);
      if (depth) {
        depth.refresh();
        void make();
      }
      return result;
    },
    destroy() {
      destroyed = true;
      stopGate();
      stopDepth?.();
      pool.destroy();
      dropExtra();
    },
  };

  // A pool may be an instance of a class: its methods lie on the prototype and need their own `this`.
  const standIn: Pool = Object.create(pool);
  return new Proxy(standIn, {
    get(_, name) {
      const owner = Object.hasOwn(own, name) ? own : pool;
      const member: unknown = Reflect.get(owner, name);
      return typeof member === 'function' ? member.bind(owner) : member;
    },
  });
}

/** On a phone with little memory a deep pool is two, of which only the first survives pressure. */
export async function createAdaptivePool<Pool extends FullScreenPool>(
  makePool: (suffix: string, depth: number) => Promise<Pool>,
  depth: number,
  memoryDepth: MemoryDepth,
): Promise<Pool> {
  if (depth <= 1 || memoryDepth.tier() !== 'low') return makePool('', depth);
  return withExtraPool(await makePool('', 1), () => makePool('-2', depth - 1), {
    depth: memoryDepth,
    failure: 'the extra interstitial pool could not be made; one stays ready',
  });
}
