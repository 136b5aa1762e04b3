import type { ReactNode, RefObject } from 'react';
import type { StyleProp, TextInput, ViewStyle } from 'react-native';

import type { LocaleCode } from '../../i18n/locales';
import type { SheetActions, SheetHeader } from './sheetChrome';

export type AppSheetProps = {
  /** Of the sheet's own texts. */
  locale?: LocaleCode;
  visible: boolean;
  /** Every wish to close comes here; only the owner hides the sheet. */
  onClose: () => void;
  testID?: string;
  contentTestID?: string;
  scrimTestID?: string;
  children?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
  header?: SheetHeader;
  /** Drawn with `header`, `chrome` or `blocking` only. */
  actions?: SheetActions;
  /** Only the owner's actions close the sheet. */
  blocking?: boolean;
  /** The close button without a header. */
  chrome?: boolean;
  /** For sheets with text fields. */
  keyboard?: boolean;
  /** A sheet that isn't counted as open: notices, which wait for the others to go. */
  ignorePresence?: boolean;
  closeOnInboundLink?: boolean;
  /** In place of `onClose`, where that gives up what was written: whoever follows a link hasn't. */
  onClosedByLink?: () => void;
  onShow?: () => void;

  /** With `keyboard` only: */
  tall?: boolean;
  scrimDismisses?: boolean;
  focusOnShow?: RefObject<TextInput | null>;
  /** Never called on Android: nothing may depend on it. */
  onDismiss?: () => void;
};

export type SheetFrameProps = AppSheetProps & { noticeChrome: boolean };
