import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { HIDDEN } from '../ghosts';
import { PersonIcon } from '../icons';
import { useTheme } from '../theme/ThemeProvider';
import { FontFamily } from '../theme/tokens';
import { AppImage } from './AppImage';
import { useArtRetry } from './artRetry';
import { getInitials, type AvatarIdentity } from './initials';

export type UserAvatarProps = {
  src?: string | null;
  /** Used once `src` has failed. */
  fallbackSrc?: string | null;
  identity?: AvatarIdentity | null;
  size: number;
  fontSize?: number;
  testID?: string;
};

export function UserAvatar({
  src,
  fallbackSrc,
  identity,
  size,
  fontSize,
  testID = 'user-avatar',
}: UserAvatarProps) {
  const { colors } = useTheme();
  const primary = src || null;
  const fallback = fallbackSrc && fallbackSrc !== primary ? fallbackSrc : null;
  const tracked = fallback ?? primary;
  const retry = useArtRetry(tracked);
  const [failedPrimary, setFailedPrimary] = useState<string | null>(null);
  const [loadedOnRetry, setLoadedOnRetry] = useState<string | null>(null);

  const usesPrimary = primary !== null && (fallback ? failedPrimary !== primary : !retry.failed);
  const shown = usesPrimary ? primary : fallback && !retry.failed ? fallback : null;
  const isTracked = shown === tracked;

  const circle = { width: size, height: size, borderRadius: size / 2 };
  const initials = getInitials(identity);
  const face = initials ? (
    <Text
      allowFontScaling={false}
      style={[styles.initials, { color: colors.onAccent, fontSize: fontSize ?? Math.round(size * 0.4) }]}
    >
      {initials}
    </Text>
  ) : (
    <PersonIcon size={Math.round(size * 0.55)} color={colors.textMuted} />
  );
  const faceColor = initials ? colors.accent : colors.surfaceElevated;

  if (shown === null) {
    return (
      <View {...HIDDEN} testID={testID} style={[styles.face, circle, { backgroundColor: faceColor }]}>
        {face}
      </View>
    );
  }

  const settle = () => {
    if (!isTracked) return;
    if (retry.retrying) setLoadedOnRetry(shown);
    retry.onLoad();
  };
  const fail = () => {
    if (isTracked) {
      setLoadedOnRetry(null);
      retry.onError();
    } else {
      setFailedPrimary(primary);
    }
  };
  const picture = {
    ...HIDDEN,
    testID,
    source: { uri: shown },
    recyclingKey: shown,
    contentFit: 'cover',
    onLoad: settle,
    onDisplay: settle,
    onError: fail,
  } as const;

  const hasLoadedOnRetry = loadedOnRetry === shown;
  const layered = isTracked && (retry.retrying || hasLoadedOnRetry);
  if (!layered)
    return <AppImage {...picture} style={[circle, { backgroundColor: colors.surfaceElevated }]} />;
  // While a retry is on its way the initials stay visible below it.
  return (
    <View {...HIDDEN} style={[styles.face, circle, { backgroundColor: faceColor }]}>
      {face}
      <AppImage
        key={retry.retryKey}
        {...picture}
        slab={false}
        transition={null}
        style={[StyleSheet.absoluteFill, hasLoadedOnRetry && { backgroundColor: colors.surfaceElevated }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  face: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  initials: { fontFamily: FontFamily.semibold },
});
