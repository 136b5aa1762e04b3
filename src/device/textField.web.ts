import type { TextInput } from 'react-native';

/** A browser shows its keyboard by itself and names no views. */
export function textFieldTag(_field: TextInput): number | null {
  return null;
}
