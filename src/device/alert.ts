import { Alert } from 'react-native';

export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

export type AlertQuestion = {
  title: string;
  message?: string;
  /** Up to three, the one that agrees last. */
  buttons: AlertButton[];
  /** Back, or a press beside the alert. */
  onDismiss: () => void;
};

export function showAlert({ title, message, buttons, onDismiss }: AlertQuestion): void {
  Alert.alert(title, message, buttons, { cancelable: true, onDismiss });
}
