import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useOnceInFront } from '../../chrome/screen/screenEvents';
import { useIsInFront } from '../../design/screenRoleContext';
import { useOnEvent } from '../../core/state/event';
import { useToast } from '../../design/toast/ToastProvider';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { memberBlocked } from '../model/client/relationships';
import type { ThreadState } from './threadPages';

/** Takes the block back and says so; true once it is lifted. */
export type UndoBlock = () => Promise<boolean>;

/** Nobody stays in a thread whose author they have just blocked. They can change their mind. */
export function useAuthorBlocked({
  locale,
  thread,
  onLeave,
  onReturn,
}: {
  locale: LocaleCode;
  thread: ThreadState;
  onLeave?: () => void;
  /** Opens the thread that was left. */
  onReturn?: () => void;
}) {
  const toast = useToast();
  const [undo, setUndo] = useState<{ run: UndoBlock } | null>(null);
  const [busy, setBusy] = useState(false);

  const hasLeft = useRef(false);
  const leave = () => {
    if (!hasLeft.current) onLeave?.();
    hasLeft.current = true;
  };

  // Told of every block. Whoever has gone on meanwhile, as to the author's own page, finds the way back leading past
  // what is gone.
  const isInFront = useIsInFront();
  const [isBlockedElsewhere, setBlockedElsewhere] = useState(false);
  useOnEvent(memberBlocked, (isTheirs) => {
    if (!isTheirs(thread.held?.post.author)) return;
    if (isInFront()) leave();
    else setBlockedElsewhere(true);
  });
  const leaveOnceInFront = useEffectEvent(useOnceInFront(leave));
  const isGone = isBlockedElsewhere && thread.isMissing;
  useEffect(() => {
    if (isGone) leaveOnceInFront();
  }, [isGone]);

  return {
    isBlocked: undo !== null,
    busy,
    onBlocked(run: UndoBlock) {
      const said = t(locale, 'settings.relationships.block.done');
      if (!onLeave) {
        announce(said);
        setUndo({ run });
        return;
      }
      const takeBack = async () => {
        if ((await run()) && hasLeft.current) onReturn?.();
      };
      toast.show(said, {
        tone: 'success',
        action: { label: t(locale, 'common.undo'), onPress: () => void takeBack() },
      });
    },
    async takeBack() {
      if (!undo || busy) return;
      setBusy(true);
      const isLifted = await undo.run();
      setBusy(false);
      if (isLifted) setUndo(null);
    },
  };
}
