import type { LocaleCode } from '../src/i18n/locales';
import { said } from './catalogue/reader';
import type { Words } from './data/model';

const TITLE: Words = {
  en: 'Content policy',
  de: 'Inhaltsrichtlinien',
  es: 'Política de contenido',
  ar: 'سياسة المحتوى',
};

const BODY: Words = {
  en: 'Lumora helps you find films and hands them to a download manager. It stores and serves no files itself.',
  de: 'Lumora hilft dir, Filme zu finden, und reicht sie an einen Download-Manager weiter. Es speichert und verbreitet selbst keine Dateien.',
  es: 'Lumora te ayuda a encontrar películas y las pasa a un administrador de descargas. No guarda ni ofrece archivos.',
  ar: 'يساعدك Lumora على إيجاد الأفلام ويسلّمها إلى مدير تنزيلات. ولا يخزّن أي ملفات ولا يقدّمها بنفسه.',
};

const SECTIONS: readonly { heading: Words; body: Words }[] = [
  {
    heading: {
      en: 'What you may get',
      de: 'Was du herunterladen darfst',
      es: 'Qué puedes descargar',
      ar: 'ما يمكنك تنزيله',
    },
    body: {
      en: 'The films listed here are in the public domain in their country of origin. Check that this also holds where you live.',
      de: 'Die Filme hier sind in ihrem Herkunftsland gemeinfrei. Prüf, ob das auch dort gilt, wo du lebst.',
      es: 'Las películas de esta lista son de dominio público en su país de origen. Verifica que también lo sean donde vives.',
      ar: 'الأفلام المدرجة هنا ملكية عامة في بلد إنتاجها. تأكّد من أن ذلك ينطبق أيضًا حيث تعيش.',
    },
  },
  {
    heading: {
      en: 'What you do with it',
      de: 'Was du damit machst',
      es: 'Qué haces con ellas',
      ar: 'ما تفعله بها',
    },
    body: {
      en: 'Watch it, keep it, show it to friends. You answer for what you download and share.',
      de: 'Sieh sie dir an, behalte sie, zeig sie Freunden. Für das, was du herunterlädst und teilst, bist du verantwortlich.',
      es: 'Míralas, guárdalas, enséñaselas a tus amigos. Tú respondes de lo que descargas y compartes.',
      ar: 'شاهدها، واحتفظ بها، واعرضها على أصدقائك. وأنت مسؤول عمّا تنزّله وتشاركه.',
    },
  },
  {
    heading: { en: 'Other sources', de: 'Andere Quellen', es: 'Otras fuentes', ar: 'مصادر أخرى' },
    body: {
      en: 'Some titles also name sources that other people offer. We did not check their files.',
      de: 'Manche Titel nennen auch Quellen, die andere anbieten. Deren Dateien haben wir nicht geprüft.',
      es: 'Algunos títulos indican también fuentes que ofrecen otras personas. No hemos revisado sus archivos.',
      ar: 'تذكر بعض الأعمال أيضًا مصادر يوفّرها آخرون. ولم نفحص ملفاتها.',
    },
  },
];

const TAKEDOWN: Words = {
  en: 'If you hold the rights to something listed here, write to us and we will look at it at once.',
  de: 'Hast du die Rechte an etwas, das hier steht? Schreib uns, und wir sehen es uns sofort an.',
  es: 'Si tienes los derechos de algo que aparece aquí, escríbenos y lo revisaremos enseguida.',
  ar: 'إذا كنت تملك حقوق شيء مدرج هنا، فاكتب إلينا وسننظر في الأمر فورًا.',
};

export function handoffPolicy(locale: LocaleCode) {
  return {
    title: said(TITLE, locale),
    version: '2026-01',
    body: said(BODY, locale),
    sections: SECTIONS.map(({ heading, body }) => ({
      heading: said(heading, locale),
      body: said(body, locale),
    })),
    takedownNotice: said(TAKEDOWN, locale),
    takedownContact: 'copyright@lumora.example',
  };
}
