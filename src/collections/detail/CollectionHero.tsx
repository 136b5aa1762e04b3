import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { designEl } from '../../design/elementIds';
import { LinkIcon } from '../../design/icons';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { Pressable } from '../../design/Pressable';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { BookmarkGlyph } from '../CollectionCover';
import { CoverBox } from '../CoverBox';
import { interpolateNode } from '../interpolateNode';
import type { CollectionRecord } from '../records';
import { FilmStripGlyph } from './FilmStripGlyph';
import type { CollectionPage } from './useCollectionPage';

const { detailCoverWidthPx, detailTitleSizePx, detailBarGapPx } = RAIL_GEOMETRY.collections;
const AVATAR = 22;

/** What a collection is: its cover, its words, whose it is and how large. */
export function CollectionHero({
  locale,
  record,
  coverPosters,
  shareLink,
  onShare,
}: {
  locale: LocaleCode;
  record: CollectionRecord;
  coverPosters: CollectionPage['coverPosters'];
  shareLink: string;
  onShare: () => void;
}) {
  const { colors } = useTheme();
  const { title, description, isOwner, privacy, memberCount, saveCount } = record;
  const stat = [Type.smallSemibold, { color: colors.textSecondary }];
  return (
    <View style={styles.hero} testID={designEl('collectionHero')}>
      <CoverBox posters={coverPosters} size={detailCoverWidthPx} />
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
      {description ? (
        <Text style={[styles.description, { color: colors.textSecondary }]}>{description}</Text>
      ) : null}
      <OwnerLine locale={locale} record={record} />
      <ForkLine locale={locale} record={record} />
      {isOwner && privacy === 'UNLISTED' && (
        <View style={[styles.link, { borderColor: colors.border }]}>
          <Text
            selectable
            numberOfLines={1}
            style={[Type.caption, styles.grows, { color: colors.textSecondary }]}
          >
            {shareLink}
          </Text>
          <Pressable
            accessibilityRole="button"
            onPress={onShare}
            hitSlop={{ top: 7, bottom: 7, left: 4, right: 4 }}
            style={styles.share}
          >
            <LinkIcon size={16} color={colors.text} />
            <Text style={[Type.smallSemibold, { color: colors.text }]}>
              {t(locale, 'catalog.action.share')}
            </Text>
          </Pressable>
        </View>
      )}
      <View style={[styles.stats, { borderTopColor: colors.border }]}>
        <View style={styles.stat}>
          <FilmStripGlyph size={13} color={colors.textMuted} />
          <Text style={stat}>{t(locale, 'library.collections.memberCount', { count: memberCount })}</Text>
        </View>
        <View style={styles.stat}>
          <BookmarkGlyph size={13} />
          <Text style={stat}>
            {t(locale, 'library.collections.saveCount', { n: saveCount, count: String(saveCount) })}
          </Text>
        </View>
      </View>
    </View>
  );
}

function OwnerLine({ locale, record }: { locale: LocaleCode; record: CollectionRecord }) {
  const { colors } = useTheme();
  const { owner, isOwner, privacy } = record;
  const name = owner && !owner.removed && (owner.displayName || owner.handle);
  if (!owner || !name) return null;
  const avatar = avatarUrlWithVersion(owner.avatarUrl, owner.avatarVersion);
  return (
    <View style={styles.row}>
      {avatar ? (
        <AppImage source={{ uri: avatar }} contentFit="cover" recyclingKey={avatar} style={styles.avatar} />
      ) : (
        <ArtPlaceholder kind="person" label={name} locale={locale} style={styles.avatar} />
      )}
      <Text numberOfLines={1} style={[styles.byline, styles.shrinks, { color: colors.textSecondary }]}>
        {owner.displayName ? name : `@${name}`}
      </Text>
      {isOwner && privacy === 'PRIVATE' && (
        <Text style={[styles.byline, { color: colors.textMuted }]}>
          {t(locale, 'library.collections.ownerYouSuffix')}
        </Text>
      )}
    </View>
  );
}

const TITLE_TOKEN = '__TITLE__';

function ForkLine({
  locale,
  record: { isFork, forkedFrom },
}: {
  locale: LocaleCode;
  record: CollectionRecord;
}) {
  const { colors } = useTheme();
  if (!isFork) return null;
  const line = (words: ReactNode) => (
    <Text style={[styles.byline, { color: colors.textSecondary }]}>{words}</Text>
  );
  if (!forkedFrom) return line(t(locale, 'library.collections.forkedFromUnavailable'));
  const link = (
    <Text
      key="source"
      accessibilityRole="link"
      onPress={() => appRouter.push(`/${locale}/collections/${forkedFrom.id}`)}
      style={[styles.source, { color: colors.text }]}
    >
      {forkedFrom.title}
    </Text>
  );
  return line(
    interpolateNode(t(locale, 'library.collections.forkedFrom', { title: TITLE_TOKEN }), TITLE_TOKEN, link),
  );
}

const styles = StyleSheet.create({
  hero: { gap: 10 },
  title: {
    fontFamily: FontFamily.bold,
    fontSize: detailTitleSizePx,
    lineHeight: 24.4,
    letterSpacing: -0.575,
  },
  description: { fontFamily: FontFamily.regular, fontSize: 13.5, lineHeight: 19.6 },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  avatar: { width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2 },
  byline: { fontFamily: FontFamily.regular, fontSize: 12.5 },
  source: { fontFamily: FontFamily.bold },
  shrinks: { flexShrink: 1 },
  grows: { flex: 1 },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: 36,
    paddingStart: Spacing.three,
    paddingEnd: Spacing.one,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  share: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.one,
    minHeight: 34,
    paddingHorizontal: Spacing.two,
  },
  stats: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: detailBarGapPx,
    paddingTop: Spacing.three,
    borderTopWidth: 1,
  },
  stat: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one + Spacing.half },
});
