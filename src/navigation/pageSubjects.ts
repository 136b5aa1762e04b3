import { toBareCatalogRef } from '../core/catalogRefs';
import { fields } from '../core/narrow';

/**
 * For a link, and for a way up, the router takes any open page of the same route: the page of one film would get the
 * address of another, and go on showing the first. Here a link opens a new page with all others behind it, unless the
 * one in front is about the same thing, and a way up leads only to a page about the right one.
 */

type Move = { type: string; payload?: object };
type Page = { params?: object };

const stacks: typeof import('expo-router/build/layouts/StackClient') = require('expo-router/build/layouts/StackClient');
/** A copy, since the bundler would read a single function of the router's anew at each use, and find ours. */
const own = { ...stacks };

function stackRouterOverride(original: Parameters<typeof own.stackRouterOverride<Move>>[0]) {
  const router = { ...original, ...own.stackRouterOverride(original) };
  const getStateForAction: typeof router.getStateForAction = (state, move, options) => {
    const target: { name?: string; pop?: boolean } & Page = { ...move.payload };
    // Presses inside the app open new pages by themselves.
    const isLink = move.type === 'NAVIGATE' && target.pop === true;
    const route = target.name ?? '';
    const names = isLink || move.type === 'POP_TO' ? namesOfSubject(route) : [];
    if (names.length === 0) return router.getStateForAction(state, move, options);

    const getId = ({ params }: Page) =>
      JSON.stringify(names.map((name) => withoutSlug(fields(params)?.[name])));
    const front = state.routes[state.index];
    if (isLink && !(front?.name === route && getId(front) === getId(target)))
      return router.getStateForAction(state, { ...move, type: 'PUSH' }, options);
    return router.getStateForAction(state, move, { ...options, routeGetIdList: { [route]: getId } });
  };
  return { ...router, getStateForAction };
}

Object.assign(stacks, { stackRouterOverride });

/** The parameters that say what a page is about. All others say how it begins. */
function namesOfSubject(route: string): string[] {
  if (route.endsWith('report')) return ['ref', 'reference'];
  const inPath = [...route.matchAll(/\[(\w+)\]/g)].map(([, name = '']) => name);
  return inPath.filter((name) => name !== 'locale');
}

function withoutSlug(value: unknown): unknown {
  return typeof value === 'string' ? (toBareCatalogRef(value) ?? value) : value;
}
