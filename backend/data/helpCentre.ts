/*
 * Holds the help centre as plain data: categories, the articles inside them, and each text in up
 * to four languages. Nothing is computed here; a reader goes from a category down to its articles
 * and then picks a language for each text. English is there for every text, while the other
 * languages have gaps, down to articles whose body is in English only. One category has no
 * articles at all, so whoever shows the list has to cope with an empty one.
 */
import type { Words } from './model';

/**
 * Title and content are translated separately: "no-code" has its title in four languages but its
 * content in two, so a page may need the English fallback for the body and not for the heading.
 * The content is Markdown, which is why the short texts put `\n\n` between paragraphs; a single
 * line break would run them together. In the data below `featured` is either true or left out, so
 * test whether it is set and don't compare it with false.
 */
export type HelpArticle = { slug: string; title: Words; content: Words; featured?: boolean };
/**
 * An article belongs to a category only by standing inside it; it has no field that names the
 * category, so moving an article means moving the whole object. There is no rank either: the order
 * of the arrays is the only order given. The slugs are plain strings, and the compiler accepts a
 * repeated one. At present no two categories share a slug, and neither do any two articles, even
 * across categories.
 */
export type HelpCategory = { slug: string; name: Words; description: Words; articles: HelpArticle[] };

/** Every form that an article's text can take. */
const HOW_DOWNLOADS_WORK: Words = {
  en: `# In short

Lumora stores **no films**. It finds a title's file and hands the link to your *download manager*.

## Step by step

1. Open a title and press **Download**.
2. Agree to the content policy, __once__ on each device.
3. Choose a quality and send it.

- On a phone with little room, choose 720p.
  * A film in 2160p needs about ten times as much.
+ On mobile data, wait for Wi-Fi.

> A link works for a few hours. After that, just get a new one.

The file's name ends in the height of its picture, as in \`night_of_the_living_dead_2160p.mp4\`:

\`\`\`text
Night of the Living Dead (1968) 2160p.mp4
\`\`\`

![A title page with its download button](https://lumora.example/help/download.png)

More about these files is on [the site of the _Internet Archive_](https://archive.org/details/feature_films "Opens in a browser").`,
  de: `# Kurz gesagt

Lumora speichert **keine Filme**. Es findet die Datei zu einem Titel und gibt den Link an deinen *Download-Manager* weiter.

## Schritt für Schritt

1. Öffne einen Titel und drücke auf **Download**.
2. Stimme den Inhaltsregeln zu, __einmal__ auf jedem Gerät.
3. Wähle eine Qualität und sende den Link.

- Ist auf dem Telefon wenig Platz, nimm 720p.

> Ein Link gilt ein paar Stunden. Danach holst du dir einfach einen neuen.`,
  ar: `# باختصار

لا يخزّن Lumora **أي أفلام**. بل يجد ملف العنوان ويسلّم الرابط إلى *مدير التنزيلات* لديك.

## خطوة بخطوة

1. افتح عنوانًا واضغط على **تنزيل**.
2. وافق على سياسة المحتوى، __مرة واحدة__ على كل جهاز.
3. اختر الجودة وأرسل الرابط.

- إذا كانت المساحة قليلة، فاختر 720p.

> يعمل الرابط بضع ساعات. بعدها احصل على رابط جديد.`,
};

/**
 * Four articles are featured: two under downloads, one under account and one under streaming, so
 * three are left once streaming is taken out. No article has a Spanish body, although most have a
 * Spanish title, so a Spanish reader meets both cases on one page. When adding texts, keep the
 * curly apostrophe in single-quoted strings, since a straight one would end the string. Lines of a
 * template string have to start at the left margin, because any indentation becomes part of the
 * Markdown and can turn a paragraph into a code block.
 */
export const HELP_CENTRE: HelpCategory[] = [
  {
    slug: 'downloads',
    name: { en: 'Downloads', de: 'Downloads', es: 'Descargas', ar: 'التنزيلات' },
    description: {
      en: 'From a title to the file on your phone.',
      de: 'Vom Titel zur Datei auf deinem Telefon.',
      es: 'Del título al archivo en tu teléfono.',
      ar: 'من العنوان إلى الملف على هاتفك.',
    },
    articles: [
      {
        slug: 'how-downloads-work',
        featured: true,
        title: {
          en: 'How does a download work?',
          de: 'Wie funktioniert ein Download?',
          es: '¿Cómo funciona una descarga?',
          ar: 'كيف يعمل التنزيل؟',
        },
        content: HOW_DOWNLOADS_WORK,
      },
      {
        slug: 'slow-or-failed',
        featured: true,
        title: {
          en: 'My download is slow or fails',
          de: 'Mein Download ist langsam oder bricht ab',
          es: 'Mi descarga va lenta o falla',
          ar: 'التنزيل بطيء أو يفشل',
        },
        content: {
          en: 'The transfer is the work of your download manager.\n\nTry fewer connections at a time, or another network. If the link has expired, get a new one on the title’s page.',
          de: 'Die Übertragung macht dein Download-Manager.\n\nVersuche es mit weniger Verbindungen zugleich oder in einem anderen Netz. Ist der Link abgelaufen, hol dir auf der Seite des Titels einen neuen.',
          ar: 'مدير التنزيلات هو الذي ينقل الملف.\n\nجرّب عددًا أقل من الاتصالات أو شبكة أخرى. إذا انتهت صلاحية الرابط، فاحصل على رابط جديد من صفحة العنوان.',
        },
      },
    ],
  },
  {
    slug: 'account',
    name: { en: 'Your account', de: 'Dein Konto', es: 'Tu cuenta', ar: 'حسابك' },
    description: {
      en: 'Signing in, and what we keep for you.',
      de: 'Anmelden, und was wir für dich aufheben.',
      es: 'Cómo entrar y qué guardamos para ti.',
      ar: 'تسجيل الدخول، وما نحفظه لك.',
    },
    articles: [
      {
        slug: 'no-code',
        featured: true,
        title: {
          en: 'The code to sign in doesn’t arrive',
          de: 'Der Code zum Anmelden kommt nicht an',
          es: 'El código para entrar no llega',
          ar: 'لا يصل رمز تسجيل الدخول',
        },
        content: {
          en: 'Look into your spam folder first. If nothing came after five minutes, ask for a new code: only the latest one works.',
          de: 'Schau zuerst in den Spam-Ordner. Kam nach fünf Minuten nichts, fordere einen neuen Code an: Nur der letzte gilt.',
        },
      },
      {
        slug: 'without-an-account',
        title: {
          en: 'What can I do without an account?',
          de: 'Was geht ohne Konto?',
          es: '¿Qué puedo hacer sin cuenta?',
          ar: 'ماذا يمكنني أن أفعل دون حساب؟',
        },
        content: { en: 'Browse, search and download. An account adds your lists and the community.' },
      },
    ],
  },
  {
    slug: 'community-lumora',
    name: { en: 'Community', de: 'Community', es: 'Comunidad', ar: 'المجتمع' },
    description: {
      en: 'How we talk with each other.',
      de: 'Wie wir miteinander reden.',
      es: 'Cómo hablamos entre nosotros.',
      ar: 'كيف نتحدث بعضنا مع بعض.',
    },
    articles: [
      {
        slug: 'spoilers',
        title: {
          en: 'How do I hide a spoiler?',
          de: 'Wie verstecke ich einen Spoiler?',
          es: '¿Cómo oculto un spoiler?',
          ar: 'كيف أخفي حرقًا للأحداث؟',
        },
        content: {
          en: 'Mark your post as a spoiler before you send it. Others then see it only when they want to.',
          de: 'Markiere deinen Beitrag vor dem Senden als Spoiler. Andere sehen ihn dann erst, wenn sie es wollen.',
          ar: 'ضع علامة على منشورك قبل إرساله. عندها لا يراه الآخرون إلا إذا أرادوا.',
        },
      },
      {
        slug: 'reports',
        title: {
          en: 'What happens when I report a post?',
          de: 'Was passiert, wenn ich einen Beitrag melde?',
          es: '¿Qué pasa cuando reporto una publicación?',
          ar: 'ماذا يحدث عندما أبلّغ عن منشور؟',
        },
        content: {
          en: 'A person reads it and decides by our guidelines.\n\nNobody learns who reported the post.',
          de: 'Ein Mensch liest ihn und entscheidet nach unseren Regeln.\n\nNiemand erfährt, wer den Beitrag gemeldet hat.',
        },
      },
    ],
  },
  {
    slug: 'news',
    name: { en: 'News', de: 'Neues', es: 'Novedades', ar: 'الأخبار' },
    description: { en: 'What has changed in the app.' },
    articles: [],
  },
  // A sister app's: this one leaves it out, also among the popular questions.
  {
    slug: 'streaming',
    name: { en: 'Streaming' },
    description: { en: 'Watching in the app.' },
    articles: [
      {
        slug: 'subtitles',
        featured: true,
        title: { en: 'How do I turn on subtitles?' },
        content: { en: 'Press the subtitle button in the player.' },
      },
    ],
  },
];
