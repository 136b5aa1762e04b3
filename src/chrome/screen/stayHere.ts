import { useEffect, useEffectEvent, useLayoutEffect } from 'react';

import { useBackPress } from '../sheets/backPress';
import { useIsInFront } from '../../design/screenRoleContext';
import { useScreenHeader } from './screenRoles';

const keepers = new Set<() => boolean>();

/** While `active`, neither back nor a tab leads away from this screen; `onTry` tells the person why. */
export function useStayHere(active: boolean, onTry: () => void): void {
  const header = useScreenHeader();
  const isInFront = useIsInFront();
  const keep = useEffectEvent(() => {
    if (!isInFront()) return false;
    onTry();
    return true;
  });
  useBackPress(() => {
    onTry();
    return true;
  }, active);
  useEffect(() => {
    if (!active) return;
    const keeper = () => keep();
    keepers.add(keeper);
    return () => void keepers.delete(keeper);
  }, [active]);
  useLayoutEffect(() => {
    if (!header || !active) return;
    header.setOptions({ headerBackVisible: false, gestureEnabled: false });
    return () => header.setOptions({ headerBackVisible: true, gestureEnabled: true });
  }, [header, active]);
}

/** Asked before a tab opens: true when the screen in front keeps the person, and has told them why. */
export function mustStayHere(): boolean {
  return [...keepers].some((keep) => keep());
}
