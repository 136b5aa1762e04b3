/** One named part of the browser's storage. Each part lists its own keys only, as a phone's stores do. */
export function openBrowserStorage(name: string, area: Storage = localStorage) {
  const prefix = `${encodeURIComponent(name)}/`;
  return {
    get: (key: string) => area.getItem(prefix + key),
    set: (key: string, value: string) => area.setItem(prefix + key, value),
    remove: (key: string) => area.removeItem(prefix + key),
    keys: () =>
      Object.keys(area)
        .filter((key) => key.startsWith(prefix))
        .map((key) => key.slice(prefix.length)),
  };
}
