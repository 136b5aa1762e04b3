/*
 * Builds the rows of a title's menu from its marks and from what the caller allows, and shows them
 * in an item action sheet. The caller's leading rows come first, then the library rows, then share
 * and details, with the caller's extra content as children of the sheet. The library rows call
 * handlers of the actions object passed in, so the menu holds no marks of its own. Sharing picks
 * its link by app and reports its own failures.
 */
import type { ReactNode } from 'react';

import { logger } from '../../core/logger';
import type { CatalogRef } from '../../core/catalogRefs';
import { SITE_ORIGIN } from '../../core/routes/webOrigins';
import { CheckIcon, CollectionMarkIcon, EyeOffIcon, FilmIcon, PlusIcon, ShareIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { lumoraRecordShareUrl, shareLink } from '../../navigation/shareLinks';
import { goForward } from '../../navigation/verbs';
import { catalogRecordRoute, catalogShareUrl } from '../links';
import { collectionTitleLabel } from '../titleLabel';
import { ItemActionSheet, type ItemActionRow, type ItemSummary } from './itemActionSheet';
import type { TitleActions } from './useTitleActions';

/** All that can be done with a title, in a sheet. */
export function TitleMenu({
  locale,
  catalogRef,
  actions,
  item,
  visible,
  onClose,
  isSavable,
  hasCollectionRow,
  hasDismissRow,
  leadingMenuRows,
  renderExtraMenuRows,
  testIDPrefix,
}: {
  locale: LocaleCode;
  catalogRef: CatalogRef;
  actions: TitleActions;
  item?: ItemSummary;
  visible: boolean;
  onClose: () => void;
  isSavable: boolean;
  hasCollectionRow: boolean;
  hasDismissRow: boolean;
  leadingMenuRows?: (closeMenu: () => void) => ItemActionRow[];
  renderExtraMenuRows?: (closeMenu: () => void) => ReactNode;
  testIDPrefix: string;
}) {
  const { inWatchlist, notInterested, disabled } = actions;
  const share = useShareTitle(locale, catalogRef, item);
  // Closes first and acts second. LibraryItemActions clears the last error as part of closing, so
  // the other order could wipe out an error that the action has just set.
  const closing = (act: () => void) => () => {
    onClose();
    act();
  };
  // Without an item or its path, both share and details are left out, even in the app whose share
  // link is made from the ref alone.
  const path = item?.canonicalPath;

  // The rows below are pushed into the very array that the callback returns, so the callback has
  // to build a new one on each call.
  const rows: ItemActionRow[] = leadingMenuRows?.(onClose) ?? [];
  if (isSavable) {
    rows.push({
      key: 'watchlist',
      label: t(locale, inWatchlist === true ? 'library.watchlist.remove' : 'library.watchlist.save'),
      accessibilityLabel: t(locale, 'library.watchlist.save'),
      Icon: inWatchlist === true ? CheckIcon : PlusIcon,
      selected: inWatchlist ?? undefined,
      disabled,
      testID: `${testIDPrefix}-sheet-watchlist`,
      onPress: closing(actions.toggleSaved),
    });
  }
  // Has no selected state, since the row leads to a choice of collections and isn't itself on or
  // off.
  if (hasCollectionRow) {
    rows.push({
      key: 'collection',
      label: t(locale, 'library.collections.addTo'),
      Icon: CollectionMarkIcon,
      disabled,
      testID: `${testIDPrefix}-add-to-collection`,
      onPress: closing(actions.addToCollection),
    });
  }
  if (hasDismissRow) {
    rows.push({
      key: 'not-interested',
      label: t(
        locale,
        notInterested === true ? 'library.notInterested.undo' : 'library.notInterested.dismiss',
      ),
      accessibilityLabel: t(locale, 'library.notInterested.dismiss'),
      Icon: EyeOffIcon,
      selected: notInterested ?? undefined,
      disabled,
      testID: `${testIDPrefix}-not-interested`,
      onPress: closing(actions.toggleNotInterested),
    });
  }
  // These two rows change no marks, so they stay usable while disabled holds back the library
  // rows. The promise of share can be dropped because the function catches a failed share itself.
  if (path) {
    rows.push(
      {
        key: 'share',
        label: t(locale, 'catalog.action.share'),
        Icon: ShareIcon,
        testID: `${testIDPrefix}-share`,
        onPress: closing(() => void share()),
      },
      {
        key: 'details',
        label: t(locale, 'home.spotlight.action'),
        Icon: FilmIcon,
        testID: `${testIDPrefix}-details`,
        onPress: closing(() => goForward(appRouter, catalogRecordRoute(locale, path))),
      },
    );
  }

  return (
    <ItemActionSheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      summary={item ?? null}
      rows={rows}
      testID={`${testIDPrefix}-menu-sheet`}
    >
      {renderExtraMenuRows?.(onClose)}
    </ItemActionSheet>
  );
}

function useShareTitle(locale: LocaleCode, catalogRef: CatalogRef, item: ItemSummary | undefined) {
  const { app } = useTheme();
  const toast = useToast();
  return async () => {
    const isOwnLink = app === 'lumora';
    // The app 'lumora' links to its own record by ref. Other apps use the catalog address, which
    // is built from the path and can come out as null.
    const url = isOwnLink
      ? lumoraRecordShareUrl(locale, catalogRef)
      : catalogShareUrl(null, SITE_ORIGIN, locale, item?.canonicalPath);
    const title = collectionTitleLabel((key, params) => t(locale, key, params), item?.title, item?.year);
    try {
      // A null link skips the share and falls through to the toast below, the same end as a share
      // that throws, only without a log entry.
      if (url !== null) {
        // The await has to stand inside the try: a bare return would hand a rejected promise to
        // the caller, past the catch. Success leaves here, so the toast appears only after a
        // failure.
        return await shareLink(isOwnLink ? t(locale, 'catalog.share.onApp', { title }) : null, url);
      }
    } catch (error) {
      logger.warn('LibraryItemActions', 'share failed', error);
    }
    toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
  };
}
