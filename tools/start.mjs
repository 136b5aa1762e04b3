/** `npm start`: from a fresh clone to the app on a simulated phone in the browser. */
import { createRequire } from 'node:module';

import { ensurePackages, ensureWebBuild, webBuild } from './workshop.mjs';

await ensurePackages();
await ensureWebBuild();

const require = createRequire(import.meta.url);
require('tsx/cjs'); // From here on TypeScript loads as it is.
const { startServer } = require('../backend/server.ts');
const { webApp } = require('../backend/webApp.ts');

const { url } = await startServer({ port: Number(process.env.PORT) || 3000, app: webApp(webBuild) });
console.log(`\nLumora runs at ${url}\n`);
