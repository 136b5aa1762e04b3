/*
 * Gathers the route groups into two apps: auth for what members call, and authSwitches for what
 * sets the conditions they meet.
 */
import { Hono } from 'hono';

import { accountLinks } from './accountLinks';
import { accountSwitches } from './conditions';
import { gates } from './gates';
import { messageSwitches } from './messages';
import { preferences } from './preferences';
import { providers } from './providers';
import { session, sessionSwitches } from './session';
import { signIn } from './signIn';
import { usernames } from './usernames';

/** Everything about who somebody is here. */
export const auth = new Hono();
// Parts such as preferences and signIn spell out their full paths, so mounting at the root adds no
// prefix.
for (const part of [accountLinks, gates, preferences, providers, session, signIn, usernames])
  auth.route('/', part);

export const authSwitches = new Hono();
for (const part of [accountSwitches, messageSwitches, sessionSwitches]) authSwitches.route('/', part);
