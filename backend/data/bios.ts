import type { Words } from './model';

/** What clubs say of themselves, by their handle. */
export const BIOS: Readonly<Record<string, { language: keyof Words; words: Words }>> = {
  'saturday-matinee': {
    language: 'en',
    words: {
      en: 'Every Saturday at two, whatever the weather. Bring a cushion.',
      de: 'Jeden Samstag um zwei, bei jedem Wetter. Bringt ein Kissen mit.',
      es: 'Todos los sábados a las dos, haga el tiempo que haga. Trae un cojín.',
      ar: 'كل سبت في الثانية، مهما كان الطقس. أحضروا وسادة.',
    },
  },
  balcony: {
    language: 'de',
    words: {
      de: 'Von oben sieht man mehr. Vor allem die Hüte.',
      en: 'You see more from up here. Mostly hats.',
    },
  },
};
