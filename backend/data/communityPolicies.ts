/*
 * Holds the texts that tell members how to behave, as constant data: three policy documents made
 * of clauses, and three short rules. Nothing is computed, so a change of wording is a change of
 * these literals. The document keys are tied by type to the list in the route module, and an entry
 * with a key that isn't in that list won't compile. Documents and clauses have no number of their
 * own and rely on their place in the array, whereas the rules stand as 2, 1, 3 and have to be
 * sorted by `ordinal` before they are shown in order.
 */
import type { COMMUNITY_POLICY_DOCUMENT_KEYS } from '../../src/core/routes/communityPolicies';
import type { Words } from './model';

/**
 * `key` is distinct within its document, and nothing checks that for a new clause. Both texts are
 * required, but a language may be absent from them: the clause `other` has English and German
 * only, so whoever picks a language needs a fallback.
 */
type Clause = { key: string; heading: Words; body: Words };

/**
 * One version of one document. The list holds a single entry for each key it uses, but the type
 * wouldn't object to a second one. A new version therefore replaces the old entry, with
 * `versionId`, `version`, `effectiveAt` and `changes` edited together.
 */
export type CommunityPolicy = {
  /**
   * The type is one of the strings in the route's list, taken from the constant itself. The import
   * is erased when the code is compiled, so this file doesn't load the route module for it at run
   * time.
   */
  key: (typeof COMMUNITY_POLICY_DOCUMENT_KEYS)[number];
  /**
   * Names this version as a whole and can't be worked out from `version`: `content-2` goes with
   * 2.1, while `guidelines-4` goes with 4.0. Keep it distinct across all documents, since it
   * doesn't say which key it belongs to except by its wording.
   */
  versionId: string;
  /**
   * Text for people, not a number. Compared as strings, 2.10 would come before 2.9, so don't sort
   * or compare versions by this field.
   */
  version: string;
  /**
   * A calendar day in the order year, month, day, without time or zone. Such strings sort
   * correctly as they are, but `new Date` reads them as midnight UTC, which is still the day
   * before in the Americas. Two documents share the same day, so it doesn't identify a version.
   */
  effectiveAt: string;
  /** Members have to agree before they write again. */
  blocking: boolean;
  /**
   * Not present in every language for every document: `REPORT_REASONS` has it in English and
   * German, the other two in four languages.
   */
  heading: Words;
  /**
   * Written in all four languages for each document, also for `REPORT_REASONS`, whose heading,
   * body and clauses have two. The language therefore has to be chosen for each text and not once
   * for the document: a Spanish reader gets this text in Spanish and needs a fallback for the
   * heading beside it.
   */
  changes: Words;
  /**
   * Introduces the document; the single rules are in `clauses`. A rule that is added here alone
   * has no key by which it could be referred to.
   */
  body: Words;
  /**
   * Their order here is the only order they have, since a clause carries no number. Putting a new
   * one in the middle moves those after it. The documents have three, two and one, and the type
   * also allows an empty array.
   */
  clauses: Clause[];
};

/** The last one exists in two languages only. */
export const COMMUNITY_POLICIES: readonly CommunityPolicy[] = [
  {
    key: 'COMMUNITY_GUIDELINES',
    versionId: 'guidelines-4',
    version: '4.0',
    effectiveAt: '2026-05-01',
    blocking: true,
    heading: {
      en: 'Community guidelines',
      de: 'Regeln der Community',
      es: 'Normas de la comunidad',
      ar: 'إرشادات المجتمع',
    },
    changes: {
      en: 'New: mark the ending of a film as a spoiler, however old the film is.',
      de: 'Neu: Wer das Ende eines Films verrät, markiert es als Spoiler, egal wie alt der Film ist.',
      es: 'Novedad: marca el final de una película como spoiler, por antigua que sea.',
      ar: 'الجديد: ضع علامة «حرق» على نهاية الفيلم مهما كان قديمًا.',
    },
    body: {
      en: 'This is a place for people who love films and series. Write to others as you would talk to them after a screening.',
      de: 'Das hier ist ein Ort für Menschen, die Filme und Serien lieben. Schreib so, wie du nach einer Vorstellung mit anderen reden würdest.',
      es: 'Este es un lugar para quienes aman el cine y las series. Escribe como hablarías con los demás después de una proyección.',
      ar: 'هذا مكان لمحبي الأفلام والمسلسلات. اكتب للآخرين كما تتحدث إليهم بعد عرض فيلم.',
    },
    clauses: [
      {
        key: 'respect',
        heading: {
          en: 'Argue about films, not about people',
          de: 'Streite über Filme, nicht über Menschen',
          es: 'Discute sobre películas, no sobre personas',
          ar: 'ناقش الأفلام لا الأشخاص',
        },
        body: {
          en: 'A film may be dreadful. Whoever likes it isn’t. Insults, threats and hate are removed.',
          de: 'Ein Film darf furchtbar sein. Wer ihn mag, ist es nicht. Beleidigungen, Drohungen und Hass werden entfernt.',
          es: 'Una película puede ser horrible. Quien la disfruta, no. Se eliminan los insultos, las amenazas y el odio.',
          ar: 'قد يكون الفيلم سيئًا، أما من يحبه فليس كذلك. تُحذف الإهانات والتهديدات وخطاب الكراهية.',
        },
      },
      {
        key: 'spoilers',
        heading: {
          en: 'Leave the ending to those who haven’t seen it',
          de: 'Lass anderen das Ende',
          es: 'Deja el final a quien no lo ha visto',
          ar: 'اترك النهاية لمن لم يشاهدها',
        },
        body: {
          en: 'Mark a post as a spoiler when it tells what happens. Moderators do it for you when you forget.',
          de: 'Markiere einen Beitrag als Spoiler, wenn er verrät, was passiert. Vergisst du es, tut es die Moderation für dich.',
          es: 'Marca la publicación como spoiler si cuenta lo que ocurre. Si lo olvidas, lo hará el equipo de moderación.',
          ar: 'ضع علامة «حرق» على المنشور إذا كشف ما يحدث. وإن نسيت، فسيفعل المشرفون ذلك نيابةً عنك.',
        },
      },
      {
        key: 'archives',
        heading: {
          en: 'Name the archive that a film comes from',
          de: 'Nenne das Archiv, aus dem ein Film stammt',
          es: 'Nombra el archivo del que procede una película',
          ar: 'اذكر الأرشيف الذي جاء منه الفيلم',
        },
        body: {
          en: 'Much of what we watch here was saved by archives and their volunteers. Say where a print comes from when you know it.',
          de: 'Vieles, was wir hier sehen, haben Archive und ihre Freiwilligen gerettet. Sag dazu, woher eine Kopie stammt, wenn du es weißt.',
          es: 'Mucho de lo que vemos aquí lo salvaron los archivos y sus voluntarios. Di de dónde viene una copia cuando lo sepas.',
          ar: 'كثير مما نشاهده هنا أنقذته دور الأرشيف ومتطوعوها. اذكر مصدر النسخة متى عرفته.',
        },
      },
    ],
  },
  {
    key: 'CONTENT_POLICY',
    versionId: 'content-2',
    version: '2.1',
    effectiveAt: '2026-06-15',
    blocking: true,
    heading: {
      en: 'Content policy',
      de: 'Inhaltsrichtlinie',
      es: 'Política de contenido',
      ar: 'سياسة المحتوى',
    },
    changes: {
      en: 'Links to files are no longer allowed in posts. Ask for a title instead.',
      de: 'Links zu Dateien sind in Beiträgen nicht mehr erlaubt. Frag stattdessen nach einem Titel.',
      es: 'Ya no se permiten enlaces a archivos en las publicaciones. Pide el título en su lugar.',
      ar: 'لم تعد روابط الملفات مسموحة في المنشورات. اطلب العنوان بدلًا من ذلك.',
    },
    body: {
      en: 'What you may post here, and what we take down.',
      de: 'Was du hier veröffentlichen darfst und was wir entfernen.',
      es: 'Lo que puedes publicar aquí y lo que retiramos.',
      ar: 'ما يمكنك نشره هنا، وما نزيله.',
    },
    clauses: [
      {
        key: 'lawful',
        heading: {
          en: 'Only what you may share',
          de: 'Nur, was du teilen darfst',
          es: 'Solo lo que puedes compartir',
          ar: 'ما يحق لك مشاركته فقط',
        },
        body: {
          en: 'Your own words, and pictures and quotes as far as the law allows them. No links to files.',
          de: 'Deine eigenen Worte, dazu Bilder und Zitate, soweit das Gesetz sie erlaubt. Keine Links zu Dateien.',
          es: 'Tus propias palabras, y las imágenes y citas que la ley permita. Nada de enlaces a archivos.',
          ar: 'كلماتك أنت، والصور والاقتباسات بقدر ما يسمح القانون. دون روابط إلى ملفات.',
        },
      },
      {
        key: 'spam',
        heading: { en: 'No advertising', de: 'Keine Werbung', es: 'Nada de publicidad', ar: 'لا إعلانات' },
        body: {
          en: 'Posts that sell something, and the same post again and again, are removed.',
          de: 'Beiträge, die etwas verkaufen, und derselbe Beitrag immer wieder werden entfernt.',
          es: 'Se eliminan las publicaciones que venden algo y las que se repiten una y otra vez.',
          ar: 'تُحذف المنشورات التي تبيع شيئًا، والمنشورات المكررة.',
        },
      },
    ],
  },
  {
    key: 'REPORT_REASONS',
    versionId: 'reasons-2',
    version: '2.0',
    effectiveAt: '2026-06-15',
    blocking: false,
    heading: { en: 'Reporting reasons', de: 'Gründe für Meldungen' },
    changes: {
      en: 'Reports of impersonation have a reason of their own.',
      de: 'Wer sich als jemand anderes ausgibt, kann jetzt aus einem eigenen Grund gemeldet werden.',
      es: 'La suplantación de identidad tiene ahora su propio motivo.',
      ar: 'صار لانتحال الشخصية سبب خاص بها.',
    },
    body: {
      en: 'What each reason means, so that a report reaches the right person at once.',
      de: 'Was jeder Grund bedeutet, damit eine Meldung gleich bei der richtigen Person ankommt.',
    },
    clauses: [
      {
        key: 'other',
        heading: { en: 'Something else', de: 'Etwas anderes' },
        body: {
          en: 'Tell us in a few words what is wrong. Somebody reads it.',
          de: 'Sag uns in ein paar Worten, was nicht stimmt. Es wird gelesen.',
        },
      },
    ],
  },
];

/** In the order in which they are numbered, which isn't that in which they are sent. */
export const COMMUNITY_RULES: readonly { ordinal: number; title: Words; body: Words }[] = [
  {
    ordinal: 2,
    title: { en: 'Search first', de: 'Erst suchen', es: 'Busca primero', ar: 'ابحث أولًا' },
    body: {
      en: 'Somebody may have asked for the same film. Join their request: the more people want a title, the sooner it comes.',
      de: 'Vielleicht hat schon jemand nach demselben Film gefragt. Schließ dich an: Je mehr einen Titel wollen, desto eher kommt er.',
      es: 'Quizá alguien ya pidió la misma película. Únete a su petición: cuanta más gente la quiera, antes llegará.',
      ar: 'ربما طلب أحدهم الفيلم نفسه. انضم إلى طلبه: فكلما زاد عدد الراغبين في عنوان، وصل أسرع.',
    },
  },
  {
    ordinal: 1,
    title: { en: 'Be kind', de: 'Sei freundlich', es: 'Sé amable', ar: 'كن لطيفًا' },
    body: {
      en: 'Everybody here saw their first silent film once.\n\nQuestions are welcome, also those that were asked before.',
      de: 'Jeder hier hat irgendwann den ersten Stummfilm gesehen.\n\nFragen sind willkommen, auch solche, die schon gestellt wurden.',
      es: 'Todo el mundo vio alguna vez su primera película muda.\n\nLas preguntas son bienvenidas, también las que ya se hicieron.',
      ar: 'كل من هنا شاهد فيلمه الصامت الأول يومًا ما.\n\nالأسئلة مرحب بها، حتى التي طُرحت من قبل.',
    },
  },
  {
    ordinal: 3,
    title: {
      en: 'One post for one thing',
      de: 'Ein Beitrag für eine Sache',
      es: 'Una publicación para cada cosa',
      ar: 'منشور واحد لكل موضوع',
    },
    body: {
      en: 'Ask for one title at a time, so that each request can be answered.',
      de: 'Frag nach einem Titel auf einmal, damit jede Anfrage eine Antwort bekommen kann.',
      es: 'Pide un título cada vez, para que cada petición pueda tener respuesta.',
      ar: 'اطلب عنوانًا واحدًا في كل مرة، حتى يُجاب عن كل طلب.',
    },
  },
];
