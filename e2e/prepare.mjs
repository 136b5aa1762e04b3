import { ensureChromium, ensureWebBuild } from '../tools/workshop.mjs';

/** Before any journey, also one that runs alone: it has to meet the app as it is now. */
export default async function prepare() {
  const chromium = await ensureChromium();
  if (!chromium)
    throw new Error('The journeys need a browser: install chromium, or name one in CHROMIUM_PATH.');
  process.env.CHROMIUM_PATH = chromium;
  await ensureWebBuild();
}
