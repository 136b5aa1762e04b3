import type { ReactNode } from 'react';
import { findNodeHandle, type TextInput, type TextInputProps, type TextStyle } from 'react-native';

/** The native side's name for a text field. */
export function textFieldTag(field: TextInput): number | null {
  return findNodeHandle(field);
}

/** What a field shows: its text in runs of their own style. */
export function styledFieldText(
  _text: string,
  runs: ReactNode[],
): Pick<TextInputProps, 'value' | 'children'> {
  return { children: runs };
}

/** Of a field that is as high as its text. */
export const GROWING_FIELD: TextStyle = {};
