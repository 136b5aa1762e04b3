import { findNodeHandle, type TextInput } from 'react-native';

/** The native side's name for a text field. */
export function textFieldTag(field: TextInput): number | null {
  return findNodeHandle(field);
}
