import {
  router as globalRouter,
  useNavigationContainerRef,
  useRouter,
  type ImperativeRouter,
} from 'expo-router';
import { store } from 'expo-router/build/global-state/store';
import { useLayoutEffect } from 'react';

import { logger } from '../core/logger';

/**
 * Moves that any code may ask for, inside a screen or outside one. Until a root is mounted and shows its first real
 * screen, the last move is held and then replayed, so that a press or a link in that window isn't lost.
 */

export const HELD_MOVE_TTL_MS = 2_000;

type Container = ReturnType<typeof useNavigationContainerRef>;
type Binding = { router: ImperativeRouter; container: Container | null };
type MoveMethod = 'push' | 'replace' | 'navigate' | 'dismissTo' | 'back';
type HeldMove = { method: MoveMethod; run: (router: ImperativeRouter) => void; at: number };

const bindings: Binding[] = [];
let held: HeldMove | null = null;

const NO_NAVIGATOR = ['imperative router is unavailable', 'navigate before mounting the root layout'];

function isNoNavigator(error: unknown): boolean {
  if (!(error instanceof Error)) return false;
  const message = error.message.toLowerCase();
  return NO_NAVIGATOR.some((fragment) => message.includes(fragment));
}

/** The router takes moves before the root has a stack, and then opens the page with nothing beneath it. */
function assertRootHasStack(): void {
  const container: Container | undefined = store.navigationRef;
  if (!container) return;
  if (!container.isReady() || isRootEmpty(container.getRootState()))
    throw new Error('Attempted to navigate before mounting the Root Layout component.');
}

function move(
  method: MoveMethod,
  run: (router: ImperativeRouter) => void,
  whenUnbound: (error: unknown) => void,
) {
  try {
    assertRootHasStack();
    run(globalRouter);
    held = null;
  } catch (error) {
    if (!isNoNavigator(error)) throw error;
    const binding = bindings.at(-1);
    if (!binding) return whenUnbound(error);
    held = null;
    logger.warn('Navigation', 'global router unbound; used the mounted root', { method });
    run(binding.router);
  }
}

function setParams(
  params: Parameters<ImperativeRouter['setParams']>[0],
  whenUnbound: (error: unknown) => void,
) {
  try {
    globalRouter.setParams(params);
  } catch (error) {
    if (!isNoNavigator(error)) throw error;
    const binding = bindings.at(-1);
    if (!binding?.container?.isReady()) return whenUnbound(error);
    logger.warn('Navigation', 'global router unbound; used the mounted root', { method: 'setParams' });
    binding.router.setParams(params ?? {});
  }
}

function canGoBack(): boolean {
  const container = bindings.at(-1)?.container;
  if (container) return container.isReady() && container.canGoBack();
  try {
    return globalRouter.canGoBack();
  } catch (error) {
    if (isNoNavigator(error)) return false;
    throw error;
  }
}

type Unbound = {
  move(method: MoveMethod, run: HeldMove['run'], error: unknown): void;
  params(error: unknown): void;
};

function routerWith(unbound: Unbound) {
  const run = (method: MoveMethod, act: HeldMove['run']) =>
    move(method, act, (error) => unbound.move(method, act, error));
  return {
    push: (...args: Parameters<ImperativeRouter['push']>) => run('push', (router) => router.push(...args)),
    replace: (...args: Parameters<ImperativeRouter['replace']>) =>
      run('replace', (router) => router.replace(...args)),
    navigate: (...args: Parameters<ImperativeRouter['navigate']>) =>
      run('navigate', (router) => router.navigate(...args)),
    dismissTo: (...args: Parameters<ImperativeRouter['dismissTo']>) =>
      run('dismissTo', (router) => router.dismissTo(...args)),
    back: () => run('back', (router) => router.back()),
    canGoBack,
    setParams: (params: Parameters<ImperativeRouter['setParams']>[0]) => setParams(params, unbound.params),
  };
}

export const appRouter = routerWith({
  move(method, run) {
    held = { method, run, at: Date.now() };
    logger.warn('Navigation', 'router unavailable; move held for the next root', { method });
  },
  params() {
    logger.warn('Navigation', 'router unavailable; move dropped', { method: 'setParams' });
  },
});

/** The same moves for a caller that has another way out when no root can take them. */
export const appRouterOrThrow = routerWith({
  move(_method, _run, error) {
    held = null;
    throw error;
  },
  params(error) {
    throw error;
  },
});

type RouteState = { index?: number; routes: { name: string; state?: unknown }[] };

function isRouteState(value: unknown): value is RouteState {
  return typeof value === 'object' && value !== null && 'routes' in value && Array.isArray(value.routes);
}

/** The router's own root is there before its stack, and until then tells nothing of the page that it will open. */
export function isRootEmpty(state: unknown): boolean {
  const [root] = isRouteState(state) ? state.routes : [];
  return root?.name === '__root' && root.state === undefined;
}

/** Whether the root has left its index, which only redirects, for a screen that can take a move. */
function showsRealScreen(state: unknown): boolean {
  if (!isRouteState(state)) return false;
  const route = state.routes[state.index ?? state.routes.length - 1];
  if (!route || route.name === 'index') return false;
  return route.name === '__root' ? showsRealScreen(route.state) : true;
}

function replay(binding: Binding): void {
  const taken = held;
  held = null;
  if (!taken) return;
  const { method } = taken;
  if (Date.now() - taken.at > HELD_MOVE_TTL_MS) {
    logger.warn('Navigation', 'held move too old; dropped', { method });
    return;
  }
  logger.warn('Navigation', 'held move replayed on the new root', { method });
  taken.run(binding.router);
}

/** Mounted once beside the root stack: offers this root to `appRouter`. */
export function RouterBinding() {
  const router = useRouter();
  const container = useRootNavigationContainer();

  useLayoutEffect(() => {
    const binding: Binding = { router, container };
    bindings.push(binding);
    const rootState = () => (container.isReady() ? container.getRootState() : undefined);

    let stop = () => {};
    if (held) {
      if (showsRealScreen(rootState())) replay(binding);
      else {
        stop = container.addListener('state', () => {
          if (!showsRealScreen(rootState())) return;
          stop();
          replay(binding);
        });
      }
    }
    return () => {
      stop();
      bindings.splice(bindings.lastIndexOf(binding), 1);
    };
  }, [router, container]);

  return null;
}

export function useRootNavigationContainer(): Container {
  return useNavigationContainerRef();
}
