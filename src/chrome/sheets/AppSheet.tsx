import { useEffect, useEffectEvent, useState } from 'react';

import { holdOtaReload } from '../../core/app/reloadGuard';
import { createEvent } from '../../core/state/event';
import { createStore, useStore } from '../../core/state/store';
import { haptic, hapticFiredRecently } from '../../device/haptics';
import { GivenUpContext } from '../../forms/givenUp';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { subscribeInboundNavigation } from './dismissal';
import { ModalSheet } from './ModalSheet';
import { NativeSheet } from './NativeSheet';
import type { AppSheetProps } from './sheetProps';

export function AppSheet(props: AppSheetProps) {
  const { visible, onClose, header, blocking = false, chrome = false, ignorePresence = false } = props;
  const { closeOnInboundLink = !(ignorePresence || blocking || chrome), onClosedByLink = onClose } = props;
  const appLocale = useAppLocale();

  useCountedSheet(visible && !ignorePresence);
  useCloseOnLink(visible && closeOnInboundLink, onClosedByLink);
  useEffect(() => {
    // The press that opened the sheet may have been felt already.
    if (visible && !hapticFiredRecently()) haptic('tap');
  }, [visible]);

  const [givenUp] = useState(() => createEvent());
  const closeByHand = () => {
    givenUp.tell();
    onClose();
  };

  const Frame = props.keyboard ? ModalSheet : NativeSheet;
  return (
    <GivenUpContext value={givenUp}>
      <Frame
        locale={appLocale}
        {...props}
        onClose={closeByHand}
        noticeChrome={header !== undefined || blocking || chrome}
      />
    </GivenUpContext>
  );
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
