/*
 * Turns a title without a file into a community request. `unavailableTitleFor` checks and shapes
 * the data, and the hook keeps the chosen title in state, opens the sheet for it and routes to the
 * request page. The caller must render the returned `sheet`, or `ask` has no visible effect.
 */
import { useState, type ReactNode } from 'react';

import { AppSheet } from '../chrome/sheets/AppSheet';
import { useCommunityStaffShell } from '../community/CommunityStaffShellProvider';
import { communityRequestHref, type UnavailableTitle } from '../community/requestHref';
import { catalogKindFromRef, toBareCatalogRef } from '../core/catalogRefs';
import { ForumIcon } from '../design/icons';
import { useTheme } from '../design/theme/ThemeProvider';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';

/**
 * Gives null for a ref that can't be reduced to its bare form and for a missing or empty title, so
 * callers can use the result as their test for offering a request.
 */
export function unavailableTitleFor(
  ref: string,
  title: string | null | undefined,
  year?: number | null,
): UnavailableTitle | null {
  const targetId = toBareCatalogRef(ref);
  if (targetId === null || !title) return null;
  // Only an episode ref gives `EPISODES`; every other kind falls under `TITLES`.
  const scope = catalogKindFromRef(targetId) === 'episode' ? 'EPISODES' : 'TITLES';
  return { scope, targetId, title, year: year ?? null };
}

/** Says that a title has no file yet, and leads to a request for it while requests are open. */
export function useRequestUnavailableSheet(
  locale: LocaleCode,
  testID = 'request-unavailable-sheet',
): { ask: (target: UnavailableTitle) => void; sheet: ReactNode } {
  const { colors } = useTheme();
  const { requestsEnabled } = useCommunityStaffShell();
  // Holds the title and the sheet's visibility in one: null means closed.
  const [target, setTarget] = useState<UnavailableTitle | null>(null);
  const close = () => setTarget(null);

  // Closing first is harmless: `close` schedules a new state, while `target` here keeps the value
  // from the render that made this handler.
  const request = () => {
    close();
    if (target) appRouter.push(communityRequestHref(locale, target, String(Date.now())));
  };
  // Serves as the second button beside a request, or as the only one while requests are off.
  const closing = (labelKey: string) => ({
    label: t(locale, labelKey),
    onPress: close,
    testID: `${testID}-cancel`,
  });

  const sheet = (
    <AppSheet
      locale={locale}
      visible={target !== null}
      onClose={close}
      testID={testID}
      header={{
        kind: 'gate',
        icon: <ForumIcon size={28} color={colors.text} />,
        title: t(locale, 'library.handoff.unavailable.title'),
        body: requestsEnabled
          ? t(locale, 'library.handoff.unavailable.body')
          : t(locale, 'library.handoff.unavailable.requestsOff'),
      }}
      actions={
        requestsEnabled
          ? {
              primary: {
                label: t(locale, 'library.handoff.unavailable.request'),
                onPress: request,
                testID: `${testID}-request`,
              },
              secondary: closing('common.cancel'),
            }
          : { primary: closing('common.close') }
      }
    />
  );
  return { ask: setTarget, sheet };
}
