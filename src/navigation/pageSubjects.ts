import { toBareCatalogRef } from '../core/catalogRefs';
import { fields, text, type Fields } from '../core/narrow';

/**
 * A link, or a way up, leads back to a page that is open already. The router takes the last page of the same route for
 * it: the page of one film would get the address of another, and go on showing the first. Here it has to be a page about
 * the same thing, too. Otherwise there is a new page, with the others behind it.
 */

type Move = { type: string; payload?: object };

const stacks: typeof import('expo-router/build/layouts/StackClient') = require('expo-router/build/layouts/StackClient');
/** A copy, since the bundler would read a single function of the router's anew at each use, and find ours. */
const own = { ...stacks };

function stackRouterOverride<M extends Move>(original: Parameters<typeof own.stackRouterOverride<M>>[0]) {
  const router = { ...original, ...own.stackRouterOverride(original) };
  const getStateForAction: typeof router.getStateForAction = (state, move, options) => {
    const route = routeLedBackTo(move);
    const routeGetIdList = route === undefined ? options.routeGetIdList : { [route]: subjectOn(route) };
    return router.getStateForAction(state, move, { ...options, routeGetIdList });
  };
  return { ...router, getStateForAction };
}

Object.assign(stacks, { stackRouterOverride });

/** Not a layout: what lies below one is for its own stack to find. */
function routeLedBackTo({ type, payload }: Move): string | undefined {
  const { name, pop, params } = fields(payload) ?? {};
  const leadsBack = type === 'POP_TO' || (type === 'NAVIGATE' && pop === true);
  return leadsBack && fields(params)?.screen === undefined ? text(name) : undefined;
}

/** What a page is about stands in its path; only reports have it in the query. All else says how the page begins. */
function subjectOn(route: string) {
  const names = [...route.matchAll(/\[(\w+)\]/g)].map(([, name = '']) => name);
  return ({ params = {} }: { params?: Fields }) =>
    JSON.stringify([...names, 'ref', 'reference'].map((name) => withoutSlug(params[name])));
}

function withoutSlug(value: unknown): unknown {
  return typeof value === 'string' ? (toBareCatalogRef(value) ?? value) : value;
}
