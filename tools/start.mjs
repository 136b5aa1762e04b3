/** `npm start`: from a fresh clone to the app on a simulated phone in the browser. */
import { ensurePackages, ensureWebBuild, webBuild } from './workshop.mjs';

await ensurePackages();
await ensureWebBuild();

const { tsImport } = await import('tsx/esm/api');
const { startServer } = await tsImport('../backend/server.ts', import.meta.url);
const { url } = await startServer({ port: Number(process.env.PORT) || 3000, webFolder: webBuild });
console.log(`\nLumora runs at ${url}\n`);
