import { useEffect, useState } from 'react';

import { logger } from '../../core/logger';
import { asyncStore } from '../../device/asyncStore';
import { communityIntroStore } from '../communityStorage';

const LOG = 'CommunityFeedScreen';
/** Where earlier versions kept it. */
const OLD_KEY = 'tavorin:community:intro-dismissed';

/** Whether the introduction was seen on this phone; null until that is known. */
export function useIntroSeen(): [seen: boolean | null, markSeen: () => void] {
  const [seen, setSeen] = useState(() =>
    communityIntroStore.seen() || communityIntroStore.migrated() ? communityIntroStore.seen() : null,
  );
  const isUnknown = seen === null;
  useEffect(() => {
    if (!isUnknown) return;
    let isWanted = true;
    void takeOverOldFlag().then(() => {
      if (isWanted) setSeen(communityIntroStore.seen());
    });
    return () => {
      isWanted = false;
    };
  }, [isUnknown]);
  return [
    seen,
    () => {
      communityIntroStore.markSeen();
      setSeen(true);
    },
  ];
}

async function takeOverOldFlag(): Promise<void> {
  try {
    if ((await asyncStore.getItem(OLD_KEY)) === '1') communityIntroStore.markSeen();
    await asyncStore
      .removeItem(OLD_KEY)
      .catch((error) => logger.warn(LOG, 'the old intro flag could not be removed', error));
  } catch (error) {
    logger.warn(LOG, 'the old intro flag is unreadable', error);
  }
  communityIntroStore.markMigrated();
}
