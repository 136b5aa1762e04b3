/*
 * Returns the gradient text as the CSS backgroundImage of a style.
 */
import type { ViewStyle } from 'react-native';

export function gradientBackground(gradient: string): ViewStyle {
  const style: ViewStyle & { backgroundImage: string } = { backgroundImage: gradient };
  return style;
}
