/** One named part of the browser's storage. Each part lists its own keys only, as a phone's stores do. */
export function openBrowserStorage(name: string) {
  const prefix = `${encodeURIComponent(name)}/`;
  return {
    get: (key: string) => localStorage.getItem(prefix + key),
    set: (key: string, value: string) => localStorage.setItem(prefix + key, value),
    remove: (key: string) => localStorage.removeItem(prefix + key),
    keys: () =>
      Object.keys(localStorage)
        .filter((key) => key.startsWith(prefix))
        .map((key) => key.slice(prefix.length)),
  };
}
