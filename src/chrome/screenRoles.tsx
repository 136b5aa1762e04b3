import { createContext, use, useMemo, type ReactNode } from 'react';
import { useWindowDimensions, type ScaledSize } from 'react-native';
import { SafeAreaFrameContext, SafeAreaInsetsContext } from 'react-native-safe-area-context';

import {
  pushedScreenHandle,
  ScreenRoleContext,
  type ScreenHandle,
  type ScreenRole,
} from '../design/screenRoleContext';
import { isLayoutRTL } from '../i18n/layoutDirection';

/** Text of bars, headers, tabs and chips grows with the system's text size up to here; body text grows freely. */
export const CHROME_FONT_SCALE_CAP = 1.3;
export const CHROME_TEXT = { maxFontSizeMultiplier: CHROME_FONT_SCALE_CAP } as const;

export function ScreenRoleProvider({
  role,
  header = null,
  opaqueHeader = false,
  children,
}: {
  role: ScreenRole;
  header?: ScreenHandle | null;
  opaqueHeader?: boolean;
  children: ReactNode;
}) {
  const info = useMemo(
    () => ({ role, header, inTabStack: true, opaqueHeader }),
    [role, header, opaqueHeader],
  );
  return <ScreenRoleContext value={info}>{children}</ScreenRoleContext>;
}

export function useScreenRole(): ScreenRole {
  return use(ScreenRoleContext).role;
}

/** Whether the screen draws its own heading, because no native header shows one. */
export function useOwnPageHeading(): boolean {
  return use(ScreenRoleContext).role !== 'pushed';
}

export function useInTabStack(): boolean {
  return use(ScreenRoleContext).inTabStack;
}

export function useUnderOpaqueHeader(): boolean {
  return use(ScreenRoleContext).opaqueHeader;
}

/** The handle of a pushed screen; null for a tab's own page and outside the tabs. */
export function useScreenHeader(): ScreenHandle | null {
  return pushedScreenHandle(use(ScreenRoleContext));
}

/** The handle of any screen in a tab, its own page included. */
export function useStackHandle(): ScreenHandle | null {
  return use(ScreenRoleContext).header;
}

export type ContentInsets = { left: number; right: number };

const NO_INSETS: ContentInsets = Object.freeze({ left: 0, right: 0 });

const ContentInsetsContext = createContext<ContentInsets>(NO_INSETS);

/** Tells the screens below which side insets their stack already keeps clear. */
export function ContentInsetsProvider({ insets, children }: { insets: ContentInsets; children: ReactNode }) {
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
  const safeArea = use(SafeAreaInsetsContext);
  const covered = useContentInsets();
  const left = Math.max(0, (safeArea?.left ?? 0) - covered.left);
  const right = Math.max(0, (safeArea?.right ?? 0) - covered.right);
  return isLayoutRTL() ? { start: right, end: left } : { start: left, end: right };
}
