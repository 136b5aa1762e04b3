/*
 * Draws a plain list of title cards and fetches catalogue answers for it. A page calls `read` with
 * a path and query, takes the cards out of the parsed JSON and hands them to `Titles`, where a
 * press opens the card's own page by its id.
 */
import { FlashList } from '@shopify/flash-list';
import { Image } from 'expo-image';
import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { CatalogCard } from '../../../src/titles/types';

const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'X-Phone-User-Agent': 'Bare/1 (x; y)',
};

/**
 * The address names no host, so in the browser the request goes to the server that the page came
 * from.
 */
export async function read(path: string) {
  const response = await fetch(`/api/v1/catalog/${path}`, { headers });
  return response.json();
}

/** As little as can show titles and open one. */
export function Titles({ cards, onEndReached }: { cards: CatalogCard[]; onEndReached?: () => void }) {
  const router = useRouter();
  return (
    <FlashList
      testID="list"
      data={cards}
      keyExtractor={({ id }) => id}
      onEndReached={onEndReached}
      onEndReachedThreshold={2}
      renderItem={({ item }) => (
        <Pressable testID="card" onPress={() => router.push(`/title/${item.id}`)} style={styles.row}>
          <Image source={item.poster?.srcset?.[0]?.url} style={styles.picture} />
          <View>
            <Text numberOfLines={1}>{item.title}</Text>
            <Text>{item.year}</Text>
          </View>
        </Pressable>
      )}
    />
  );
}

/** As high as a title on home, so that a screen holds as many. */
const styles = StyleSheet.create({
  row: { height: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  picture: { width: 34, height: 51 },
});
