/*
 * A banner with fixed words that stands in for a network's own. Mounting starts one demonstration
 * load, and its answer goes to the host as a height or an error. The words are drawn from the
 * start, so it is up to the host to keep them hidden until the load is done.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { BannerProps } from '../network';
import { AdCall, DemoBadge } from './demoParts';
import { loadDemoAd } from './supply';

const HEIGHTS = { large: 60, standard: 50 } as const;

export function DemoBanner({ size, onLoaded, onFailed, onClicked }: BannerProps) {
  const { colors } = useTheme();
  const height = HEIGHTS[size];
  // Effect events let the effect below run once per mount and still call the callbacks of the
  // latest render.
  const loaded = useEffectEvent(() => onLoaded(height));
  const failed = useEffectEvent(onFailed);
  useEffect(() => {
    // A load can't be cancelled, so an answer that comes after unmounting is dropped here.
    let gone = false;
    loadDemoAd().then(
      () => gone || loaded(),
      (error: unknown) => gone || failed(error),
    );
    return () => {
      gone = true;
    };
  }, []);

  return (
    <Pressable
      onPress={onClicked}
      style={[styles.banner, { height, backgroundColor: colors.surface }]}
      testID="demo-banner"
    >
      <DemoBadge />
      <Text {...CHROME_TEXT} numberOfLines={1} style={[Type.subMedium, styles.words, { color: colors.text }]}>
        Your message here
      </Text>
      <AdCall />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    width: '100%',
    paddingHorizontal: Spacing.three,
  },
  words: { flex: 1 },
});
