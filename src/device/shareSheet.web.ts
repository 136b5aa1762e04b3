import { copyText } from './clipboard';
import { showPhoneDialog } from './phone/dialog';

export async function shareText(message: string): Promise<void> {
  await copyText(message);
  showPhoneDialog({
    testId: 'phone-share',
    title: 'Copied to share',
    details: [{ label: 'Text', testId: 'phone-share-text', value: message }],
    buttons: [{ label: 'Close', testId: 'phone-share-close' }],
    onDismiss: () => {},
  });
}
