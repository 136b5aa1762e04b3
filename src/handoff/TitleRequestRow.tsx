/*
 * Offers a community request from within a title's action sheet. The row depends on three
 * conditions, open requests, a downloadable kind and a file that is still missing, and on a ref
 * and title that `unavailableTitleFor` accepts. Pressing it leaves the sheet for the request page.
 */
import { isDownloadableCardType, isNotAvailableYet } from '../catalogue/availability';
import { episodeDisplayTitle } from '../catalogue/captions';
import { communityRequestHref } from '../community/requestHref';
import { useCommunityStaffShell } from '../community/CommunityStaffShellProvider';
import { ForumIcon } from '../design/icons';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { ItemActionRowButton, type ItemSummary } from '../library/itemActionSheet';
import type { ItemActionTarget } from '../library/itemTargets';
import { appRouter } from '../navigation/routerBinding';
import { goForward } from '../navigation/verbs';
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
  // `isDownloadableCardType` gets the kind in capitals, so `episode` is looked up as `EPISODE`.
  const canBeAskedFor =
    requestsEnabled && isDownloadableCardType(target.kind.toUpperCase()) && isNotAvailableYet(target);
  // The `&&` skips building the request when the row isn't due; false and null are both caught by
  // the check below.
  const request =
    canBeAskedFor &&
    unavailableTitleFor(target.catalogRef, requestTitle(target.summary, locale), target.summary.year);
  if (!request) return null;

  // Order matters: the sheet goes away before the navigation starts.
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
 * Episodes are named through their caption, so the request says which one is meant and not just
 * the title.
 */
function requestTitle({ title, episode }: ItemSummary, locale: LocaleCode): string {
  return episode ? episodeDisplayTitle({ type: 'EPISODE', title, ...episode }, locale) : title;
}
