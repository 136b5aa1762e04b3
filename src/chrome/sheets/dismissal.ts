import { PanResponder, type GestureResponderHandlers } from 'react-native';

import { createEvent } from '../../core/state/event';
import { onIncomingLink } from '../../device/incomingLink';
import { isOAuthCallbackUrl } from '../../navigation/oauthCallback';
import { isSessionTransferLink } from '../../navigation/sessionTransferLinks';
import { pathBehindScheme } from '../../navigation/systemUrl';

/** Letting go this far down, as a share of the sheet's height, closes it. */
export const SHEET_DISMISS_FRACTION = 0.4;
/** Letting go this fast, in px per ms, closes a sheet of any height. */
export const SHEET_FLING_VELOCITY = 0.9;
export const SHEET_FLING_MIN_TRAVEL = 24;
/** A finger that rests on the handle trembles this much. */
export const SHEET_DRAG_SLOP = 2;

export type SheetDragOutcome = 'dismiss' | 'restore';

export function sheetDragOutcome({
  dy,
  vy,
  height,
}: {
  dy: number;
  vy: number;
  height: number;
}): SheetDragOutcome {
  if (!(dy > 0)) return 'restore';
  const flung = vy >= SHEET_FLING_VELOCITY && dy >= SHEET_FLING_MIN_TRAVEL;
  const farDown = height > 0 && dy >= SHEET_DISMISS_FRACTION * height;
  return flung || farDown ? 'dismiss' : 'restore';
}

/** A sheet follows the finger downwards only. */
export function sheetDragOffset(dy: number): number {
  return dy > 0 ? dy : 0;
}

export type SheetDrag = {
  enabled: () => boolean;
  height: () => number;
  onStart: () => void;
  onDrag: (offset: number) => void;
  onEnd: (outcome: SheetDragOutcome, dy: number) => void;
};

export function sheetPanHandlers({
  enabled,
  height,
  onStart,
  onDrag,
  onEnd,
}: SheetDrag): GestureResponderHandlers {
  return PanResponder.create({
    onStartShouldSetPanResponder: () => false,
    onMoveShouldSetPanResponder: (_event, { dy }) => enabled() && Math.abs(dy) > SHEET_DRAG_SLOP,
    onPanResponderGrant: onStart,
    onPanResponderMove: (_event, { dy }) => onDrag(sheetDragOffset(dy)),
    onPanResponderRelease: (_event, { dy, vy }) => onEnd(sheetDragOutcome({ dy, vy, height: height() }), dy),
    onPanResponderTerminate: () => onEnd('restore', 0),
    onPanResponderTerminationRequest: () => false,
  }).panHandlers;
}

const MAGIC_LINK_PATH = /^\/([a-zA-Z]{2,3}(-[a-zA-Z\d]+)?\/)?auth\/magic-link(\/|$)/;
const DEVELOPMENT_MARK = '/--/';

/** A link that ends a sign-in which somebody began in a sheet: closing that sheet would undo it. */
export function isAuthReturnUrl(url: string | null | undefined): boolean {
  if (!url) return false;
  return isOAuthCallbackUrl(url) || isSessionTransferLink(url) || isMagicLinkReturn(url);
}

function isMagicLinkReturn(url: string): boolean {
  const [path = ''] = pathBehindScheme(url).split(/[#?]/, 1);
  const mark = path.indexOf(DEVELOPMENT_MARK);
  const appPath = mark < 0 ? path : path.slice(mark + DEVELOPMENT_MARK.length);
  return MAGIC_LINK_PATH.test(`/${appPath.replace(/^\/+/, '')}`);
}

/** Told before a tapped notification opens its page. */
export const notificationOpens = createEvent<[path: string]>();

/** Hears every link and every tapped notification that takes the running app somewhere. */
export function subscribeInboundNavigation(callback: (url: string) => void): () => void {
  const stops = [
    notificationOpens.listen(callback),
    onIncomingLink((url) => {
      if (!isAuthReturnUrl(url)) callback(url);
    }),
  ];
  return () => stops.forEach((stop) => stop());
}

const AFTER_DISMISS = {
  runAfterDismiss: (action: () => void) => action(),
  onDismiss: () => {},
};

/**
 * For an owner that closes its sheet and goes on at once: hide the sheet, then `runAfterDismiss(next)`. Android shows
 * one window over another, so the next step never waits for the sheet to be gone.
 */
export function useAfterModalDismiss(): typeof AFTER_DISMISS {
  return AFTER_DISMISS;
}
