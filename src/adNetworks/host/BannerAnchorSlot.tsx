/*
 * Reserves space in a screen for the app's single banner. The slot reports its surface, offset and
 * focus to the registry, and takes on the band's height when `BannerHost` has chosen it as anchor.
 * The banner itself is never drawn here.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';

import type { BannerRegistry } from '../../ads/bannerSlots';
import type { AdSurface } from '../../ads/placements';

/** Room for the banner while it sits here. */
export function BannerAnchorSlot({
  registry,
  surface,
  bottom,
}: {
  registry: BannerRegistry;
  surface: AdSurface;
  bottom: number;
}) {
  const focused = useIsFocused();
  const [id] = useState(registry.nextId);
  const focusSeq = useRef(0);
  const band = useSyncExternalStore(registry.subscribe, registry.band, registry.band);

  // Stands before the `put` effect because effects run in order: the entry then carries the new
  // focus number, not the old one.
  useEffect(() => {
    if (focused) focusSeq.current = registry.nextFocusSeq();
  }, [focused, registry]);
  useEffect(
    () => registry.put({ id, surface, bottom, focused, focusSeq: focusSeq.current }),
    [registry, id, surface, bottom, focused],
  );
  // Kept apart from `put`, so a changed prop updates the entry without first removing it.
  useEffect(() => () => registry.remove(id), [registry, id]);

  return <View style={{ height: band.anchorId === id ? band.height : 0 }} />;
}
