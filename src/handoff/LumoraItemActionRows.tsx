/*
 * Adds a request row to a title's action sheet when requests are open, the kind is downloadable
 * and no file is available yet. The target is turned into a request first; a press then closes the
 * sheet and opens the community's request page with it.
 */
import { useCommunityStaffShell } from '../community/CommunityStaffShellProvider';
import { communityRequestHref } from '../community/requestHref';
import { ForumIcon } from '../design/icons';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';
import { goForward } from '../navigation/verbs';
import { ItemActionRowButton, type ItemSummary } from '../titles/actions/itemActionSheet';
import type { ItemActionTarget } from '../titles/actions/itemTargets';
import { isDownloadableCardType, isNotAvailableYet } from '../titles/availability';
import { episodeDisplayTitle } from '../titles/captions';
import { unavailableTitleFor } from './RequestUnavailableSheet';

/** This app's own row in a title's action sheet: asks the community's team for a file that isn't there yet. */
export function LumoraItemActionRows({
  locale,
  target,
  close,
}: {
  locale: LocaleCode;
  target: ItemActionTarget;
  close: () => void;
}) {
  const { requestsEnabled } = useCommunityStaffShell();
  // The kind is upper-cased before the check, so `movie` is tested as `MOVIE`.
  const canBeAskedFor =
    requestsEnabled && isDownloadableCardType(target.kind.toUpperCase()) && isNotAvailableYet(target);
  // Ends up false when asking isn't possible and null when the ref or title is unusable; both
  // leave the row out.
  const request =
    canBeAskedFor &&
    unavailableTitleFor(target.catalogRef, requestTitle(target.summary, locale), target.summary.year);
  if (!request) return null;

  // The sheet is closed first, so it doesn't stay open over the page that follows.
  const ask = () => {
    close();
    // Each press gives an address of its own, or the second one would lead nowhere.
    goForward(appRouter, communityRequestHref(locale, request, String(Date.now())));
  };
  return (
    <ItemActionRowButton
      row={{
        key: 'request',
        label: t(locale, 'library.handoff.unavailable.request'),
        Icon: ForumIcon,
        testID: 'item-actions-request',
        onPress: ask,
      }}
    />
  );
}

/**
 * An episode gets its composed display title; anything else keeps its plain one.
 */
function requestTitle({ title, episode }: ItemSummary, locale: LocaleCode): string {
  return episode ? episodeDisplayTitle({ type: 'EPISODE', title, ...episode }, locale) : title;
}
