/*
 * Ties a link controller to the life of the component: created once, opened on mount and left on
 * unmount, with its state read through a store.
 */
import { useEffect, useLayoutEffect, useState } from 'react';

import { createStore, useStore } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { createHandoffLinks, phaseIn, type HandoffLinkController } from './linkController';

/** The links of the hand-off screen that draws this; they go with it. */
export function useHandoffLinks(
  locale: LocaleCode,
  onNoManager: () => void,
  onCopied: () => void,
  contentItemId?: string,
) {
  const [ways] = useState(() => createStore({ locale, onNoManager, onCopied }));
  const [links] = useState<HandoffLinkController>(() => createHandoffLinks(ways.get, contentItemId));
  // Runs after each render and before the effect that opens the links, so the controller, which
  // was created once, reads the current locale and callbacks through ways.get.
  useLayoutEffect(() => ways.set({ locale, onNoManager, onCopied }));
  useEffect(() => {
    links.open();
    return links.leave;
  }, [links]);

  const state = useStore(links.state);
  const { run, refresh, playOwedAd, grantBonus } = links;
  return {
    phaseOf: (key: string) => phaseIn(state, key),
    allowance: state.allowance,
    run,
    refresh,
    playOwedAd,
    grantBonus,
  };
}
