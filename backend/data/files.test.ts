/*
 * Checks through five showcase titles what `filesOf` reports: whether there is a file, whether it
 * can be linked, and how many encodes and other sources come with it.
 */
import { filesOf } from './files';
import { SHOWCASE } from './showcase';

// Other sources need more than two encodes, so four encodes give three and one gives none.
test.each([
  ['getSeveral', { hasFile: true, canBeLinked: true }, 4, 3],
  ['getOne', { hasFile: true, canBeLinked: true }, 1, 0],
  ['getNone', { hasFile: true, canBeLinked: true }, 0, 0],
  ['getNoFile', { hasFile: false, canBeLinked: false }, 0, 0],
  ['getUnavailable', { hasFile: true, canBeLinked: false }, expect.any(Number), expect.any(Number)],
] as const)('%s', (name, state, encodes, sources) => {
  const files = filesOf(SHOWCASE[name]);
  expect(files).toMatchObject(state);
  expect([files?.encodes.length, files?.otherSources.length]).toEqual([encodes, sources]);
});
