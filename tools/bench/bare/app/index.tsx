import { FlashList } from '@shopify/flash-list';
import { Image } from 'expo-image';
import { useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { CatalogCard } from '../../../../src/titles/types';

const PAGE = 60;
const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'X-Phone-User-Agent': 'Bare/1 (x; y)',
};

/** As little as can show the catalogue's titles and open one: what the app's speed is measured against. */
export default function List() {
  const router = useRouter();
  const [cards, setCards] = useState<CatalogCard[]>([]);
  const [page, setPage] = useState(0);
  useEffect(() => {
    fetch(`/api/v1/catalog/explore?locale=en&offset=${page * PAGE}&limit=${PAGE}`, { headers })
      .then((response) => response.json())
      .then(({ results }: { results: CatalogCard[] }) => setCards((shown) => [...shown, ...results]));
  }, [page]);

  return (
    <FlashList
      testID="list"
      data={cards}
      keyExtractor={({ id }) => id}
      onEndReached={() => setPage(Math.ceil(cards.length / PAGE))}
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
