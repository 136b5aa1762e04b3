import type { AlertQuestion } from './alert';
import { showPhoneDialog } from './phone/dialog';

export function showAlert({ title, message, buttons, onDismiss }: AlertQuestion): void {
  showPhoneDialog({
    testId: 'alert',
    title,
    text: message,
    buttons: buttons.map(({ text, onPress }, at) => ({
      label: text,
      testId: `alert-button-${at + 1}`,
      onPress,
    })),
    onDismiss,
  });
}
