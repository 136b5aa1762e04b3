/*
 * Looks up titles whenever the text in the field changes, and shows the answer's cards in the
 * shared list below it.
 */
import { useEffect, useState } from 'react';
import { TextInput } from 'react-native';

import type { CatalogCard } from '../../../../src/titles/types';
import { read, Titles } from '../Titles';

export default function Search() {
  const [text, setText] = useState('');
  const [cards, setCards] = useState<CatalogCard[]>([]);
  useEffect(() => {
    // An empty field, as on the first draw, asks the backend for nothing.
    if (text === '') return;
    void read(`search?locale=en&q=${encodeURIComponent(text)}`).then(
      ({ titles }: { titles: { results: CatalogCard[] } }) => setCards(titles.results),
    );
  }, [text]);
  return (
    <>
      <TextInput autoFocus value={text} onChangeText={setText} />
      <Titles cards={cards} />
    </>
  );
}
