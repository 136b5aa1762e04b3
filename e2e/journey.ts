import { test as base } from '@playwright/test';
import { resolve } from 'node:path';

import { startServer } from '../backend/server';
import { webApp } from '../backend/webApp';

/** Each worker has a backend of its own, so journeys side by side never see each other's changes. */
export const test = base.extend<object, { origin: string }>({
  origin: [
    async ({}, provide) => {
      const server = await startServer({ port: 4100, app: webApp(resolve(__dirname, '../build/web')) });
      await provide(server.url);
      server.stop();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ origin }, provide) => provide(origin),
});

export { expect } from '@playwright/test';
