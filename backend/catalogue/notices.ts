/*
 * Holds fixed sentences in English, German, Spanish and Arabic, as plain data. The said function
 * in reader.ts picks one by locale and falls back to English, so the en text must be there in
 * each. Nothing is filled into them, so each has to make sense by itself.
 */
import type { Words } from '../data/model';

/** Sentences that the app shows as they come. */
export const DROPPED_VALUES: Words = {
  en: 'Some of these filters no longer exist, so we left them out.',
  de: 'Einige dieser Filter gibt es nicht mehr, darum haben wir sie weggelassen.',
  es: 'Algunos de estos filtros ya no existen, así que los hemos quitado.',
  ar: 'بعض هذه المرشّحات لم يعد موجودًا، لذلك تجاهلناها.',
};

export const NOTHING_OF_THIS_TYPE: Words = {
  en: 'There is nothing of this kind in the catalogue yet.',
  de: 'Davon gibt es im Katalog noch nichts.',
  es: 'Todavía no hay nada de este tipo en el catálogo.',
  ar: 'لا يوجد شيء من هذا النوع في الدليل بعد.',
};

export const NOTHING_LEFT: Words = {
  en: 'You have seen every title that fits, so we start over.',
  de: 'Du hast alle passenden Titel gesehen, wir fangen von vorn an.',
  es: 'Ya has visto todos los títulos que encajan; empezamos de nuevo.',
  ar: 'لقد رأيت كل العناوين المناسبة، لذلك نبدأ من جديد.',
};

export const NO_MATCH: Words = {
  en: 'Nothing matches those filters.',
  de: 'Zu diesen Filtern passt nichts.',
  es: 'Nada coincide con esos filtros.',
  ar: 'لا شيء يطابق هذه المرشّحات.',
};

/**
 * The search route sends this as degradedMessage, together with empty result lists.
 */
export const DEGRADED_SEARCH: Words = {
  en: 'Search is running slowly right now. Try again in a moment.',
  de: 'Die Suche läuft gerade nur eingeschränkt. Versuch es gleich noch einmal.',
  es: 'La búsqueda funciona con limitaciones ahora mismo. Inténtalo de nuevo en un momento.',
  ar: 'البحث يعمل بشكل محدود الآن. حاول مرة أخرى بعد لحظة.',
};
