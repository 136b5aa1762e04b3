type Paths = Partial<Record<number, string>> | null;
type ImportLater = (id: number, paths: Paths) => Promise<unknown>;
declare const globalThis: { __loadBundleAsync: (path: string) => Promise<void> };

const importModule: ImportLater = require('expo/internal/async-require-module');

/** The texts of a language stand by themselves. */
const TEXTS = /\/\w\w(-\w\w)?-[0-9a-f]+\.js$/;

/** A phone has every script on board. */
const shared =
  process.env.EXPO_OS === 'web' ? document.getElementById('shared-script')?.getAttribute('href') : null;
let arrival: Promise<void> | null = null;

async function sharedScript(path: string): Promise<void> {
  arrival ??= globalThis.__loadBundleAsync(path);
  try {
    await arrival;
  } catch (error) {
    // Whoever tries again asks anew.
    arrival = null;
    throw error;
  }
}

/**
 * The bundler calls this for each `import()`. What several later scripts share has to run before the first of them, and
 * would only hold up the first screen. A module without a script of its own may lie in it too.
 */
const importLater: ImportLater = async (id, paths) => {
  if (shared && !TEXTS.test(paths?.[id] ?? '')) await sharedScript(shared);
  return importModule(id, paths);
};

module.exports = importLater;
