import { Hono, type Context } from 'hono';

import { PLACEMENT_KEYS } from '../src/ads/placements';
import { oneOf } from '../src/core/narrow';
import { conditions } from './auth/conditions';
import { creditReward, requireDeviceToken } from './downloadDevices';
import { signedInMember } from './members';
import { Refusal } from './refusal';
import { jsonBody } from './requests';
import { resettable } from './state';

const KINDS = ['DOWNLOAD', 'DOWNLOAD_BONUS'] as const;
const NONCE_LIFE_MS = 10 * 60_000;

type Reward = {
  kind: (typeof KINDS)[number];
  owner: string;
  expiresAt: number;
  state: 'PENDING' | 'APPLIED' | 'CAPPED';
  asked: boolean;
};

const rewards = resettable(() => new Map<string, Reward>());

export const ads = new Hono()
  .get('/app/ads-config', (c) => {
    if (signedInMember(c)) throw new Refusal(400, 'This request goes without the session');
    if (c.req.query('app') !== 'lumora') throw new Refusal(400, 'app must be lumora');
    const placements = Object.fromEntries(PLACEMENT_KEYS.lumora.map((key) => [key, true]));
    return c.json({
      enabled: true,
      placements,
      sessionTransferOffer: conditions.current.transferOffered,
      sessionTransferTarget: c.req.header('X-Tavorin-App-Package') ?? null,
    });
  })
  .post('/ads/rewarded/nonce', async (c) => {
    const kind = oneOf(KINDS, (await jsonBody(c)).kind);
    if (!kind) throw new Refusal(400, `kind must be one of ${KINDS.join(', ')}`);
    const nonce = crypto.randomUUID();
    const expiresAt = Date.now() + NONCE_LIFE_MS;
    rewards.current.set(nonce, { kind, owner: rewardOwner(c), expiresAt, state: 'PENDING', asked: false });
    return c.json({ nonce, expiresAt: new Date(expiresAt).toISOString() });
  })
  .get('/ads/rewarded/status', (c) => {
    const reward = rewards.current.get(c.req.query('nonce') ?? '');
    if (!reward || reward.owner !== rewardOwner(c)) throw new Refusal(404, 'Nobody was promised this reward');
    return c.json({ state: nextState(reward) });
  });

/** Whom a reward is credited to. */
function rewardOwner(c: Context): string {
  const device = c.req.header('X-Tavorin-Device-Id');
  if (device) return requireDeviceToken(device);
  const member = signedInMember(c);
  if (!member) throw new Refusal(400, 'A reward needs a download device or a member');
  return member.userId;
}

/** The app asks only after its ad was watched, and the network's word arrives a moment after that. */
function nextState(reward: Reward): Reward['state'] | 'EXPIRED' {
  if (reward.state !== 'PENDING') return reward.state;
  if (Date.now() >= reward.expiresAt) return 'EXPIRED';
  if (reward.asked) reward.state = creditReward(reward.owner, reward.kind) ? 'APPLIED' : 'CAPPED';
  reward.asked = true;
  return reward.state;
}
