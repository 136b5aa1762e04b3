import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

import { useIsOwing } from '../../../auth/useIsOwing';
import { useNotice } from '../../../chrome/sheets/notice';
import { notice, noticeButton } from '../../../chrome/sheets/noticeRecord';
import { localePath, ROUTES } from '../../../core/routes/routePaths';
import { useAuth } from '../../../core/session/authContext';
import { useStore } from '../../../core/state/store';
import { KeyIcon } from '../../../design/icons';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { useLocaleRouter } from '../../../navigation/localeRouter';
import { unsavedCodes, type IssuedCodes } from './unsavedCodes';

const ID = 'unsaved-codes';

/** Leads whoever has left the page to the codes that came for them: the old ones are void by now. */
export function UnsavedCodesNotice({ locale }: { locale: LocaleCode }) {
  const { show, close } = useNotice();
  const router = useLocaleRouter(locale);
  const ownerId = useAuth().user?.userId;
  const issued = useStore(unsavedCodes)[ownerId ?? ''];
  const path = usePathname();
  const isThere = path === localePath(locale, ROUTES.SETTINGS_2FA);
  // Who has just come back goes through the whole sign-in first.
  const isArriving = useIsOwing() || path === localePath(locale, ROUTES.AUTH);
  const isDue = !isThere && !isArriving;
  const tell = useEffectEvent(({ titleKey, descriptionKey }: IssuedCodes) =>
    show({
      ...notice('blocking', KeyIcon, {
        id: ID,
        title: t(locale, titleKey),
        body: t(locale, descriptionKey),
        actions: {
          primary: noticeButton(t(locale, 'library.handoff.open'), 'notice-unsaved-codes-open', () =>
            router.push(ROUTES.SETTINGS_2FA),
          ),
        },
      }),
      kind: 'blocking',
    }),
  );
  useEffect(() => {
    if (!issued || !isDue) return;
    tell(issued);
    return () => close(ID);
  }, [issued, isDue, close, locale]);
  return null;
}
