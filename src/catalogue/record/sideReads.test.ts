/*
 * Checks who owns a side read at each moment: whoever primed it until it is taken, then the taker
 * alone. Ownership shows in the abort signal that the read was started with.
 */
import { primeSideRead, takeSideRead } from './sideReads';

/**
 * The promise never settles, so only an abort can end this read. `tokens` gets one signal per
 * start, and its length tells how often a read really began.
 */
function read() {
  const tokens: AbortSignal[] = [];
  const start = (signal: AbortSignal) => {
    tokens.push(signal);
    return new Promise<string>(() => undefined);
  };
  return { tokens, start };
}

test('one read serves two who prime it, and either of them can end it while nobody took it', () => {
  const { tokens, start } = read();
  primeSideRead('shared', start);
  const release = primeSideRead('shared', start);
  expect(tokens).toHaveLength(1);
  release();
  expect(tokens[0]?.aborted).toBe(true);
  expect(takeSideRead('shared', new AbortController().signal)).toBeNull();
});

test('a taken read belongs to its taker alone', () => {
  const { tokens, start } = read();
  const release = primeSideRead('taken', start);
  const taker = new AbortController();
  expect(takeSideRead('taken', taker.signal)).not.toBeNull();
  expect(takeSideRead('taken', taker.signal)).toBeNull();
  // Once the read is taken its key is gone from the map, so the release finds nothing to abort.
  release();
  expect(tokens[0]?.aborted).toBe(false);
  taker.abort();
  expect(tokens[0]?.aborted).toBe(true);
});

test('a taker that already left ends the read that it takes', () => {
  const { tokens, start } = read();
  primeSideRead('late', start);
  takeSideRead('late', AbortSignal.abort());
  expect(tokens[0]?.aborted).toBe(true);
});

test('a read that failed is forgotten, and its failure never takes a newer one along', async () => {
  let fail: (error: Error) => void = () => undefined;
  const failing = () => new Promise((_, reject) => (fail = reject));
  primeSideRead('key', failing);
  const release = primeSideRead('key', failing);
  // Forgets the failing read, so that the next prime under the same key starts a new one. `fail`
  // still belongs to the old read.
  release();
  const { start } = read();
  primeSideRead('key', start);
  fail(new Error('500'));
  // One turn of the microtask queue is enough for the handler of the failed read to run.
  await Promise.resolve();
  const token = new AbortController();
  expect(takeSideRead('key', token.signal)).not.toBeNull();

  primeSideRead('key', () => Promise.reject(new Error('500')));
  await Promise.resolve();
  expect(takeSideRead('key', token.signal)).toBeNull();
});
