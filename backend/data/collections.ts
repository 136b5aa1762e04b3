/*
 * Holds the public collections the backend starts with, each with its words in several languages,
 * an owner and the refs of its titles. The list is put together while the module loads: the titles
 * helper looks films up by key, and SHORTS and SHOWCASE supply refs directly. An unknown key
 * therefore stops the start instead of leaving a gap in a collection. The array isn't wrapped in
 * resettable, so a change made to it at runtime would outlive a reset.
 */
import type { CatalogRef } from '../../src/core/catalogRefs';
import { FILMS } from './films';
import type { Words } from './model';
import { collectionId } from './publicIds';
import { SHORTS } from './shorts';
import { SHOWCASE } from './showcase';

/**
 * displayName can be null for an owner who is still there, as with late-show, so it is the removed
 * flag, and not a missing name, that tells whether the owner is gone.
 */
export type Club = { handle: string; displayName: string | null; removed: boolean };

/** Public collections that are there from the start, the newest first. */
export type SharedCollection = {
  /**
   * Each entry passes collectionId a name of its own, separate from the translated title, so the
   * wording can change without touching the id.
   */
  id: string;
  /**
   * The entries below give en, de, es and ar, in title and description alike.
   */
  title: Words;
  description: Words;
  /**
   * Five entries share the EDITORS object, while the two of saturday-matinee each have their own
   * copy, so owners are to be compared by handle and not by identity.
   */
  owner: Club;
  /**
   * A starting number that has no part in the order: 1204 stands next to last.
   */
  saves: number;
  /**
   * Refs, not keys, in the order in which the entry names them.
   */
  titles: CatalogRef[];
  /**
   * Keyed by a title's ref, and optional twice over: an entry may have no notes at all, and where
   * it has some, a title may still lack one. lost-cut-and-found has four titles and one note.
   */
  notes?: Partial<Record<CatalogRef, string>>;
};

/**
 * Turns film keys into refs, keeping the order given. It has to stand above SHARED_COLLECTIONS,
 * which calls it while the module loads.
 */
const titles = (...keys: string[]) =>
  keys.map((key) => {
    // Only FILMS is searched, so under-a-glass-roof takes its refs from SHORTS itself.
    const title = FILMS.find((film) => film.key === key);
    // Without this, a misspelt key would fail on title.ref with no word of which key it was.
    if (!title) throw new Error(`No film is called ${key}`);
    return title.ref;
  });

const EDITORS: Club = { handle: 'lumora', displayName: 'Lumora', removed: false };

/**
 * The place in the array is the order, as entries carry no date to sort by; a newer collection
 * goes to the top. In lost-cut-and-found the ref of removedFilm stands both among the titles and
 * as the key of its note, so the two have to change together.
 */
export const SHARED_COLLECTIONS: SharedCollection[] = [
  {
    id: collectionId('shadows-on-the-wall'),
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
    owner: EDITORS,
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
    id: collectionId('without-a-net'),
    title: { en: 'Without a net', de: 'Ohne Netz', es: 'Sin red', ar: 'بلا شبكة أمان' },
    description: {
      en: 'They hung from the clock themselves.',
      de: 'Sie hingen selbst an der Uhr.',
      es: 'Eran ellos quienes colgaban del reloj.',
      ar: 'هم أنفسهم من تعلّقوا بالساعة.',
    },
    owner: EDITORS,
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
    id: collectionId('rain-on-the-neon'),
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
    owner: EDITORS,
    saves: 274,
    titles: titles('detour', 'scarlet-street', 'doa', 'the-hitch-hiker', 'the-stranger', 'blackmail'),
  },
  {
    id: collectionId('made-by-hand'),
    title: { en: 'Made by hand', de: 'Von Hand gemacht', es: 'Hechas a mano', ar: 'صُنعت باليد' },
    description: {
      en: 'Paper, scissors, ink, and a great deal of patience.',
      de: 'Papier, Schere, Tusche und sehr viel Geduld.',
      es: 'Papel, tijeras, tinta y muchísima paciencia.',
      ar: 'ورق ومقصّ وحبر وكثير من الصبر.',
    },
    owner: EDITORS,
    saves: 198,
    titles: titles(
      'the-adventures-of-prince-achmed',
      'gertie-the-dinosaur',
      'steamboat-willie',
      'a-trip-to-the-moon',
    ),
  },
  {
    id: collectionId('to-be-continued'),
    title: { en: 'To be continued', de: 'Fortsetzung folgt', es: 'Continuará', ar: 'يُتبع' },
    description: {
      en: 'Serials that left people standing in the street until Thursday.',
      de: 'Serien, die die Leute bis Donnerstag auf der Straße stehen ließen.',
      es: 'Seriales que dejaban a la gente en la calle hasta el jueves.',
      ar: 'مسلسلات كانت تترك الناس واقفين في الشارع حتى الخميس.',
    },
    owner: EDITORS,
    saves: 151,
    titles: titles('les-vampires', 'fantomas', 'judex', 'the-phantom-empire', 'the-spiders'),
  },
  {
    id: collectionId('under-a-glass-roof'),
    title: {
      en: 'Under a glass roof',
      de: 'Unter dem Glasdach',
      es: 'Bajo un techo de cristal',
      ar: 'تحت سقف من زجاج',
    },
    description: {
      en: 'Everything we could find from a studio that was lit by the sun.',
      de: 'Alles, was wir aus einem Studio finden konnten, in dem die Sonne das Licht machte.',
      es: 'Todo lo que encontramos de un estudio iluminado por el sol.',
      ar: 'كل ما وجدناه من استوديو أضاءته الشمس.',
    },
    owner: { handle: 'saturday-matinee', displayName: 'Saturday Matinee', removed: false },
    saves: 96,
    titles: SHORTS.map(({ ref }) => ref),
  },
  {
    id: collectionId('lost-cut-and-found'),
    title: {
      en: 'Lost, cut and found',
      de: 'Verloren, gekürzt, gefunden',
      es: 'Perdidas, cortadas, halladas',
      ar: 'ضاعت وقُصّت ثم وُجدت',
    },
    description: {
      en: 'Films that nearly nobody got to see. One is still missing.',
      de: 'Filme, die fast niemand zu sehen bekam. Einer fehlt noch immer.',
      es: 'Películas que casi nadie llegó a ver. Una sigue sin aparecer.',
      ar: 'أفلام كاد لا يراها أحد، وأحدها ما زال مفقودًا.',
    },
    owner: { handle: 'saturday-matinee', displayName: 'Saturday Matinee', removed: false },
    saves: 73,
    titles: [...titles('a-page-of-madness', 'greed', 'napoleon'), SHOWCASE.removedFilm],
    notes: { [SHOWCASE.removedFilm]: 'The last known copy burned. Look in your attic.' },
  },
  {
    id: collectionId('faster-than-you-can-read'),
    title: {
      en: 'Faster than you can read',
      de: 'Schneller, als man lesen kann',
      es: 'Más rápido de lo que lees',
      ar: 'أسرع مما تقرأ',
    },
    description: {
      en: 'Sound had just arrived, and nobody would stop talking.',
      de: 'Der Ton war gerade da, und niemand hörte mehr auf zu reden.',
      es: 'Acababa de llegar el sonido y nadie paraba de hablar.',
      ar: 'وصل الصوت للتو، ولم يتوقف أحد عن الكلام.',
    },
    owner: { handle: 'late-show', displayName: null, removed: false },
    saves: 1204,
    titles: titles('his-girl-friday', 'my-man-godfrey', 'animal-crackers', 'charade'),
  },
  {
    id: collectionId('she-decides'),
    title: { en: 'She decides', de: 'Sie entscheidet', es: 'Ella decide', ar: 'القرار لها' },
    description: {
      en: 'Nobody asked them to wait, and they wouldn’t have.',
      de: 'Niemand bat sie zu warten. Sie hätten es auch nicht getan.',
      es: 'Nadie les pidió que esperaran, y no lo habrían hecho.',
      ar: 'لم يطلب منهن أحد الانتظار، وما كنّ لينتظرن.',
    },
    owner: { handle: '', displayName: null, removed: true },
    saves: 1,
    titles: titles('it', 'pandoras-box', 'the-goddess', 'the-blue-angel', 'the-passion-of-joan-of-arc'),
  },
];
