import { createEvent } from '../core/state/event';
import { createFastStorage } from '../core/state/fastStorage';

/** What the community keeps on this phone: a few flags, drafts, and which links have been followed. */
export const communityStorage = createFastStorage('tavorin.community', 'CommunityStorage', {
  carriesOver: true,
});

const SET = '1';
const isSet = (key: string) => communityStorage.read(key) === SET;
const set = (key: string) => communityStorage.write(key, SET);

/** Whether the introduction was seen, and whether an earlier version's answer to that was looked up. */
export const communityIntroStore = {
  seen: () => isSet('intro-seen'),
  markSeen: () => set('intro-seen'),
  migrated: () => isSet('intro-migrated'),
  markMigrated: () => set('intro-migrated'),
};

const ageGatePassed = createEvent();

/** Whether a guest on this phone has confirmed to be old enough. */
export const communityAgeGateStore = {
  passed: () => isSet('age-gate-passed'),
  markPassed() {
    set('age-gate-passed');
    ageGatePassed.tell();
  },
  subscribe: ageGatePassed.listen,
};

/** Whether a member was asked to turn on notifications. */
export const communityPushAskStore = {
  asked: (memberId: string) => isSet(`push-asked:${memberId}`),
  markAsked: (memberId: string) => set(`push-asked:${memberId}`),
};
