import { useEffect, useEffectEvent } from 'react';
import { Modal, StyleSheet, View } from 'react-native';

import { onBackPress } from './backPress';
import type { ModalWindowProps } from './ModalWindow';
import { PressShield } from './PressShield';

/** The page's dialog keeps the focus inside; back presses come to it before they reach the screen below. */
export function ModalWindow({ visible, onBack, onShow, children, testID }: ModalWindowProps) {
  const back = useEffectEvent(() => {
    onBack();
    return true;
  });
  useEffect(() => (visible ? onBackPress(() => back()) : undefined), [visible]);

  return (
    <Modal visible={visible} transparent animationType="fade" onShow={onShow} testID={testID}>
      {/* React hands clicks on to whatever opened the window, as if it stood in there: a card would be pressed, too. */}
      <div onClick={(event) => event.stopPropagation()} style={{ display: 'contents' }}>
        <View tabIndex={-1} style={styles.start} />
        {children}
        <PressShield />
      </div>
    </Modal>
  );
}

const styles = StyleSheet.create({
  // The dialog focuses the first place that can have it: here no button looks chosen before anybody has chosen.
  start: { position: 'absolute', outlineWidth: 0 },
});
