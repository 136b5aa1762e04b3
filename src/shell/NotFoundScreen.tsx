/*
 * Shows one fixed line of text, the same in every language.
 */
import { Text } from 'react-native';

export function NotFoundRoute() {
  return <Text>Not found</Text>;
}
