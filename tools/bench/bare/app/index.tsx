import { FlashList } from '@shopify/flash-list';
import { Image } from 'expo-image';
import { useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';

import type { CatalogCard } from '../../../../src/titles/types';

const PAGE = 60;
const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'X-Phone-User-Agent': 'Bare/1 (x; y)',
};

/** As little as can show the catalogue's posters and open one: what the app's speed is measured against. */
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
      numColumns={2}
      keyExtractor={({ id }) => id}
      onEndReached={() => setPage(Math.ceil(cards.length / PAGE))}
      onEndReachedThreshold={2}
      renderItem={({ item }) => (
        <Pressable testID="card" onPress={() => router.push(`/title/${item.id}`)} style={{ padding: 8 }}>
          <Image
            source={item.poster?.srcset?.find(({ width }) => width >= 240)?.url}
            style={{ width: '100%', aspectRatio: 2 / 3 }}
          />
          <View>
            <Text numberOfLines={1}>{item.title}</Text>
            <Text>{item.year}</Text>
          </View>
        </Pressable>
      )}
    />
  );
}
