/*
 * Rewrites the `locale` param throughout the root navigation state and hands the result to the
 * navigator as one reset. Where the navigator isn't ready, the language is kept and a state
 * listener makes the move later. The rewriting functions below change nothing in place and return
 * their very input when nothing differs; `relocale` relies on that identity to skip a needless
 * reset.
 */
import { useEffect, useMemo } from 'react';

import { logger } from '../core/logger';
import { fields, text } from '../core/narrow';
import { normalizeLocale, type LocaleCode } from '../i18n/locales';
import { isRootEmpty, useRootNavigationContainer } from '../navigation/routerBinding';

type Route = { params?: object; state?: State };
type State = { routes: readonly Route[]; preloadedRoutes?: readonly Route[] };

type Container = Pick<
  ReturnType<typeof useRootNavigationContainer>,
  'isReady' | 'getRootState' | 'dispatch' | 'addListener'
>;

/** Moves every open screen to another language, without closing any. */
export function useRelocaleRoutes(): (locale: LocaleCode) => void {
  const container = useRootNavigationContainer();
  // The memo keeps one waiting language and one listener for each container; the effect below
  // drops both when the container changes or the component unmounts.
  const { relocale, stop } = useMemo(() => createRelocale(container), [container]);
  useEffect(() => stop, [stop]);
  return relocale;
}

function createRelocale(container: Container) {
  let waiting: LocaleCode | null = null;
  let stopWaiting: (() => void) | null = null;
  const trace = (message: string) => logger.trace('Relocale', message);

  /** A reset of an empty root would lose the page that it is about to open. */
  const isReady = () => container.isReady() && !isRootEmpty(container.getRootState());

  function relocale(locale: LocaleCode): void {
    if (!isReady()) {
      trace('the navigator is not ready; the move waits for it');
      // A later call overwrites the language, so the last one asked for wins, while `??=` below
      // keeps a single listener however many calls come.
      waiting = locale;
      stopWaiting ??= container.addListener('state', moveOnceReady);
      return;
    }
    const state = container.getRootState();
    const moved = relocaleNavigationState(state, locale);
    if (moved === state) {
      trace('every mounted route already carried the language; nothing moved');
      return;
    }
    trace('the mounted routes moved to the new language');
    // Only params and nested states were replaced, so the routes keep their keys and the navigator
    // takes them for the same screens.
    container.dispatch({ type: 'RESET', payload: moved });
  }

  function moveOnceReady(): void {
    if (!isReady()) return;
    // Read before `stop`, which clears it. The listener has to go before the move, because the
    // reset changes the state too.
    const locale = waiting;
    stop();
    trace('the navigator became ready; running the move that waited');
    if (locale) relocale(locale);
  }

  function stop(): void {
    stopWaiting?.();
    // Cleared so that the `??=` in `relocale` can subscribe again the next time a move has to
    // wait.
    stopWaiting = null;
    waiting = null;
  }

  return { relocale, stop };
}

/** The same state where nothing has to change, so that callers can compare. */
export function relocaleNavigationState<S extends State>(state: S, locale: LocaleCode): S {
  if (!Array.isArray(fields(state)?.routes)) return state;
  const routes = relocaleRoutes(state.routes, locale);
  const preloadedRoutes = state.preloadedRoutes && relocaleRoutes(state.preloadedRoutes, locale);
  if (routes === state.routes && preloadedRoutes === state.preloadedRoutes) return state;
  return { ...state, routes, ...(preloadedRoutes && { preloadedRoutes }) };
}

function relocaleRoutes(routes: readonly Route[], locale: LocaleCode): readonly Route[] {
  const moved = routes.map((route) => {
    const params = relocaleParams(route.params, locale);
    const state = route.state && relocaleNavigationState(route.state, locale);
    if (params === route.params && state === route.state) return route;
    return { ...route, params, ...(state && { state }) };
  });
  // `map` builds a new array even when each route came back as it was, so the old array is
  // returned then to keep the comparison by identity working up the tree.
  return moved.some((route, at) => route !== routes[at]) ? moved : routes;
}

/** A language that nobody knows stays as it is: its screen says that there is no such page. */
export function relocaleParams(params: object | undefined, locale: LocaleCode): object | undefined {
  const { locale: own, params: nested } = fields(params) ?? {};
  // With `de` wanted, `de-AT` differs and is a known language, so it is replaced; `xx` normalizes
  // to null and stays. Nested params are still moved in either case.
  const isOther = own !== locale && normalizeLocale(text(own)) !== null;
  const movedNested = fields(nested) && relocaleParams(fields(nested), locale);
  if (!isOther && movedNested === fields(nested)) return params;
  return { ...params, ...(isOther && { locale }), ...(movedNested && { params: movedNested }) };
}
