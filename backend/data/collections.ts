import { FILMS } from './films';
import type { Title, Words } from './model';

/** Lists that the editors keep. */
export type EditorsCollection = {
  id: string;
  title: Words;
  description: Words;
  saves: number;
  titles: Title[];
};

const titles = (...keys: string[]) =>
  keys.flatMap((key) => {
    const title = FILMS.find((film) => film.key === key);
    if (!title) throw new Error(`No film is called ${key}`);
    return [title];
  });

export const EDITORS_COLLECTIONS: EditorsCollection[] = [
  {
    id: 'shadows-on-the-wall',
    title: {
      en: 'Shadows on the wall',
      de: 'Schatten an der Wand',
      es: 'Sombras en la pared',
      ar: 'ظلال على الجدار',
    },
    description: {
      en: 'Crooked streets, long fingers, and light that never comes from where it should.',
      de: 'Schiefe Gassen, lange Finger und Licht, das nie von dort kommt, wo es soll.',
      es: 'Calles torcidas, dedos largos y una luz que nunca viene de donde debe.',
      ar: 'شوارع مائلة وأصابع طويلة وضوء لا يأتي أبدًا من حيث ينبغي.',
    },
    saves: 412,
    titles: titles(
      'nosferatu',
      'the-cabinet-of-dr-caligari',
      'faust',
      'the-phantom-carriage',
      'haxan',
      'metropolis',
    ),
  },
  {
    id: 'without-a-net',
    title: { en: 'Without a net', de: 'Ohne Netz', es: 'Sin red', ar: 'بلا شبكة أمان' },
    description: {
      en: 'They hung from the clock themselves.',
      de: 'Sie hingen selbst an der Uhr.',
      es: 'Eran ellos quienes colgaban del reloj.',
      ar: 'هم أنفسهم من تعلّقوا بالساعة.',
    },
    saves: 389,
    titles: titles(
      'safety-last',
      'the-general',
      'steamboat-bill-jr',
      'sherlock-jr',
      'the-mark-of-zorro',
      'wings',
    ),
  },
  {
    id: 'rain-on-the-neon',
    title: {
      en: 'Rain on the neon',
      de: 'Regen auf Neon',
      es: 'Lluvia sobre neón',
      ar: 'مطر على أضواء النيون',
    },
    description: {
      en: 'Bad luck, worse company and the last bus out of town.',
      de: 'Pech, schlechte Gesellschaft und der letzte Bus aus der Stadt.',
      es: 'Mala suerte, peor compañía y el último autobús que sale de la ciudad.',
      ar: 'حظ سيئ ورفقة أسوأ وآخر حافلة تغادر المدينة.',
    },
    saves: 274,
    titles: titles('detour', 'scarlet-street', 'doa', 'the-hitch-hiker', 'the-stranger', 'blackmail'),
  },
  {
    id: 'made-by-hand',
    title: { en: 'Made by hand', de: 'Von Hand gemacht', es: 'Hechas a mano', ar: 'صُنعت باليد' },
    description: {
      en: 'Paper, scissors, ink, and a great deal of patience.',
      de: 'Papier, Schere, Tusche und sehr viel Geduld.',
      es: 'Papel, tijeras, tinta y muchísima paciencia.',
      ar: 'ورق ومقصّ وحبر وكثير من الصبر.',
    },
    saves: 198,
    titles: titles(
      'the-adventures-of-prince-achmed',
      'gertie-the-dinosaur',
      'steamboat-willie',
      'a-trip-to-the-moon',
    ),
  },
  {
    id: 'to-be-continued',
    title: { en: 'To be continued', de: 'Fortsetzung folgt', es: 'Continuará', ar: 'يُتبع' },
    description: {
      en: 'Serials that left people standing in the street until Thursday.',
      de: 'Serien, die die Leute bis Donnerstag auf der Straße stehen ließen.',
      es: 'Seriales que dejaban a la gente en la calle hasta el jueves.',
      ar: 'مسلسلات كانت تترك الناس واقفين في الشارع حتى الخميس.',
    },
    saves: 151,
    titles: titles('les-vampires', 'fantomas', 'judex', 'the-phantom-empire', 'the-spiders'),
  },
];
