import { use } from 'react';

import { ApiError } from '../core/errors';
import { NoticeContext } from '../design/noticeContext';
import { useAppLocale } from '../i18n/LocaleProvider';
import { t } from '../i18n/translate';

/** What met an ended session is sent again as soon as its member is back. Other failures mean nothing to it. */
export function useSendWhenBack({ isInSheet }: { isInSheet: boolean }) {
  const locale = useAppLocale();
  const { parkAction, openSignIn } = use(NoticeContext);
  return (failure: unknown, send: () => void) => {
    if (!(failure instanceof ApiError && failure.isUnauthorized)) return;
    parkAction(send);
    // No notice shows over a sheet.
    if (isInSheet) openSignIn(t(locale, 'notice.sessionExpired.reason'));
  };
}
