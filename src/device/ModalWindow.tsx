import type { ReactNode } from 'react';
import { Modal } from 'react-native';

import { PressShield } from './PressShield';

export type ModalWindowProps = {
  visible: boolean;
  /** The back button. Listeners of `onBackPress` hear nothing while the window is open. */
  onBack: () => void;
  onShow?: () => void;
  /** Android never tells: nothing may depend on it. */
  onDismiss?: () => void;
  children: ReactNode;
  testID?: string;
};

/** A transparent window over the whole app, system bars included. */
export function ModalWindow({ onBack, children, ...passedOn }: ModalWindowProps) {
  return (
    <Modal
      {...passedOn}
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onBack}
    >
      {children}
      <PressShield />
    </Modal>
  );
}
