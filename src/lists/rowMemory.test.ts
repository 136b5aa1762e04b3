import { createRowMemory } from './rowMemory';

const hit = { id: 'a' };
const page = (...last: boolean[]) =>
  last.map((isLast, index) => ({ key: `${index}`, items: [{ hit, last: isLast }] }));

test('a longer list draws what is new in it; a page that brought nothing still lets the end be reached anew', () => {
  const memory = createRowMemory<ReturnType<typeof page>[number]>();
  const first = memory.keep(page(false, true), 'one page');
  expect(memory.keep(page(false, true), 'one page')).toBe(first);

  const longer = memory.keep(page(false, false, true), 'two pages');
  expect(longer.map((row, index) => row === first[index])).toEqual([true, false, false]);

  const same = memory.keep(page(false, false, true), 'three pages');
  expect(same).not.toBe(longer);
  same.forEach((row, index) => expect(row).toBe(longer[index]));
});
