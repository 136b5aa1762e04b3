/*
 * Shows only the reference from the address, as the barest page a card can open.
 */
import { useLocalSearchParams } from 'expo-router';
import { Text, View } from 'react-native';

export default function Title() {
  const { ref } = useLocalSearchParams<{ ref: string }>();
  return (
    <View testID="title">
      <Text>{ref}</Text>
    </View>
  );
}
