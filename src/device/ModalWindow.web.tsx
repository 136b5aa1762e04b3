import { useEffect, useEffectEvent, useState } from 'react';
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

  const [showings, setShowings] = useState(0);
  const tellShown = useEffectEvent(() => onShow?.());
  // An effect runs after the dialog's own: until then, a window that is just closing takes the focus back from a field.
  useEffect(() => {
    if (showings > 0) tellShown();
  }, [showings]);

  return (
    <Modal
      visible={visible}
      transparent
      animationType="fade"
      onShow={() => setShowings((count) => count + 1)}
      testID={testID}
    >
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
