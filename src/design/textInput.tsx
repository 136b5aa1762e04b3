import type { Ref } from 'react';
import { TextInput as PlatformTextInput, type TextInputProps } from 'react-native';

import { isWindowFocusKeyboardAvailable, showKeyboardWhenWindowFocused } from '../device/nativeCore';
import { textFieldTag } from '../device/textField';

/** A field that people are asked to paste into keeps its menu. */
export type AppTextInputProps = TextInputProps & { ref?: Ref<PlatformTextInput>; pastable?: boolean };

let textToolbarHidden = false;

/** Hides the cut, copy and paste menu of text fields, from each field's next redraw on. */
export function setTextToolbarHidden(hidden: boolean): void {
  textToolbarHidden = hidden;
}

export function isTextToolbarHidden(): boolean {
  return textToolbarHidden;
}

export function TextInput({ pastable = false, ...props }: AppTextInputProps) {
  // The switch is no state of React's: the compiler must not remember what it said.
  'use no memo';
  const menuHidden = props.contextMenuHidden === true || (textToolbarHidden && !pastable);
  return <PlatformTextInput {...props} contextMenuHidden={menuHidden} />;
}

/** Focuses a field in a window that may still be opening, where focus alone brings no keyboard. */
export function focusSheetField(field: PlatformTextInput | null | undefined): void {
  if (!field) return;
  field.focus();
  if (!isWindowFocusKeyboardAvailable()) return;
  const tag = textFieldTag(field);
  if (tag !== null) showKeyboardWhenWindowFocused(tag);
}
