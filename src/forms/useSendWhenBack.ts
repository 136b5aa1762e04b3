import { use, useEffect, useLayoutEffect, useRef } from 'react';

import { ApiError } from '../core/errors';
import { NoticeContext } from '../design/noticeContext';
import { useAppLocale } from '../i18n/LocaleProvider';
import { t } from '../i18n/translate';

/**
 * What met an ended session is sent again as soon as its member is back. It belongs to the form, and goes with it: nobody
 * finds words published that they had given up.
 */
export function useSendWhenBack({
  isInSheet,
  written,
}: {
  isInSheet: boolean;
  /** What stands in the form by then. */
  written: () => object | null;
}) {
  const locale = useAppLocale();
  const { parkAction, openSignIn } = use(NoticeContext);
  const waiting = useRef<(() => unknown) | null>(null);
  const latest = useRef(written);
  useLayoutEffect(() => void (latest.current = written));
  // Some sheets stay drawn when they close.
  useEffect(() => () => void (waiting.current = null), [isInSheet]);

  return {
    /** `send` has to send these words. Failures other than an ended session mean nothing here. */
    wait(failure: unknown, words: object, send: () => unknown) {
      if (!(failure instanceof ApiError && failure.isUnauthorized)) return;
      waiting.current = send;
      parkAction(() => {
        if (waiting.current === send && stillStands(words, latest.current() ?? {})) send();
      });
      // No notice shows over a sheet.
      if (isInSheet) openSignIn(t(locale, 'notice.sessionExpired.reason'));
    },
    /** The words were given up, or are sent another way. */
    forget() {
      waiting.current = null;
    },
  };
}

/** Whether what was sent is still wanted: more may have been written since, but whoever rewrote it had second thoughts. */
function stillStands(sent: object, now: object): boolean {
  return Object.entries(sent).every(([name, before]) => {
    const value: unknown = Reflect.get(now, name);
    return typeof before === 'string' && typeof value === 'string'
      ? value.startsWith(before)
      : value === before;
  });
}
