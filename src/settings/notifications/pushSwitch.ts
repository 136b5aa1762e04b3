/*
 * Reads whether push is on for this phone and turns it on or off. The state is read at the start,
 * replaced by the result of each turn, and read again when the app comes to the front after a
 * denial. Failures go to the caller through `report`, which also gets `null` after a success.
 */
import { useEffect, useEffectEvent } from 'react';

import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { useRead } from '../../core/state/useRead';
import { onAppActive } from '../../device/appState';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { disablePush, enablePush, readPushState, type PushState } from '../../push/registration';

/** Whether this phone gets the member's messages, and the way to change that. */
export function usePushSwitch(locale: LocaleCode, report: (failure: unknown) => void) {
  const userId = useAuth().user?.userId;
  const read = useRead('push state', readState);
  // Takes the state as it is now, not the one wished for: 'on' leads to disabling, and anything
  // else to enabling.
  const turn = useWrite(
    t(locale, 'settings.preferences.field.notificationsPush'),
    (state: PushState) =>
      state.kind === 'on' ? disablePush(state.deviceId, userId, { locale }) : enablePush(userId, { locale }),
    {
      onDone(state) {
        read.setValue(state);
        report(null);
      },
      onFailed(failure) {
        // A forced action is something the member still has to do, so it is logged as a warning
        // and not as an error. Both kinds are reported.
        if (failure instanceof ApiError && failure.forcedActionCode)
          logger.warn('Push', 'push registration refused: a forced action is owed', failure);
        else logger.error('Push', 'push registration failed', failure, { userImpact: 'shown' });
        report(failure);
      },
    },
  );
  // Whoever was told to allow messages in the phone's settings comes back from there.
  const lookAgain = useEffectEvent(() => {
    // As an effect event this sees the latest state, although the effect below subscribes just
    // once.
    if (read.value?.kind === 'denied') read.pull();
  });
  useEffect(() => onAppActive(() => lookAgain()), []);

  const state = read.value;
  return {
    state,
    busy: turn.busy,
    turn: () => {
      if (state) turn.run(state);
    },
  };
}

/**
 * Never rejects: a state that can't be read becomes 'unavailable', which the screen shows as a
 * plain row.
 */
async function readState(): Promise<PushState> {
  try {
    return await readPushState();
  } catch (failure) {
    logger.warn('Push', 'push state unreadable', failure);
    return { kind: 'unavailable' };
  }
}
