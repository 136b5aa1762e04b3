import { useRecyclingState } from '@shopify/flash-list';
import { Keyboard, StyleSheet, Text, View } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Type } from '../../design/theme/tokens';
import { communityTime } from '../../i18n/communityTime';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CommunityAuthorLine } from '../cards/AuthorLine';
import {
  CommunitySensitiveAuthorNote,
  CommunitySensitiveCoverBlock,
  useRevealFocus,
} from '../cards/SensitiveCover';
import { useCommunityTextTranslation } from '../cards/translated';
import { useCommunityStaffShell, type CommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunitySearchHit } from '../model/records/findings';
import { communitySearchHitLabelKey } from '../model/records/labels';
import { isCommunityHitByViewer } from '../model/rules/composing';
import { communityReferenceHref } from '../model/rules/references';
import { communitySensitiveReason, communitySensitiveTreatment } from '../model/rules/sensitive';
import { memberTextStyle } from '../model/rules/textDirection';
import { COMMUNITY_SEARCH_HIT_GAP, COMMUNITY_SEARCH_HIT_PAD_Y } from '../screen/skeletons';
import { HighlightedText } from './HighlightedText';

export type CommunitySearchHitRowProps = {
  locale: LocaleCode;
  item: CommunitySearchHit;
  /** What is marked in its texts. */
  query: string;
  viewerHandle?: string | null;
  onOpenThread?: (postId: string) => void;
  now: number;
};

/** A post or a collection that a search found. */
export function CommunitySearchHitRow({
  locale,
  item,
  query,
  viewerHandle = null,
  onOpenThread,
  now,
}: CommunitySearchHitRowProps) {
  const { colors } = useTheme();
  const shell = useCommunityStaffShell();
  const { id, author, createdAt, snippet, title } = item;
  const [revealed, setRevealed] = useRecyclingState(false, [id]);
  const body = useRevealFocus(revealed);
  const shownTitle = useCommunityTextTranslation(title, item.titleTranslation, locale, id);

  const isMine = isCommunityHitByViewer(author?.handle, viewerHandle);
  const reason = communitySensitiveReason(item);
  const treatment = communitySensitiveTreatment(item, isMine);
  const isCovered = treatment === 'cover' && !revealed;
  const open = openerOf(item, shell, onOpenThread);

  return (
    <View style={[styles.row, { borderBottomColor: colors.border }]} testID={`community-hit-${id}`}>
      <Pressable
        ref={body}
        accessible
        accessibilityRole={open && 'button'}
        disabled={!open}
        onPress={() => {
          Keyboard.dismiss();
          open?.();
        }}
        style={styles.body}
      >
        {(author || createdAt) && (
          <CommunityAuthorLine
            locale={locale}
            author={author}
            timeLabel={createdAt ? communityTime(createdAt, locale, now) : ''}
            isMine={isMine}
          />
        )}
        <Text style={[Type.caption, { color: colors.textMuted }]}>
          {t(locale, communitySearchHitLabelKey(item))}
        </Text>
        <Text
          numberOfLines={2}
          style={[styles.title, { color: colors.text }, memberTextStyle(shownTitle.text, locale)]}
        >
          {shownTitle.text ? (
            <HighlightedText text={shownTitle.text} query={query} face={FontFamily.semibold} />
          ) : (
            t(locale, 'community.search.untitled')
          )}
        </Text>
        {treatment === 'authorNote' && <CommunitySensitiveAuthorNote locale={locale} reason={reason} />}
        {snippet && !isCovered && (
          <Text
            numberOfLines={3}
            style={[Type.caption, { color: colors.textSecondary }, memberTextStyle(snippet, locale)]}
          >
            <HighlightedText text={snippet} query={query} face={FontFamily.regular} />
          </Text>
        )}
      </Pressable>
      {isCovered && (
        <CommunitySensitiveCoverBlock
          locale={locale}
          reason={reason}
          resetKey={id}
          onShow={() => setRevealed(true)}
        />
      )}
      {shownTitle.badge}
    </View>
  );
}

function openerOf(
  { id, type }: CommunitySearchHit,
  { onOpenReference, canOpenReference }: CommunityStaffShell,
  onOpenThread: ((postId: string) => void) | undefined,
): (() => void) | undefined {
  if (type === 'POST') return onOpenThread && (() => onOpenThread(id));
  const path = type === 'COLLECTION' ? communityReferenceHref({ kind: type, targetId: id }) : null;
  if (path === null || !onOpenReference || canOpenReference?.(path) === false) return undefined;
  return () => onOpenReference(path);
}

const styles = StyleSheet.create({
  row: {
    gap: COMMUNITY_SEARCH_HIT_GAP,
    paddingVertical: COMMUNITY_SEARCH_HIT_PAD_Y,
    borderBottomWidth: HAIRLINE,
  },
  body: { gap: COMMUNITY_SEARCH_HIT_GAP },
  title: { ...Type.smallSemibold },
});
