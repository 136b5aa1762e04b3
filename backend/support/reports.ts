import { Hono } from 'hono';

import { isBareCatalogPublicId, toBareCatalogRef } from '../../src/core/catalogRefs';
import { text } from '../../src/core/narrow';
import { said } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import type { Words } from '../data/model';
import { signedInMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, requiredTexts } from '../requests';
import { resettable } from '../state';

type Reason = {
  reason: string;
  label: Words;
  description: Words;
  guestAllowed?: boolean;
  requiresContactDetails?: boolean;
};

const REASONS: Reason[] = [
  {
    reason: 'wrong_details',
    label: { en: 'Wrong details', de: 'Falsche Angaben', es: 'Datos incorrectos', ar: 'تفاصيل خاطئة' },
    description: {
      en: 'The name, the year, the cast or the picture is wrong',
      de: 'Name, Jahr, Besetzung oder Bild stimmen nicht',
      es: 'El nombre, el año, el reparto o la imagen están mal',
      ar: 'الاسم أو السنة أو طاقم التمثيل أو الصورة غير صحيحة',
    },
    guestAllowed: true,
  },
  {
    reason: 'unlawful',
    label: {
      en: 'Against the law',
      de: 'Verstoß gegen das Gesetz',
      es: 'Contra la ley',
      ar: 'مخالف للقانون',
    },
    description: {
      en: 'We may need to ask you about it',
      de: 'Vielleicht müssen wir bei dir nachfragen',
      es: 'Puede que tengamos que preguntarte',
      ar: 'قد نحتاج إلى سؤالك عنه',
    },
    guestAllowed: true,
    requiresContactDetails: true,
  },
  {
    reason: 'duplicate',
    label: { en: 'Listed twice', de: 'Doppelt vorhanden', es: 'Está dos veces', ar: 'مدرج مرتين' },
    description: {
      en: 'The same title has another page',
      de: 'Derselbe Titel hat noch eine Seite',
      es: 'El mismo título tiene otra página',
      ar: 'للعنوان نفسه صفحة أخرى',
    },
  },
  {
    reason: 'copyright',
    label: { en: 'Copyright', de: 'Urheberrecht', es: 'Derechos de autor', ar: 'حقوق النشر' },
    description: { en: 'This is my work' },
    guestAllowed: true,
    requiresContactDetails: true,
  },
  {
    reason: 'other',
    label: { en: 'Something else', de: 'Etwas anderes', es: 'Otra cosa', ar: 'شيء آخر' },
    description: {
      en: 'Tell us in your own words',
      de: 'Sag es uns mit deinen Worten',
      es: 'Cuéntanoslo con tus palabras',
      ar: 'أخبرنا بكلماتك',
    },
    guestAllowed: true,
  },
];

const THANKS: Words = {
  en: 'Your report is with our team.',
  de: 'Deine Meldung ist bei unserem Team.',
  es: 'Tu reporte ya está con nuestro equipo.',
  ar: 'وصل بلاغك إلى فريقنا.',
};

const COMMITMENT: Words = {
  en: 'We look at every report within two days.',
  de: 'Wir sehen uns jede Meldung innerhalb von zwei Tagen an.',
  es: 'Revisamos cada reporte en dos días.',
  ar: 'نراجع كل بلاغ خلال يومين.',
};

/** Reports by their key: the same one sent again is still one report. */
const received = resettable(() => new Map<string, string>());

function isTitle(ref: string): boolean {
  const { titleByRef, seasonByRef, episodeByRef } = catalogue();
  return [titleByRef, seasonByRef, episodeByRef].some((titles) => titles.has(ref));
}

export const reports = new Hono()
  .get('/reports/reasons', (c) => {
    const locale = language(c);
    return c.json({
      reasons: REASONS.map(({ label, description, guestAllowed, requiresContactDetails, ...reason }) => ({
        ...reason,
        label: said(label, locale),
        description: said(description, locale),
        guestAllowed: guestAllowed === true,
        requiresContactDetails: requiresContactDetails === true,
      })),
    });
  })
  .post('/reports', async (c) => {
    const body = await jsonBody(c);
    const {
      contentRef,
      reason: code,
      idempotencyKey,
    } = requiredTexts(body, ['contentRef', 'reason', 'note', 'idempotencyKey']);
    const refuse = (field: string, message: string) => {
      throw new Refusal(400, 'This report can’t be taken', { errors: [{ field, message }] });
    };
    const reason = REASONS.find((known) => known.reason === code);
    if (!reason) return refuse('reason', 'There is no such reason');
    const ref = toBareCatalogRef(contentRef);
    if (!ref || (isBareCatalogPublicId(ref) && !isTitle(ref))) {
      return refuse('contentRef', 'There is no such title');
    }
    if (!signedInMember(c)) {
      if (!reason.guestAllowed) throw new Refusal(401, 'Sign in to go on');
      if (reason.requiresContactDetails && !text(body.guestEmail)) {
        return refuse('guestEmail', 'This field is required');
      }
    }
    const { current: known } = received;
    const reference = known.get(idempotencyKey) ?? `REP-${2001 + known.size}`;
    known.set(idempotencyKey, reference);
    const locale = language(c);
    return c.json(
      {
        ticketReference: reference,
        message: said(THANKS, locale),
        responseCommitment: said(COMMITMENT, locale),
      },
      201,
    );
  });
