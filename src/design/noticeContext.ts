import { createContext, type ReactNode } from 'react';

export type NoticePriority = 'blocking' | 'action' | 'info' | 'update';

export type NoticeAction = { label: string; onPress: () => void; testID: string };

/** Reads a fraction from 0 to 1; null while no amount is known. */
export type NoticeProgressSource = { useValue(): number | null };

/** A message that concerns the whole app; it stands above every screen. */
export type Notice = {
  id: string;
  /** A blocking notice can't be swiped away. */
  kind: 'dismissable' | 'blocking';
  priority: NoticePriority;
  icon: ReactNode;
  title: string;
  body: string;
  /** Seconds after which the notice closes by itself. */
  retryAfter?: number;
  countdownBody?: (remainingSeconds: number) => string;
  progress?: NoticeProgressSource;
  actions: { primary?: NoticeAction; secondary?: NoticeAction; tertiary?: NoticeAction };
  /** Runs when the notice is closed without a button. */
  onDismiss?: () => void;
  testID?: string;
};

export type NoticeControls = {
  show(notice: Notice): void;
  close(id: string): void;
  openSignIn(reason?: string): void;
  /** Keeps an action until a sign-in completes. */
  parkAction(action: () => void): void;
  /** Joins the retries that run when the connection returns. */
  registerRetry(retry: () => void): number;
  unregisterRetry(id: number): void;
  offline: boolean;
};

const nothing = () => undefined;

/** What screens get where nobody shows notices. */
export const NULL_NOTICE: NoticeControls = Object.freeze({
  show: nothing,
  close: nothing,
  openSignIn: nothing,
  parkAction: nothing,
  registerRetry: () => -1,
  unregisterRetry: nothing,
  offline: false,
});

export const NoticeContext = createContext<NoticeControls>(NULL_NOTICE);
