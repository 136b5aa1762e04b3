/*
 * Decides which scene goes with a film or an episode, and hands back the drawing function rather
 * than a drawing. A film is looked up by key first, then by words in its title, and is otherwise
 * given a seeded pick from the scenes of its first genre. An episode skips the lookup by key and
 * may draw on any of the series' genres. The caller supplies size, colours and random numbers
 * later, so a choice made here can be drawn at different sizes.
 */
import type { Title } from '../data/model';
import { randomFor } from '../data/random';
import { clockFace, crookedTown, lampStreet, rooftops, skyline } from './scenes/city';
import { darkCastle, domes, forest, longNeck, mesas, snowPeaks, temple, wheatField } from './scenes/land';
import { locomotive, projector, steamer, telephone, warship } from './scenes/machines';
import {
  airship,
  butterfly,
  candleNight,
  cauldron,
  emptyFrame,
  hornedOne,
  magicHat,
  playingCards,
  underSea,
} from './scenes/magic';
import {
  crossedBlades,
  flames,
  greatEye,
  greatMask,
  greatPlant,
  playedKing,
  rose,
  spiderWeb,
  stageCurtain,
  tallWindow,
  twoHats,
  umbrellas,
} from './scenes/signs';
import { biplanes, greatMoon, nightRoad, orbits, sunsetLake } from './scenes/sky';
import type { Stage } from './shapes';

/**
 * Returns a run of SVG elements without an svg element around them, so a poster can place the
 * result among its own shapes before wrapping the whole.
 */
export type Scene = (stage: Stage) => string;

/** What a film's poster shows, where its story asks for it. */
const SCENES: Partial<Record<string, Scene>> = {
  metropolis: skyline,
  nosferatu: darkCastle,
  'a-trip-to-the-moon': greatMoon,
  'the-general': locomotive,
  'night-of-the-living-dead': forest,
  charade: umbrellas,
  'his-girl-friday': telephone,
  'the-kid': twoHats,
  'the-gold-rush': snowPeaks,
  'the-cabinet-of-dr-caligari': crookedTown,
  'battleship-potemkin': warship,
  sunrise: sunsetLake,
  'safety-last': clockFace,
  'the-passion-of-joan-of-arc': tallWindow,
  'the-phantom-of-the-opera': stageCurtain,
  'man-with-a-movie-camera': greatEye,
  'all-quiet-on-the-western-front': wheatField,
  'the-blue-angel': stageCurtain,
  'my-man-godfrey': skyline,
  'sherlock-jr': projector,
  'un-chien-andalou': greatEye,
  'pandoras-box': rose,
  wings: biplanes,
  'the-great-train-robbery': locomotive,
  'steamboat-willie': steamer,
  'the-thief-of-bagdad': domes,
  intolerance: temple,
  greed: mesas,
  faust: flames,
  'the-last-laugh': lampStreet,
  haxan: flames,
  'the-phantom-carriage': forest,
  napoleon: temple,
  'steamboat-bill-jr': steamer,
  it: rose,
  blackmail: telephone,
  'the-lodger': lampStreet,
  'the-stranger': clockFace,
  'scarlet-street': lampStreet,
  detour: nightRoad,
  doa: lampStreet,
  'the-hitch-hiker': nightRoad,
  'carnival-of-souls': sunsetLake,
  'the-little-shop-of-horrors': greatPlant,
  'white-zombie': darkCastle,
  'house-on-haunted-hill': darkCastle,
  'animal-crackers': stageCurtain,
  'the-lost-world': longNeck,
  'the-mark-of-zorro': greatMask,
  'nanook-of-the-north': snowPeaks,
  'within-our-gates': tallWindow,
  cabiria: temple,
  linferno: flames,
  'the-adventures-of-prince-achmed': domes,
  earth: wheatField,
  aelita: orbits,
  'people-on-sunday': sunsetLake,
  'under-the-roofs-of-paris': rooftops,
  'a-page-of-madness': crookedTown,
  orochi: crossedBlades,
  'the-goddess': lampStreet,
  'raja-harishchandra': temple,
  'a-throw-of-dice': playedKing,
  'the-saga-of-gosta-berling': snowPeaks,
  'the-abyss': rose,
  'master-of-the-house': tallWindow,
  'the-cursed-village': wheatField,
  'the-sentimental-bloke': twoHats,
  'gertie-the-dinosaur': longNeck,
  rain: umbrellas,
  'les-vampires': rooftops,
  fantomas: greatMask,
  judex: greatMask,
  'the-phantom-empire': mesas,
  'the-spiders': spiderWeb,
  'the-magic-lantern-hour': projector,
  'a-hundred-and-twenty-faces': greatEye,
};

/** A title often says it itself. */
const BY_WORD: readonly [words: RegExp, scene: Scene][] = [
  [/castle|manor|haunted/i, darkCastle],
  [/\bcards?\b|gambler/i, playingCards],
  [/moon|astronomer|eclipse|comet/i, greatMoon],
  [/satan|devil|imp\b|demon/i, hornedOne],
  [/hell|infernal|flame|fire\b|burning|eruption/i, flames],
  [/butterfl|fly\b|fairies/i, butterfly],
  [/\bseas?\b|mermaid|divers|channel|island/i, underSea],
  [/portrait|frame|painted|drawing|photograph/i, emptyFrame],
  [/magic|illusion|trick|conjur|hat\b|vanish/i, magicHat],
  [/airship|voyage|inventor|travels/i, airship],
  [/automobile|train\b|locomotive|moving/i, locomotive],
  [/pole\b|snow|winter/i, snowPeaks],
  [/cauldron|retort|surge|glue|x-rays|cook|well\b|monster/i, cauldron],
  [/arabian|rajah|brahmin|cleopatra/i, domes],
  [/night|dream|sleeping|inn\b|bed\b|candle/i, candleNight],
  [/clock/i, clockFace],
  [/rose|garden|orchard/i, rose],
  [/riding|marsh|quarry/i, forest],
  [/water/i, sunsetLake],
  [/knight|queen|duel|musketeer|tell\b/i, crossedBlades],
  [/roofs|chimney/i, rooftops],
  [/lantern/i, projector],
  [/umbrella/i, umbrellas],
  [/signal|telegram|wireless/i, telephone],
  [/harbour|ferryman|lighthouse/i, steamer],
  [/witness|spirit|oracle|prophet/i, greatEye],
  [/ball\b|barber|ballet|band\b|melo|masquerade|carousel/i, stageCurtain],
  [/joan|convent|anthony|miracle|hamlet/i, tallWindow],
];

/**
 * The fallback when neither key nor title settles the scene. Adding, removing or reordering
 * entries can change the picture of titles that were already getting one from that list, since the
 * pick depends on what the list holds.
 */
const BY_GENRE: Record<string, readonly Scene[]> = {
  horror: [darkCastle, forest, hornedOne, spiderWeb, crookedTown, candleNight],
  'science-fiction': [greatMoon, orbits, skyline, biplanes],
  western: [mesas, locomotive],
  war: [biplanes, warship, wheatField],
  crime: [lampStreet, rooftops, greatMask, nightRoad],
  thriller: [lampStreet, nightRoad, telephone, greatEye],
  mystery: [greatMask, crookedTown, spiderWeb, tallWindow],
  history: [temple, warship, tallWindow, playedKing],
  adventure: [domes, steamer, snowPeaks, longNeck, crossedBlades],
  music: [stageCurtain, rooftops, rose],
  romance: [rose, sunsetLake, umbrellas],
  family: [twoHats, greatMoon, forest],
  animation: [domes, longNeck, steamer],
  documentary: [projector, greatEye, wheatField, umbrellas],
  experimental: [orbits, greatEye, umbrellas],
  fantasy: [greatMoon, stageCurtain, domes, playedKing, magicHat, butterfly, candleNight, airship],
  comedy: [twoHats, clockFace, stageCurtain, playingCards, magicHat, emptyFrame, umbrellas],
  action: [crossedBlades, locomotive, biplanes],
  drama: [sunsetLake, tallWindow, wheatField, lampStreet, forest],
};

/**
 * The key wins over the title and the title over the genre. Metropolis gets its skyline whatever
 * its genres are, while a film without an entry called "Winter Rose" gets snowPeaks: the row with
 * winter stands above the row with rose, and find stops at the first match.
 */
export function sceneOf({ key, title, genres }: Pick<Title, 'key' | 'title' | 'genres'>): Scene {
  // Words without \b also match inside longer ones, so moon finds "Moonlight". The patterns must
  // stay without the g flag, because test would then remember its last position and the same title
  // could match on one call and miss on the next.
  const known = SCENES[key] ?? BY_WORD.find(([words]) => words.test(title))?.[1];
  if (known) return known;
  // The prefix gives this pick a seed of its own, apart from the one used for the poster's layout
  // and the one used inside the scene.
  const { pick } = randomFor(`scene of ${key}`);
  // Only the first genre counts. A film with no genres is treated as drama, and a genre missing
  // from the table leads to sunsetLake.
  return pick(BY_GENRE[genres[0] ?? 'drama'] ?? [sunsetLake]);
}

/** An episode's still shows what its title speaks of, else something of the series' kind. */
export function sceneOfEpisode(
  { ref, title }: { ref: string; title: string },
  genres: readonly string[],
): Scene {
  // Seeded by the episode's ref, so episodes of one series don't share a seed even when their
  // genres are the same.
  const { pick } = randomFor(`still of ${ref}`);
  const spoken = BY_WORD.find(([words]) => words.test(title))?.[1];
  // Without a telling title there are two draws in a fixed order: the inner pick takes a genre,
  // the outer one a scene from its list. A genre missing from the table gives sunsetLake here as
  // well.
  return spoken ?? pick(BY_GENRE[pick(genres)] ?? [sunsetLake]);
}
