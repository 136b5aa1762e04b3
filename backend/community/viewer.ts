/*
 * Gathers a request's locale, origin and signed-in member into the one value that record builders
 * take.
 */
import type { Context } from 'hono';

import { originOf } from '../catalogue/reader';
import { signedInMember } from '../members';
import { language } from '../requests';
import type { Viewer } from './records';

export function viewerOf(c: Context): Viewer {
  return { locale: language(c), origin: originOf(c), member: signedInMember(c) };
}
