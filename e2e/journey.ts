import { expect, test as base } from '@playwright/test';
import { resolve } from 'node:path';

import { startServer } from '../backend/server';
import { webApp } from '../backend/webApp';

/**
 * Each worker has a backend of its own, and each journey finds it fresh. An error that the app lets fall through fails
 * the journey that saw it.
 */
export const test = base.extend<{ sound: void }, { origin: string }>({
  origin: [
    async ({}, provide) => {
      const server = await startServer({ port: 4100, app: webApp(resolve(__dirname, '../build/web')) });
      await provide(server.url);
      server.stop();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ origin }, provide) => provide(origin),
  sound: [
    async ({ origin, page }, provide) => {
      await fetch(`${origin}/__control/reset`, { method: 'POST' });
      const errors: Error[] = [];
      page.on('pageerror', (error) => errors.push(error));
      await provide();
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };
