const kinds = {
  none: 'Answers at once',
  slow: 'Slow',
  broken: 'Fails',
  limited: 'Too many requests',
  silent: 'Never answers',
} as const;

type Kind = keyof typeof kinds;
let current: Kind = 'none';

const control = (method: string, path: string, body?: object) =>
  fetch(`/__control${path}`, {
    method,
    headers: { 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  });

/** What goes wrong in the stand-in backend, for every request until another choice. */
export const trouble = {
  kinds,
  current: () => current,
  async make(kind: Kind) {
    current = kind;
    await control('DELETE', '/faults');
    if (kind !== 'none') await control('POST', '/faults', { kind, delayMs: 3000 });
  },
  async reset() {
    current = 'none';
    await control('POST', '/reset');
  },
};
