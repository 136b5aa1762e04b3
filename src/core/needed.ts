/** For what a page can't do without: shown as nothing, an answer that makes no sense would tell a person something wrong. */
export function needed<T>(value: T | undefined): T {
  if (value === undefined) throw new TypeError('the answer lacks what it was asked for');
  return value;
}
