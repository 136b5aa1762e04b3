import { toBareCatalogRef } from '../core/catalogRefs';
import { fields } from '../core/narrow';
import { replaceIn } from './replaceIn';

/**
 * For a way back, the router takes any open page of the same route: the page of one film would get the address of
 * another, and go on showing the first. Here it leads only to a page about the right one.
 */

type Page = { params?: object };

const stacks: typeof import('expo-router/build/layouts/StackClient') = require('expo-router/build/layouts/StackClient');

replaceIn(stacks, (own) => ({
  stackRouterOverride(original) {
    const router = { ...original, ...own.stackRouterOverride(original) };
    const getStateForAction: typeof router.getStateForAction = (state, move, options) => {
      const target: { name?: string; pop?: boolean } & Page = { ...move.payload };
      const route = target.name ?? '';
      const isWayBack = move.type === 'POP_TO' || target.pop === true;
      if (!isWayBack || namesOfSubject(route).length === 0)
        return router.getStateForAction(state, move, options);
      const getId = ({ params }: Page) => subjectOf(route, params);
      return router.getStateForAction(state, move, { ...options, routeGetIdList: { [route]: getId } });
    };
    return { ...router, getStateForAction };
  },
}));

/** A page that is open twice has the same name in both places. */
export function pageName(route: string, params: object | undefined): string {
  return `${route} ${subjectOf(route, params)}`;
}

function subjectOf(route: string, params: object | undefined): string {
  return JSON.stringify(namesOfSubject(route).map((name) => withoutSlug(fields(params)?.[name])));
}

/** The parameters that say what a page is about. All others say how it begins. */
function namesOfSubject(route: string): string[] {
  if (route.endsWith('report')) return ['ref', 'reference'];
  if (route.endsWith('guidelines')) return ['section'];
  const inPath = [...route.matchAll(/\[(\w+)\]/g)].map(([, name = '']) => name);
  return inPath.filter((name) => name !== 'locale');
}

function withoutSlug(value: unknown): unknown {
  return typeof value === 'string' ? (toBareCatalogRef(value) ?? value) : value;
}
