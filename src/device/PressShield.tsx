import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Two presses within this time are one double press. */
const DOUBLE_PRESS_MS = 300;

/**
 * Lies over a window or page that has just opened. Whoever presses twice means the button, which the first press has
 * answered: the second must not close the window, or choose what has come to lie under the finger.
 */
export function PressShield() {
  const [isUp, setIsUp] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setIsUp(false), DOUBLE_PRESS_MS);
    return () => clearTimeout(timer);
  }, []);
  return isUp && <View onStartShouldSetResponder={() => true} style={styles.shield} />;
}

const styles = StyleSheet.create({
  // In a browser a double press also marks the word that is nearest.
  shield: { position: 'absolute', inset: 0, userSelect: 'none' },
});
