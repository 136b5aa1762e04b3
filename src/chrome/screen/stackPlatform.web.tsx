import { useNavigation, type NativeStackNavigationOptions } from 'expo-router';
import { useMemo } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';

import { useSafeArea } from '../../design/contentInsets';
import { ArrowBackIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import type { ScreenHandle } from '../../design/screenRoleContext';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';

const HEADER_HEIGHT = 56;

/** What the router's header understands in a browser only. */
type BrowserHeader = NativeStackNavigationOptions & {
  headerStyle: { height: number; backgroundColor?: string };
  headerTitleContainerStyle: ViewStyle;
  headerRightContainerStyle: ViewStyle;
};

/** The browser's header is taller than a phone's, lets titles run under its actions, and speaks only English. */
export function usePlatformHeader(): NativeStackNavigationOptions {
  const { top } = useSafeArea();
  const header: BrowserHeader = {
    headerStyle: { height: HEADER_HEIGHT + top },
    headerTitleContainerStyle: { flexShrink: 1 },
    headerRightContainerStyle: { flexBasis: 'auto', flexShrink: 0 },
    headerLeft: BackArrow,
  };
  return header;
}

function BackArrow() {
  const navigation = useNavigation();
  const { colors } = useTheme();
  const locale = useAppLocale();
  return (
    <Pressable
      role="button"
      aria-label={t(locale, 'common.back')}
      onPress={() => navigation.goBack()}
      style={{
        width: MIN_TOUCH_TARGET,
        height: MIN_TOUCH_TARGET,
        marginStart: 3,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <ArrowBackIcon size={24} color={colors.text} />
    </Pressable>
  );
}

/** A browser's header knows no hidden back button: an empty left slot says the same. */
export function useScreenHandle(navigation: ScreenHandle): ScreenHandle {
  const { top } = useSafeArea();
  return useMemo(
    () => ({
      ...navigation,
      setOptions({ headerStyle, ...others }) {
        // A new style replaces the whole one before it, and with it the header's height.
        const options = headerStyle
          ? { ...others, headerStyle: { height: HEADER_HEIGHT + top, ...StyleSheet.flatten(headerStyle) } }
          : others;
        const leftChanges = 'headerLeft' in options || 'headerBackVisible' in options;
        const back = options.headerBackVisible === false ? () => null : BackArrow;
        navigation.setOptions(leftChanges ? { ...options, headerLeft: options.headerLeft ?? back } : options);
      },
    }),
    [navigation, top],
  );
}

/**
 * The browser's router takes a covered screen out of the page, where its lists forget how far they were scrolled. The
 * page's style sheet keeps the layers marked here as a phone does: unseen, in their full size.
 */
export function CoveredScreenKeeper() {
  return <span hidden ref={markLayersAround} />;
}

function markLayersAround(element: HTMLElement | null): void {
  for (let layer = element?.parentElement; layer; layer = layer.parentElement) {
    if (layer.style.display) layer.dataset.screenLayer = '';
  }
}

/** Nothing slides in a browser: a screen has arrived as soon as it is drawn in front. */
export function onArrival(handle: ScreenHandle, arrived: () => void): (() => void) | undefined {
  let frame = 0;
  const nextFrame = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(arrived);
  };
  if (handle.isFocused?.()) nextFrame();
  const stop = handle.addListener?.('focus', nextFrame);
  return () => {
    cancelAnimationFrame(frame);
    stop?.();
  };
}
