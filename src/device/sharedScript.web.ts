type LoadScript = (path: string) => Promise<void>;

/** The texts of a language stand by themselves. */
const TEXTS = /\/\w\w(-\w\w)?-[0-9a-f]+\.js$/;

const shared = document.getElementById('shared-script')?.getAttribute('href');

/** What several later scripts share has to run before the first of them, and would only hold up the first screen. */
function afterShared(load: LoadScript, sharedPath: string): LoadScript {
  let arrival: Promise<void> | null = null;
  return async (path) => {
    if (!TEXTS.test(path)) {
      arrival ??= load(sharedPath);
      try {
        await arrival;
      } catch (error) {
        // Whoever tries again asks anew.
        arrival = null;
        throw error;
      }
    }
    return load(path);
  };
}

if (shared) {
  let load: LoadScript | undefined;
  // The bundler's own code sets this a little later, and asks for it whenever a script is to come.
  Object.defineProperty(globalThis, '__loadBundleAsync', {
    get: () => load,
    set(given: LoadScript) {
      load = afterShared(given, shared);
    },
  });
}

export {};
