import type { ViewStyle } from 'react-native';

/** A background in CSS gradient text. */
export function gradientBackground(gradient: string): ViewStyle {
  return { experimental_backgroundImage: gradient };
}
