import { languageName } from '../../../i18n/codeNames';
import type { LocaleCode } from '../../../i18n/locales';
import type { CommunityPost, CommunityReferenceSpan, CommunityTranslation } from '../records/posts';

export const COMMUNITY_TRANSLATION_KEYS = {
  badge: 'community.translation.badge',
  showOriginal: 'community.translation.showOriginal',
  showTranslation: 'community.translation.showTranslation',
  mark: 'community.translation.mark',
} as const;

type Translated = Pick<
  CommunityPost,
  'headline' | 'body' | 'references' | 'translation' | 'viewerIsAuthor' | 'removed'
>;

/** Nobody is shown a translation of what they wrote themselves. */
export function communityTranslationOf(
  item: Pick<Translated, 'translation' | 'viewerIsAuthor' | 'removed'>,
): CommunityTranslation | null {
  return (!item.viewerIsAuthor && !item.removed && item.translation) || null;
}

export function communityLanguageName(code: string, locale: LocaleCode): string {
  return languageName(code, locale) ?? code;
}

export type CommunityTranslatedContent = {
  translation: CommunityTranslation | null;
  headline: string | null | undefined;
  body: string | null | undefined;
  references: CommunityReferenceSpan[];
};

/** The texts that a reader sees. Links go with the body that they were found in. */
export function communityTranslatedContent(
  item: Translated,
  showOriginal: boolean,
): CommunityTranslatedContent {
  const translation = communityTranslationOf(item);
  const shown = showOriginal ? null : translation;
  const isBodyTranslated = typeof shown?.body === 'string';
  return {
    translation,
    headline: shown?.headline ?? item.headline,
    body: isBodyTranslated ? shown.body : item.body,
    references: (isBodyTranslated ? shown.references : item.references) ?? [],
  };
}
