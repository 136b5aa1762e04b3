import type { NativeStackNavigationOptions } from 'expo-router';
import { createContext, use } from 'react';

export type ScreenRole = 'root' | 'pushed';

export type ScreenEvent = 'focus' | 'blur' | 'transitionEnd';

type Events = {
  addListener?(event: ScreenEvent, listener: (event?: { data?: { closing?: boolean } }) => void): () => void;
};

/** What a screen can ask of the stack that holds it. */
export type ScreenHandle = Events & {
  setOptions(options: NativeStackNavigationOptions): void;
  /** Puts back the title that the page had before it said one. */
  forgetTitle?(): void;
  isFocused?(): boolean;
  getState?(): { index: number } | undefined;
  popToTop?(): void;
  getParent?(): (Events & { getState?(): { index: number } | undefined }) | undefined;
};

export type ScreenRoleInfo = {
  role: ScreenRole;
  header: ScreenHandle | null;
  inTabStack: boolean;
  /** The header takes room of its own instead of floating over the content. */
  opaqueHeader: boolean;
  /** What it shows: another screen with the same name is this page, opened once more. */
  pageName: string;
};

const OUTSIDE_TABS: ScreenRoleInfo = {
  role: 'root',
  header: null,
  inTabStack: false,
  opaqueHeader: false,
  pageName: '',
};

export const ScreenRoleContext = createContext<ScreenRoleInfo>(OUTSIDE_TABS);

export function pushedScreenHandle({ role, header }: ScreenRoleInfo): ScreenHandle | null {
  return role === 'pushed' ? header : null;
}

/** Answers whether no other screen and no other tab is in front of this one at that moment. */
export function useIsInFront(): () => boolean {
  const { header } = use(ScreenRoleContext);
  return () => header?.isFocused?.() !== false;
}
