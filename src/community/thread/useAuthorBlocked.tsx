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

  // On the author's own page, which was opened from here: the way back leads past what is gone. Where it was faster
  // than the answer, the thread is in front by then.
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
        if (await run()) onReturn?.();
      };
      toast.show(said, {
        tone: 'success',
        action: { label: t(locale, 'common.undo'), onPress: () => void takeBack() },
      });
      leave();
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
