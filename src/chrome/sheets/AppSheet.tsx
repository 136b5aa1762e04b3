import { useEffect, useEffectEvent, type ReactNode, type RefObject } from 'react';
import type { StyleProp, TextInput, ViewStyle } from 'react-native';

import { holdOtaReload } from '../../core/app/reloadGuard';
import { createStore, useStore } from '../../core/state/store';
import { haptic, hapticFiredRecently } from '../../device/haptics';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { subscribeInboundNavigation } from './dismissal';
import { ModalSheet } from './ModalSheet';
import { NativeSheet } from './NativeSheet';
import type { SheetActions, SheetHeader } from './sheetChrome';

export type AppSheetProps = {
  /** Of the sheet's own texts. */
  locale?: LocaleCode;
  visible: boolean;
  /** Every wish to close comes here; only the owner hides the sheet. */
  onClose: () => void;
  testID?: string;
  contentTestID?: string;
  scrimTestID?: string;
  children?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
  header?: SheetHeader;
  /** Drawn with `header`, `chrome` or `blocking` only. */
  actions?: SheetActions;
  /** Only the owner's actions close the sheet. */
  blocking?: boolean;
  /** The close button without a header. */
  chrome?: boolean;
  /** For sheets with text fields. */
  keyboard?: boolean;
  /** A sheet that isn't counted as open: notices, which wait for the others to go. */
  ignorePresence?: boolean;
  closeOnInboundLink?: boolean;
  onShow?: () => void;

  /** With `keyboard` only: */
  tall?: boolean;
  scrimDismisses?: boolean;
  focusOnShow?: RefObject<TextInput | null>;
  /** Never called on Android: nothing may depend on it. */
  onDismiss?: () => void;
};

export type SheetFrameProps = AppSheetProps & { noticeChrome: boolean };

export function AppSheet(props: AppSheetProps) {
  const { visible, onClose, header, blocking = false, chrome = false, ignorePresence = false } = props;
  const { closeOnInboundLink = !(ignorePresence || blocking || chrome) } = props;
  const appLocale = useAppLocale();

  useCountedSheet(visible && !ignorePresence);
  useCloseOnLink(visible && closeOnInboundLink, onClose);
  useEffect(() => {
    // The press that opened the sheet may have been felt already.
    if (visible && !hapticFiredRecently()) haptic('tap');
  }, [visible]);

  const Frame = props.keyboard ? ModalSheet : NativeSheet;
  return <Frame locale={appLocale} {...props} noticeChrome={header !== undefined || blocking || chrome} />;
}

const openSheets = createStore(0);

export function openSheetCount(): number {
  return openSheets.get();
}

/** How many sheets are open: what would interrupt them waits for 0. */
export function useSheetPresence(): number {
  return useStore(openSheets);
}

function useCountedSheet(open: boolean) {
  useEffect(() => {
    if (!open) return;
    openSheets.set(openSheets.get() + 1);
    const releaseReload = holdOtaReload();
    return () => {
      openSheets.set(openSheets.get() - 1);
      releaseReload();
    };
  }, [open]);
}

function useCloseOnLink(listening: boolean, onClose: () => void) {
  const close = useEffectEvent(() => onClose());
  useEffect(() => (listening ? subscribeInboundNavigation(() => close()) : undefined), [listening]);
}
