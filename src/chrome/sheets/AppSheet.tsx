import { useEffect, useEffectEvent } from 'react';

import { holdOtaReload } from '../../core/app/reloadGuard';
import { createStore, useStore } from '../../core/state/store';
import { haptic, hapticFiredRecently } from '../../device/haptics';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { subscribeInboundNavigation } from './dismissal';
import { ModalSheet } from './ModalSheet';
import { NativeSheet } from './NativeSheet';
import type { AppSheetProps } from './sheetProps';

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
