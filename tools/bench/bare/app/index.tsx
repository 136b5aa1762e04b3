import { useEffect, useState } from 'react';

import type { CatalogCard } from '../../../../src/titles/types';
import { read, Titles } from '../Titles';

const PAGE = 60;

/** The catalogue as bare as can be: what the app's speed is measured against. */
export default function List() {
  const [cards, setCards] = useState<CatalogCard[]>([]);
  const [page, setPage] = useState(0);
  useEffect(() => {
    void read(`explore?locale=en&offset=${page * PAGE}&limit=${PAGE}`).then(
      ({ results }: { results: CatalogCard[] }) => setCards((shown) => [...shown, ...results]),
    );
  }, [page]);
  return <Titles cards={cards} onEndReached={() => setPage(Math.ceil(cards.length / PAGE))} />;
}
