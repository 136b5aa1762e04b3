import { TextInput } from 'react-native';

/** Whether somebody is typing. A phone that can't tell counts as yes: nothing may then cut in. */
export function isTextInputFocused(): boolean {
  try {
    return Boolean(TextInput.State.currentlyFocusedInput?.());
  } catch {
    return true;
  }
}
