/*
 * Builds the posts, replies and requests that the community starts with, as seeds that name their
 * writers by key and give their age in hours. Posts written by hand, one long generated thread, a
 * run of held advertising and the requests are joined at the end into a single list. Films are
 * looked up while the module loads, so the film and showcase data must be ready before it, and an
 * unknown film key stops the import. Seeds refer to one another by plain id, which nothing here
 * verifies.
 */
import type { CatalogRef } from '../../src/core/catalogRefs';
import type { CommunityRequestState } from '../../src/community/model/records/vocabulary';
import { FILMS } from './films';
import type { Words } from './model';
import { SHOWCASE } from './showcase';

/** Who writes here from the start: clubs, the team, and somebody who has left. */
export const CLUBS = {
  team: { handle: 'lumora', displayName: 'Lumora', staff: true },
  matinee: { handle: 'saturday-matinee', displayName: 'Saturday Matinee' },
  lateShow: { handle: 'late-show', displayName: null },
  lastRow: { handle: 'last-row', displayName: 'الصف الأخير' },
  balcony: { handle: 'balcony', displayName: 'Balkon, links' },
  newcomer: { handle: null, displayName: null },
  gone: { handle: 'closed-house', displayName: 'Closed House', removed: true },
} as const;
/**
 * These are the keys of `CLUBS`, not the handles: `lateShow`, not `late-show`. The handle wouldn't
 * do as a key, because `newcomer` has none. An entry added to `CLUBS` may at once be used as a
 * writer.
 */
export type ClubName = keyof typeof CLUBS;

/** Its own posts are there from the start. */
export const KNOWN_WRITER = 'member@lumora.example';
/** Its name, as long as it hasn't signed in. */
export const KNOWN_HANDLE = 'regular';

/** What somebody wrote, and its translations. */
export type Written = Partial<Words>;
/**
 * Follows the keys of `Words`, so a language added there is accepted here without a change.
 */
export type Language = keyof Words;

/**
 * A reply has words, an event, or both: `wanted-double-bill` is answered with a state change and a
 * text, `wanted-london` with the state change alone. Only `by` is required, so the compiler also
 * accepts a reply with neither. Replies have no id and no age; their place in the array is all
 * that orders them.
 */
export type ReplySeed = {
  /**
   * The second part is the literal value of the constant and not any string, so a mistyped writer
   * fails to compile.
   */
  by: ClubName | typeof KNOWN_WRITER;
  language?: Language;
  body?: Written;
  likes?: number;
  /** What it did to the request. */
  event?: {
    /**
     * Decides which of the fields below are filled: `STATE_CHANGED` comes with `outcome`,
     * `MERGED_INTO` with `linkedPostId`. It is a plain string, so a misspelt kind goes unnoticed
     * by the compiler.
     */
    kind: string;
    /**
     * Repeats the `state` of the request that it answers. The type doesn't tie the two together,
     * so change both at once, or the thread tells of another result than the request shows.
     */
    outcome?: string;
    flair?: string;
    automated?: boolean;
    meTooCount?: number;
    /**
     * The `id` of another seed. `wanted-twice` points to `wanted-village` this way; rename that
     * post and this text has to follow.
     */
    linkedPostId?: string;
  };
  /** The titles that it brought. */
  titles?: CatalogRef[];
};

/**
 * One shape for posts of every kind: `request` turns a post into a request, `removed` into one
 * that was taken away, and `marks` adds the rest. The fields are independent of one another in the
 * type, so it is up to the seeds to combine them sensibly.
 */
export type PostSeed = {
  /**
   * Must be unique across all the lists that are joined below, the generated ones included, which
   * take `how-often` and `tickets-0` to `tickets-18`.
   */
  id: string;
  by: ClubName | typeof KNOWN_WRITER;
  /** Readers of another language get a translation where there is one. */
  language?: Language;
  headline?: Written;
  /**
   * Required, yet no single language is: `arabic-train` has Arabic only. Code that reads `body.en`
   * without a fallback would find nothing there.
   */
  body: Written;
  /**
   * Left out where a post belongs to no title, as in the held advertising.
   */
  about?: CatalogRef[];
  /**
   * Counts backwards, so a larger number is an older post. Fractions are allowed: 0.1 is six
   * minutes.
   */
  hoursAgo: number;
  likes?: number;
  /**
   * Several can apply at once: `the-last-morning` is both `nsfw` and `spoiler`, and whoever shows
   * it has to respect both.
   */
  marks?: ('pinned' | 'official' | 'edited' | 'locked' | 'spoiler' | 'nsfw' | 'spoilerSetByStaff' | 'held')[];
  /**
   * Holds two sorts of answer: `author` says who took the post away, `SPAM` says why it went. The
   * seed stays in the list with its writer and its likes.
   */
  removed?: 'author' | 'SPAM';
  announcement?: boolean;
  request?: {
    /**
     * A request that is `OPEN` has no reply from the team yet; those in any other state here have
     * one that carries the matching event.
     */
    state: CommunityRequestState;
    /**
     * May be 0, as for `wanted-match`, so don't test it for truth to find out whether there is a
     * request.
     */
    wanted: number;
    /**
     * Independent of `state`: `wanted-village` is `OPEN` again with 1 here.
     */
    declinedBefore?: number;
    /** An older request for the same title. */
    twin?: string;
  };
  replies?: ReplySeed[];
};

/**
 * Turns a film's key into the reference that posts carry. It throws instead of returning
 * undefined, and as it is called while the lists below are built, a wrong key shows up on import
 * and not later as a post without its film.
 */
function film(key: string): CatalogRef {
  // If two films had the same key, the first would win.
  const title = FILMS.find((each) => each.key === key);
  if (!title) throw new Error(`No film is called ${key}`);
  return title.ref;
}

/**
 * Each shows another combination of languages, marks, age and replies, so check what a post is the
 * example of before changing it. The texts mention films by title and year and writers by handle,
 * both after an at sign: a new handle for `lateShow` has to be carried into `robot-hands` as well.
 */
const POSTS_ABOUT_FILMS: PostSeed[] = [
  {
    id: 'welcome',
    by: 'team',
    announcement: true,
    marks: ['pinned', 'official'],
    headline: {
      en: 'Restored, with every tint',
      de: 'Restauriert, mit jeder Färbung',
      es: 'Restaurada, con todos sus tintes',
      ar: 'نسخة مرممة بكل ألوانها',
    },
    body: {
      en: 'The new copy of @Metropolis (1927) has the amber of the upper city and the blue of the catacombs again. If you downloaded the old one, fetch it anew: it costs you nothing.\n\nThank you to everybody who told us about the missing reel.',
      de: 'Die neue Kopie von @Metropolis (1927) hat wieder das Bernstein der oberen Stadt und das Blau der Katakomben. Wer die alte geladen hat, holt sie einfach neu.\n\nDanke an alle, die uns von der fehlenden Rolle erzählt haben.',
      es: 'La nueva copia de @Metropolis (1927) recupera el ámbar de la ciudad alta y el azul de las catacumbas. Si descargaste la antigua, vuelve a bajarla.\n\nGracias a quienes nos avisaron del rollo que faltaba.',
      ar: 'تستعيد النسخة الجديدة من @Metropolis (1927) كهرمان المدينة العليا وزرقة السراديب. من حمّل النسخة القديمة فليحمّلها من جديد.\n\nشكرًا لكل من أخبرنا عن البكرة المفقودة.',
    },
    about: [SHOWCASE.film],
    hoursAgo: 30,
    likes: 812,
  },
  {
    id: 'robot-hands',
    by: 'matinee',
    headline: { en: 'Watch her hands', de: 'Achtet auf ihre Hände' },
    body: {
      en: 'Maria folds her hands, the robot never does. Once you have seen it in @Metropolis (1927), you know within a second which of the two stands there. @late-show found it first.',
      de: 'Maria faltet die Hände, der Roboter nie. Wer das in @Metropolis (1927) einmal gesehen hat, weiß sofort, welche von beiden da steht. Entdeckt hat es @late-show.',
    },
    about: [SHOWCASE.film],
    hoursAgo: 3,
    likes: 48,
    marks: ['edited'],
    replies: [
      {
        by: 'team',
        body: {
          en: 'We have just watched it again, and you are right. In the whole second half there is one single exception, at the cathedral, and it may well be a mistake of the cutter.',
          de: 'Wir haben ihn gleich noch einmal angesehen, und ihr habt recht. In der ganzen zweiten Hälfte gibt es genau eine Ausnahme.',
        },
        likes: 21,
      },
      { by: 'lateShow', body: { en: 'Told you!' }, likes: 4 },
      { by: 'newcomer', body: { en: 'Now I have to watch it again.' } },
    ],
  },
  {
    id: 'heart-machine',
    by: 'lateShow',
    marks: ['spoiler'],
    headline: { en: 'About the flood' },
    body: { en: 'They leave the children behind, and nobody notices until the water is in the square.' },
    about: [SHOWCASE.film],
    hoursAgo: 50,
    likes: 12,
    replies: [
      { by: 'matinee', body: { en: 'That scene took weeks in cold water.' }, likes: 3 },
      { by: KNOWN_WRITER, body: { en: 'And the children are all fine at the end.' } },
    ],
  },
  {
    id: 'first-time',
    by: 'newcomer',
    body: { en: 'Saw it for the first time last night. Which cut should I see next?' },
    about: [SHOWCASE.film],
    hoursAgo: 8,
    likes: 2,
  },
  {
    id: 'shadow-on-the-stairs',
    by: 'balcony',
    language: 'de',
    headline: {
      de: 'Der Schatten auf der Treppe',
      en: 'The shadow on the stairs',
      es: 'La sombra en la escalera',
      ar: 'الظل على الدرج',
    },
    body: {
      de: 'In @Nosferatu (1922) sieht man den Grafen auf der Treppe kein einziges Mal selbst. Nur die Finger seines Schattens. Mehr braucht es nicht.',
      en: 'On the stairs of @Nosferatu (1922) you never see the count himself. Only the fingers of his shadow. It takes no more.',
      es: 'En la escalera de @Nosferatu (1922) nunca se ve al conde. Solo los dedos de su sombra. No hace falta más.',
      ar: 'على درج @Nosferatu (1922) لا نرى الكونت نفسه أبدًا، بل أصابع ظله فقط. ولا حاجة إلى أكثر من ذلك.',
    },
    about: [film('nosferatu')],
    hoursAgo: 5,
    likes: 64,
    replies: [
      {
        by: 'lateShow',
        body: {
          en: 'And no music needed either.',
          de: 'Und Musik braucht es auch keine.',
          ar: 'ولا حاجة إلى موسيقى أيضًا.',
        },
        likes: 5,
      },
    ],
  },
  {
    id: 'the-bite',
    by: 'lateShow',
    marks: ['nsfw'],
    body: { en: 'The poster of the first night was too much for the censors, and here is why.' },
    about: [film('nosferatu')],
    hoursAgo: 26,
    likes: 9,
  },
  {
    id: 'the-last-morning',
    by: 'matinee',
    marks: ['nsfw', 'spoiler'],
    headline: { en: 'The last morning' },
    body: { en: 'She keeps him until the cock crows, and the sun does the rest.' },
    about: [film('nosferatu')],
    hoursAgo: 70,
    likes: 7,
  },
  {
    id: 'arabic-train',
    by: 'lastRow',
    language: 'ar',
    headline: { ar: 'قطار واحد ومحاولة واحدة' },
    body: {
      ar: 'في The General سقط القطار الحقيقي في النهر الحقيقي، ولم تكن هناك فرصة ثانية. بقي حطامه في الماء حتى الأربعينيات.',
    },
    about: [SHOWCASE.getOne],
    hoursAgo: 11,
    likes: 33,
  },
  {
    id: 'which-score',
    by: 'team',
    marks: ['official', 'locked'],
    headline: { en: 'Which score do you want?', de: 'Welche Musik wollt ihr?' },
    body: {
      en: 'Thank you for 1,214 answers! The piano won by a nose, and comes with the next copy.',
      de: 'Danke für 1.214 Antworten! Das Klavier hat mit einer Nasenlänge gewonnen und kommt mit der nächsten Kopie.',
    },
    about: [SHOWCASE.getOne],
    hoursAgo: 200,
    likes: 1214,
  },
  {
    id: 'cheap-tickets',
    by: 'newcomer',
    removed: 'SPAM',
    body: { en: '' },
    about: [SHOWCASE.getOne],
    hoursAgo: 20,
    likes: 0,
  },
  {
    id: 'taken-back',
    by: 'gone',
    removed: 'author',
    body: { en: '' },
    hoursAgo: 90,
    likes: 3,
  },
  {
    id: 'left-behind',
    by: 'gone',
    body: { en: 'Whoever stays until the end of the credits gets a waltz.' },
    about: [film('sunrise')],
    hoursAgo: 400,
    likes: 15,
    replies: [{ by: KNOWN_WRITER, body: { en: 'We danced in the aisle.' }, likes: 1 }],
  },
  {
    id: 'my-clock',
    by: KNOWN_WRITER,
    marks: ['spoiler'],
    headline: { en: 'He does not fall' },
    body: { en: 'There was a mattress two floors below, and he still would not look down.' },
    about: [film('safety-last')],
    // Its author can still edit it.
    hoursAgo: 0.1,
    likes: 6,
  },
  {
    id: 'my-link',
    by: KNOWN_WRITER,
    marks: ['held'],
    body: { en: 'A long list of cinemas that still show it on film, with their addresses.' },
    about: [film('safety-last')],
    hoursAgo: 1,
  },
];

/** All of it awaits the team's look, so that a whole page of the feed has nothing to show. */
const BURST_OF_ADVERTISING = Array.from({ length: 19 }, (_, place): PostSeed => ({
  id: `tickets-${place}`,
  by: 'newcomer',
  marks: ['held'],
  body: { en: 'Cheap tickets, only today!' },
  hoursAgo: 87 + place / 10,
}));

/**
 * Makes a request whose body is one English sentence: the title `the new cut` becomes “Please add
 * the new cut.” `facts` is spread last and would win, which is why its type leaves out `id` and
 * `body`. The type also makes `request` compulsory, which it isn't in `PostSeed`. As a constant,
 * this function has to stand above the list that calls it.
 */
const request = (
  id: string,
  title: string,
  facts: Omit<PostSeed, 'id' | 'body'> & { request: NonNullable<PostSeed['request']> },
): PostSeed => ({ id, body: { en: `Please add ${title}.` }, ...facts });

/**
 * Returns an array of one, so that it can serve as `replies` or be spread in front of more, as in
 * `wanted-serial`. `reply` is spread last and replaces whole fields: an `event` passed in it would
 * drop the outcome given first.
 */
const answer = (outcome: string, reply: Partial<ReplySeed> = {}): ReplySeed[] => [
  { by: 'team', event: { kind: 'STATE_CHANGED', outcome }, ...reply },
];

/**
 * The long thread walks through these in steps of three: 0, 3, 1, 4, 2. That reaches all five
 * because 3 and 5 share no factor; with six answers it would only ever use the first and the
 * fourth.
 */
const SHORT_ANSWERS: Written[] = [
  { en: 'Twice, and I would go again tonight.', de: 'Zweimal, und heute Abend gleich wieder.' },
  { en: 'Once. I still hear the piano.' },
  { en: 'I lost count somewhere after the tenth time.', ar: 'نسيت العدد بعد المرة العاشرة.' },
  { en: 'Never to the end! The last reel was always missing where I grew up.' },
  { en: 'Every winter.' },
];
/**
 * `as const` keeps the names as literals, so that a pick from the list still counts as a
 * `ClubName`. There are as many writers as answers, so each writer repeats the same answer through
 * the whole thread.
 */
const WRITERS = ['matinee', 'lateShow', 'lastRow', 'balcony', 'newcomer'] as const;

/** 250 replies: they come in three pages. */
function longThread(): PostSeed {
  // Everything about a reply follows from its place, so each run gives the same thread. Place 7 is
  // written by `lastRow` (7 % 5 = 2), takes answer 1 (21 % 5) and gets 10 likes (49 % 13). Likes
  // stay between 0 and 12.
  return {
    id: 'how-often',
    by: 'matinee',
    headline: { en: 'How often have you seen it?', de: 'Wie oft habt ihr ihn gesehen?' },
    body: { en: 'Count the evenings at which you fell asleep, too.' },
    about: [film('the-gold-rush')],
    hoursAgo: 700,
    likes: 90,
    replies: Array.from({ length: 250 }, (_, place) => ({
      by: WRITERS[place % WRITERS.length] ?? 'matinee',
      body: SHORT_ANSWERS[(place * 3) % SHORT_ANSWERS.length],
      likes: (place * 7) % 13,
    })),
  };
}

/** One in each state. */
const REQUESTS: PostSeed[] = [
  request('wanted-serial', 'the first serial', {
    by: KNOWN_WRITER,
    about: [SHOWCASE.serial],
    hoursAgo: 30,
    request: { state: 'ADDED', wanted: 6 },
    replies: [
      ...answer('ADDED', { titles: [SHOWCASE.serial], likes: 2 }),
      { by: 'matinee', body: { en: 'Seen it twice already. Thank you for asking!' } },
    ],
  }),
  request('wanted-village', '@The Cursed Village (1930)', {
    by: 'matinee',
    about: [SHOWCASE.filmWithoutFile],
    hoursAgo: 12,
    likes: 5,
    request: { state: 'OPEN', wanted: 27, declinedBefore: 1, twin: 'wanted-village-first' },
  }),
  request('wanted-village-first', '@The Cursed Village (1930)', {
    by: 'lateShow',
    about: [SHOWCASE.filmWithoutFile],
    hoursAgo: 300,
    request: { state: 'OPEN', wanted: 3 },
  }),
  request('wanted-double-bill', 'the whole run of Saturday nights', {
    by: 'lateShow',
    about: [film('charade')],
    hoursAgo: 120,
    likes: 31,
    request: { state: 'ADDED', wanted: 88 },
    replies: answer('ADDED', {
      body: {
        en: 'Good news: all three are here now. Enjoy!',
        de: 'Gute Nachricht: Alle drei sind da. Viel Spaß!',
      },
      titles: [film('charade'), film('his-girl-friday'), SHOWCASE.serialSeason],
      likes: 40,
    }),
  }),
  request('wanted-night', '@Night of the Living Dead (1968)', {
    by: 'newcomer',
    about: [SHOWCASE.getSeveral],
    hoursAgo: 60,
    request: { state: 'ALREADY_AVAILABLE', wanted: 1 },
    replies: [
      {
        by: 'team',
        event: { kind: 'STATE_CHANGED', outcome: 'ALREADY_AVAILABLE', automated: true },
        titles: [SHOWCASE.getSeveral],
      },
    ],
  }),
  request('wanted-london', 'London After Midnight', {
    by: 'lateShow',
    about: [film('the-phantom-carriage')],
    hoursAgo: 500,
    request: { state: 'COULD_NOT_FIND', wanted: 140 },
    replies: answer('COULD_NOT_FIND'),
  }),
  request('wanted-twice', 'the other village', {
    by: 'balcony',
    about: [SHOWCASE.filmWithoutFile],
    hoursAgo: 40,
    request: { state: 'DUPLICATE', wanted: 2 },
    replies: [{ by: 'team', event: { kind: 'MERGED_INTO', linkedPostId: 'wanted-village' } }],
  }),
  request('wanted-soon', 'the new cut', {
    by: 'matinee',
    about: [film('napoleon')],
    hoursAgo: 80,
    request: { state: 'NOT_AVAILABLE_YET', wanted: 12 },
    replies: answer('NOT_AVAILABLE_YET'),
  }),
  request('wanted-rights', 'the sound version', {
    by: 'balcony',
    about: [film('napoleon')],
    hoursAgo: 82,
    request: { state: 'RIGHTS_UNAVAILABLE', wanted: 4 },
    replies: answer('RIGHTS_UNAVAILABLE'),
  }),
  request('wanted-match', 'yesterday’s match', {
    by: 'newcomer',
    about: [film('napoleon')],
    hoursAgo: 84,
    request: { state: 'NOT_A_CATALOG_FIT', wanted: 0 },
    replies: answer('NOT_A_CATALOG_FIT'),
  }),
  request('wanted-something', 'the one with the hat', {
    by: 'newcomer',
    about: [film('the-gold-rush')],
    hoursAgo: 86,
    request: { state: 'INVALID', wanted: 0 },
    replies: answer('INVALID'),
  }),
];

/**
 * Joined by kind and not sorted by age, so a reader that wants the newest first has to sort. The
 * held advertising covers 87 to 88.8 hours ago, between `wanted-something` at 86 and `taken-back`
 * at 90. A visible post placed within those hours would break up the run.
 */
export const COMMUNITY_POSTS: readonly PostSeed[] = [
  ...POSTS_ABOUT_FILMS,
  longThread(),
  ...BURST_OF_ADVERTISING,
  ...REQUESTS,
];
