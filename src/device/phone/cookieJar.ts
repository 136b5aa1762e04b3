let wanted = { origin: '', name: '', paths: new Set<string>() };
let captured: string | null = null;

/** The phone's own cookie jar: of all cookies it keeps one, and only from answers that start a session. */
export const phoneCookieJar = {
  configure(origin: string, name: string, paths: readonly string[]) {
    wanted = { origin, name, paths: new Set(paths) };
  },
  /** Takes an answer's `Set-Cookie` text. */
  keep(url: string, setCookie: string) {
    const { origin, pathname } = new URL(url);
    const [pair = ''] = setCookie.split(';');
    const equals = pair.indexOf('=');
    if (
      origin !== wanted.origin ||
      !wanted.paths.has(pathname) ||
      pair.slice(0, equals).trim() !== wanted.name
    )
      return;
    captured = pair.slice(equals + 1).trim() || null;
  },
  read: () => captured,
  clear() {
    captured = null;
  },
};
