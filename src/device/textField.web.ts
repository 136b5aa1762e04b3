import type { ReactNode } from 'react';
import type { TextInput, TextInputProps, TextStyle } from 'react-native';

/** A browser shows its keyboard by itself and names no views. */
export function textFieldTag(_field: TextInput): number | null {
  return null;
}

/** A browser's field has one style. */
export function styledFieldText(
  text: string,
  _runs: ReactNode[],
): Pick<TextInputProps, 'value' | 'children'> {
  return { value: text };
}

/** By itself, a browser's field has two lines and scrolls. */
export const GROWING_FIELD = { fieldSizing: 'content' } as TextStyle;
