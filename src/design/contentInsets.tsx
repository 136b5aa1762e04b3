import { createContext, use, useMemo, type ReactNode } from 'react';
import { useWindowDimensions, type ScaledSize } from 'react-native';
import { SafeAreaFrameContext, SafeAreaInsetsContext, type EdgeInsets } from 'react-native-safe-area-context';

import { isLayoutRTL } from '../i18n/layoutDirection';

export type ContentInsets = { left: number; right: number };

const NO_INSETS: ContentInsets = Object.freeze({ left: 0, right: 0 });

const NO_SAFE_AREA: EdgeInsets = Object.freeze({ top: 0, right: 0, bottom: 0, left: 0 });

/** What the system's bars and cutouts cover of the window. */
export function useSafeArea(): EdgeInsets {
  return use(SafeAreaInsetsContext) ?? NO_SAFE_AREA;
}

const ContentInsetsContext = createContext<ContentInsets>(NO_INSETS);

/** Tells the screens below which side insets their stack already keeps clear. */
export function ContentInsetsProvider({
  insets: { left, right },
  children,
}: {
  insets: ContentInsets;
  children: ReactNode;
}) {
  // Covered screens listen too: they draw anew only when a number changes, not each time their stack draws.
  const insets = useMemo(() => ({ left, right }), [left, right]);
  return <ContentInsetsContext value={insets}>{children}</ContentInsetsContext>;
}

export function useContentInsets(): ContentInsets {
  return use(ContentInsetsContext);
}

/** The window as the screen's content has it: without what the stack keeps clear at the sides. */
export function useContentWindowDimensions(): ScaledSize {
  const window = useWindowDimensions();
  const { left, right } = useContentInsets();
  const frame = use(SafeAreaFrameContext);
  const height = frame && frame.height > 0 ? frame.height : window.height;
  // Lists measure themselves anew when this record changes, so it must not change without need.
  return useMemo(() => {
    if (left === 0 && right === 0 && height === window.height) return window;
    return { ...window, width: Math.max(0, window.width - left - right), height };
  }, [window, left, right, height]);
}

/** The side insets that the screen still has to keep clear itself. */
export function useUncoveredSideInsets(): { start: number; end: number } {
  const safeArea = useSafeArea();
  const covered = useContentInsets();
  const left = Math.max(0, safeArea.left - covered.left);
  const right = Math.max(0, safeArea.right - covered.right);
  return isLayoutRTL() ? { start: right, end: left } : { start: left, end: right };
}
