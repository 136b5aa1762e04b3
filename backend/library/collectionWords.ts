import type { CollectionPrivacy } from '../../src/collections/records';
import type { Words } from '../data/model';

export const PRIVACY_WORDS: Record<CollectionPrivacy, { label: Words; summary: Words }> = {
  PRIVATE: {
    label: { en: 'Private', de: 'Privat', es: 'Privada', ar: 'خاصة' },
    summary: {
      en: 'Only you can open it.',
      de: 'Nur du kannst sie öffnen.',
      es: 'Solo tú puedes abrirla.',
      ar: 'لا يفتحها أحد سواك.',
    },
  },
  UNLISTED: {
    label: { en: 'Unlisted', de: 'Nicht gelistet', es: 'No listada', ar: 'غير مدرجة' },
    summary: {
      en: 'Anyone with the link can open it.',
      de: 'Wer den Link hat, kann sie öffnen.',
      es: 'Puede abrirla quien tenga el enlace.',
      ar: 'يفتحها كل من لديه الرابط.',
    },
  },
  PUBLIC: {
    label: { en: 'Public', de: 'Öffentlich', es: 'Pública', ar: 'عامة' },
    summary: {
      en: 'Everyone can find it.',
      de: 'Alle können sie finden.',
      es: 'Cualquiera puede encontrarla.',
      ar: 'يمكن للجميع العثور عليها.',
    },
  },
};

export const COLLECTION_WORDS: Record<'emptyOwner' | 'emptyVisitor', Words> = {
  emptyOwner: {
    en: 'Add the first title, and the cover follows.',
    de: 'Füge den ersten Titel hinzu, und das Titelbild kommt von selbst.',
    es: 'Agrega el primer título y la portada vendrá sola.',
    ar: 'أضف أول عنوان، وسيظهر الغلاف بعده.',
  },
  emptyVisitor: {
    en: 'There is nothing in here yet.',
    de: 'Hier ist noch nichts.',
    es: 'Aquí todavía no hay nada.',
    ar: 'لا شيء هنا بعد.',
  },
};
