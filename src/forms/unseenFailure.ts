import { useLayoutEffect, useRef } from 'react';

import { useIsInFront } from '../design/screenRoleContext';
import { useToast } from '../design/toast/ToastProvider';
import { useAppLocale } from '../i18n/LocaleProvider';
import { t } from '../i18n/translate';

/** Answers whether somebody sees the screen at that moment: it is there, and no other stands in front of it. */
export function useIsSeen(isOpen = true): () => boolean {
  const isInFront = useIsInFront();
  const isThere = useRef(false);
  useLayoutEffect(() => {
    isThere.current = isOpen;
    return () => void (isThere.current = false);
  }, [isOpen]);
  return () => isThere.current && isInFront();
}

/**
 * For a screen on which several writes may run at once, where `useWrite` doesn't fit: told of each failure, it passes on
 * what nobody sees there any more.
 */
export function useUnseenFailure(action: string, isOpen = true): (reason: string) => void {
  const toast = useToast();
  const locale = useAppLocale();
  const isSeen = useIsSeen(isOpen);
  return (reason) => {
    if (!isSeen()) toast.show(t(locale, 'common.notDone', { action, reason }), { tone: 'error' });
  };
}
