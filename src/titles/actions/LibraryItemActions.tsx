import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { toBareCatalogRef, type CatalogRef } from '../../core/catalogRefs';
import { logger } from '../../core/logger';
import { SITE_ORIGIN } from '../../core/routes/webOrigins';
import { FilmIcon, MoreIcon, ShareIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { shareText } from '../../device/shareSheet';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { lumoraRecordShareUrl, shareMessage } from '../../navigation/shareLinks';
import { goForward } from '../../navigation/verbs';
import { catalogRecordRoute, catalogShareUrl } from '../links';
import type { LibraryOverlay } from '../marks/overlay';
import { collectionTitleLabel } from '../titleLabel';
import { CLUSTER_GAP } from './clusters';
import { ItemActionSheet, type ItemActionRow, type ItemSummary } from './itemActionSheet';
import { RecordRowAction } from './RecordRowAction';

export const CARD_CLUSTER_CIRCLE_PX = 34;
const CIRCLE_REACH = Math.max(0, (MIN_TOUCH_TARGET - CARD_CLUSTER_CIRCLE_PX) / 2);

/** The touch areas of neighbouring circles meet in the middle of their gap. */
export const CARD_CLUSTER_HIT_SLOP = {
  top: CIRCLE_REACH,
  bottom: CIRCLE_REACH,
  left: CLUSTER_GAP / 2,
  right: CLUSTER_GAP / 2,
};
export const SAVE_FRAME_INSET_PX = CIRCLE_REACH;
export const SAVE_DISC_HIT_SLOP = SAVE_FRAME_INSET_PX;

const GLYPH_PX = 18;

export type LibraryActionsLayout = 'row' | 'chip' | 'save' | 'record' | 'cluster' | 'sheet';

export type LibraryItemActionsProps = {
  locale: LocaleCode;
  catalogRef: string;
  kind: string | null | undefined;
  layout?: LibraryActionsLayout;
  /** The member's marks, where the caller has them. */
  overlay?: LibraryOverlay | null;
  onOverlayPatch?: (patch: Partial<LibraryOverlay>) => void;
  onUndoRemove?: () => void;
  hideDismissControl?: boolean;
  onArt?: boolean;
  item?: ItemSummary;
  testIDPrefix?: string;
  collectionControl?: 'menu' | 'disc';
  leadingMenuRows?: (closeMenu: () => void) => ItemActionRow[];
  renderExtraMenuRows?: (closeMenu: () => void) => ReactNode;
  renderAfterSave?: () => ReactNode;
  /** Layout "record": the page's own actions. */
  middle?: ReactNode;
  /** Layout "sheet": */
  sheetVisible?: boolean;
  onSheetClose?: () => void;
  onModalVisibilityChange?: (open: boolean) => void;
};

/**
 * What can be done with a title from its card, its row or its page. Saving, collections and hiding belong to members,
 * and nobody can sign in yet: the layouts that only hold those draw nothing, and the others leave them out.
 */
export function LibraryItemActions(props: LibraryItemActionsProps) {
  const ref = toBareCatalogRef(props.catalogRef);
  const { layout = 'row' } = props;
  if (ref === null || layout === 'row' || layout === 'chip' || layout === 'save') return null;
  // Another title starts with a closed menu.
  return <TitleMenu key={ref} {...props} layout={layout} catalogRef={ref} />;
}

function TitleMenu({
  locale,
  catalogRef,
  layout,
  item,
  testIDPrefix = 'library-actions',
  leadingMenuRows,
  renderExtraMenuRows,
  renderAfterSave,
  middle,
  sheetVisible = false,
  onSheetClose,
  onModalVisibilityChange,
}: LibraryItemActionsProps & { catalogRef: CatalogRef }) {
  const { app, colors } = useTheme();
  const toast = useToast();
  const [menuOpen, setMenuOpen] = useState(false);
  const open = layout === 'sheet' ? sheetVisible : menuOpen;
  useVisibilityReport(open, onModalVisibilityChange);

  const closeMenu = () => (layout === 'sheet' ? onSheetClose?.() : setMenuOpen(false));
  const path = item?.canonicalPath;

  const share = async () => {
    closeMenu();
    const text =
      app === 'lumora' ? ownLink(locale, catalogRef, item) : catalogShareUrl(null, SITE_ORIGIN, locale, path);
    if (text !== null && (await handedOver(text))) return;
    toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
  };

  const rows: ItemActionRow[] = leadingMenuRows?.(closeMenu) ?? [];
  if (path) {
    rows.push(
      {
        key: 'share',
        label: t(locale, 'catalog.action.share'),
        Icon: ShareIcon,
        testID: `${testIDPrefix}-share`,
        onPress: () => void share(),
      },
      {
        key: 'details',
        label: t(locale, 'home.spotlight.action'),
        Icon: FilmIcon,
        testID: `${testIDPrefix}-details`,
        onPress() {
          closeMenu();
          goForward(appRouter, catalogRecordRoute(locale, path));
        },
      },
    );
  }

  const extraRows = renderExtraMenuRows?.(closeMenu);
  const hasMenu = rows.length > 0 || Boolean(extraRows);
  const menu = hasMenu && (
    <ItemActionSheet
      locale={locale}
      visible={open}
      onClose={closeMenu}
      summary={item ?? null}
      rows={rows}
      testID={`${testIDPrefix}-menu-sheet`}
    >
      {extraRows}
    </ItemActionSheet>
  );
  const more = {
    accessibilityLabel: t(locale, 'common.moreActions'),
    accessibilityState: { expanded: menuOpen },
    onPress: () => setMenuOpen(!menuOpen),
    testID: `${testIDPrefix}-menu`,
  };

  if (layout === 'sheet') return menu;
  if (layout === 'record') {
    return (
      <>
        {middle}
        {hasMenu && <RecordRowAction Icon={MoreIcon} {...more} />}
        {menu}
      </>
    );
  }
  return (
    <View style={styles.cluster} testID={`${testIDPrefix}-cluster`}>
      {renderAfterSave?.()}
      {hasMenu && (
        <Pressable
          {...more}
          haptic="tap"
          accessibilityRole="button"
          hitSlop={CARD_CLUSTER_HIT_SLOP}
          style={[styles.circle, { borderColor: colors.border, backgroundColor: colors.surface }]}
        >
          <MoreIcon size={GLYPH_PX} color={colors.text} />
        </Pressable>
      )}
      {menu}
    </View>
  );
}

/** Tells whether a sheet is open: at first, after each change, and that it is gone with its card. */
function useVisibilityReport(open: boolean, report?: (open: boolean) => void) {
  const tell = useEffectEvent((now: boolean) => report?.(now));
  useEffect(() => tell(open), [open]);
  useEffect(() => () => tell(false), []);
}

async function handedOver(text: string): Promise<boolean> {
  try {
    await shareText(text);
    return true;
  } catch (error) {
    logger.warn('LibraryItemActions', 'share failed', error);
    return false;
  }
}

function ownLink(locale: LocaleCode, ref: CatalogRef, item: ItemSummary | undefined): string | null {
  const url = lumoraRecordShareUrl(locale, ref);
  if (url === null) return null;
  const title = collectionTitleLabel((key, params) => t(locale, key, params), item?.title, item?.year);
  return shareMessage(t(locale, 'catalog.share.onApp', { title }), url);
}

const styles = StyleSheet.create({
  cluster: { flexDirection: 'row', alignItems: 'center', gap: CLUSTER_GAP },
  circle: {
    width: CARD_CLUSTER_CIRCLE_PX,
    height: CARD_CLUSTER_CIRCLE_PX,
    borderRadius: CARD_CLUSTER_CIRCLE_PX / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
