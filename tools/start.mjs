/**
 * `npm start`: from a fresh clone to the app on a simulated phone in the browser.
 * `npm run dev` (`--dev`): the same, and a change of the sources shows at once.
 */
import { watch } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';

import { bin, ensurePackages, ensureWebBuild, phoneBuild, root, webBuild } from './workshop.mjs';

const port = Number(process.env.PORT) || 3000;
const require = createRequire(import.meta.url);

await ensurePackages();
require('tsx/cjs'); // From here on TypeScript loads as it is.
const { startServer } = require('../backend/server.ts');

const { url } = await (process.argv.includes('--dev') ? develop() : show());
console.log(`\nLumora runs at ${url}\n`);

async function show() {
  await ensureWebBuild();
  const { webApp } = require('../backend/webApp.ts');
  return startServer({ port, app: webApp(webBuild) });
}

async function develop() {
  const { startMetro } = require('./metro.ts');
  const metro = await startMetro(bin('expo'), phoneBuild);
  let { backend } = require('../backend/app.ts');
  watch(join(root, 'backend'), { recursive: true }, () => {
    try {
      backend = loadedAnew('../backend/app.ts').backend;
    } catch (error) {
      console.error(error);
    }
  });
  const running = await startServer({ port, app: metro.app, api: (request) => backend.fetch(request) });
  metro.passSockets(running.server);
  return running;
}

/** The project's own modules are forgotten first; the packages stay. */
function loadedAnew(file) {
  for (const path of Object.keys(require.cache)) {
    if (path.startsWith(root) && !path.includes('node_modules')) delete require.cache[path];
  }
  return require(file);
}
