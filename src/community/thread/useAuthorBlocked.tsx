import { useState } from 'react';

import { useToast } from '../../design/toast/ToastProvider';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Takes the block back and says so; true once it is lifted. */
export type UndoBlock = () => Promise<boolean>;

/** Nobody stays in a thread whose author they have just blocked. They can change their mind. */
export function useAuthorBlocked({
  locale,
  onLeave,
  onReturn,
  onUnblocked,
}: {
  locale: LocaleCode;
  onLeave?: () => void;
  /** Opens the thread that was left. */
  onReturn?: () => void;
  onUnblocked: () => void;
}) {
  const toast = useToast();
  const [undo, setUndo] = useState<{ run: UndoBlock } | null>(null);
  const [busy, setBusy] = useState(false);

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
      onLeave();
    },
    async takeBack() {
      if (!undo || busy) return;
      setBusy(true);
      const isLifted = await undo.run();
      setBusy(false);
      if (!isLifted) return;
      setUndo(null);
      onUnblocked();
    },
  };
}
