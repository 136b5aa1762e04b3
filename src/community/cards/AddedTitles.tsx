import { useRecyclingState } from '@shopify/flash-list';
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { factLine } from '../../design/factLine';
import { CheckIcon } from '../../design/icons';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { useArtRetry } from '../../design/images/artRetry';
import { drawableImage } from '../../design/images/sizeLadder';
import { Pressable } from '../../design/Pressable';
import { withAlpha } from '../../design/sharedStyles';
import { cardTypeLabelKey } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { catalogSeasonDisplayTitleKey } from '../../titles/listings';
import type { CommunityAddedTitle } from '../model/records/posts';
import { communityCatalogRecordHref } from '../model/rules/references';
import { isCommunityAddedTitleLinkable } from '../model/rules/requestStates';
import {
  communityTitleStack,
  communityTitleStackToggleLabel,
  type CommunityTitleStackEntry,
} from '../model/rules/titleStack';

/** Below this width, the flag on a card shows its check mark alone. */
const FLAG_TEXT_FROM_PX = 400;

const LOOK = {
  full: { posterWidth: 30, radius: 10, titleSize: 13.5, metaSize: 12 },
  compact: { posterWidth: 26, radius: 9, titleSize: 13, metaSize: 11.5 },
} as const;

export type CommunityAddedTitleCardProps = {
  locale: LocaleCode;
  added: CommunityAddedTitle;
  compact?: boolean;
  onOpenRecord?: (publicId: string) => void;
  variant?: 'added' | 'available';
};

/** A title that answers a request; a press opens it. */
export function CommunityAddedTitleCard({
  locale,
  added,
  compact = false,
  onOpenRecord,
  variant = 'added',
}: CommunityAddedTitleCardProps) {
  const { colors } = useTheme();
  const look = LOOK[compact ? 'compact' : 'full'];
  const isNew = variant === 'added';
  const tint = isNew ? colors.success : colors.accent;
  const { headline, tag, meta } = titleLines(added, locale);
  const canOpen =
    onOpenRecord &&
    isCommunityAddedTitleLinkable(added) &&
    communityCatalogRecordHref(added.publicId) !== null;

  const frame = [
    styles.card,
    {
      borderRadius: look.radius,
      borderColor: withAlpha(tint, isNew ? 0.32 : 0.3),
      backgroundColor: withAlpha(tint, 0.055),
    },
  ];
  const content = (
    <>
      <Poster added={added} width={look.posterWidth} />
      <View style={styles.words}>
        <View style={styles.titleLine}>
          <Text numberOfLines={1} style={[styles.headline, { fontSize: look.titleSize, color: colors.text }]}>
            {headline}
          </Text>
          {tag && <Text style={[styles.tag, { fontSize: look.titleSize, color: tint }]}>{`  ${tag}`}</Text>}
        </View>
        {meta !== '' && (
          <Text style={[styles.meta, { fontSize: look.metaSize, color: colors.textMuted }]}>{meta}</Text>
        )}
      </View>
      {isNew && <PostedFlag locale={locale} />}
    </>
  );
  if (!canOpen) return <View style={frame}>{content}</View>;
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={tag ? `${headline} ${tag}` : headline}
      onPress={() => onOpenRecord(added.publicId)}
      style={frame}
      testID={`community-title-${added.publicId}`}
    >
      {content}
    </Pressable>
  );
}

function titleLines(added: CommunityAddedTitle, locale: LocaleCode) {
  const { type, title, seasonNumber, episodeNumber, year } = added;
  const series = added.seriesTitle?.trim();
  if (type === 'EPISODE') {
    const isNumbered = typeof seasonNumber === 'number' && typeof episodeNumber === 'number';
    return {
      headline: series || title,
      tag: isNumbered ? `S${seasonNumber}E${episodeNumber}` : null,
      meta: factLine([year]),
    };
  }
  if (type === 'SEASON') {
    const named = catalogSeasonDisplayTitleKey(series, seasonNumber);
    return {
      headline: named ? t(locale, named.key, named.params) : series || title,
      tag: null,
      meta: factLine([year]),
    };
  }
  return { headline: title, tag: null, meta: factLine([year, type && t(locale, cardTypeLabelKey(type))]) };
}

function Poster({ added, width }: { added: CommunityAddedTitle; width: number }) {
  const image = drawableImage(added.poster);
  const url = image?.url ?? added.posterUrl;
  const { failed, retryKey, onError, onLoad } = useArtRetry(url);
  const frame = [styles.poster, { width }];
  if (!url || failed) return <ArtPlaceholder kind="title" style={frame} />;
  return (
    <AppImage
      key={retryKey}
      {...(image ? { image } : { source: url })}
      boxWidth={width}
      boxHeight={width * 1.5}
      contentFit="cover"
      recyclingKey={added.publicId}
      onError={onError}
      onLoad={onLoad}
      style={frame}
    />
  );
}

function PostedFlag({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const hasRoom = useContentWindowDimensions().width >= FLAG_TEXT_FROM_PX;
  const label = t(locale, 'community.request.postedFlag');
  return (
    <View accessible={!hasRoom} accessibilityLabel={hasRoom ? undefined : label} style={styles.flag}>
      <CheckIcon size={12} color={colors.success} />
      {hasRoom && (
        <Text {...CHROME_TEXT} style={[styles.flagLabel, { color: colors.success }]}>
          {label}
        </Text>
      )}
    </View>
  );
}

/** The titles that answer a request: the first two, and the rest at a press. */
export function CommunityTitleStack({
  locale,
  added,
  available = [],
  renderItem,
  resetKey,
}: {
  locale: LocaleCode;
  added: readonly CommunityAddedTitle[];
  available?: readonly CommunityAddedTitle[];
  renderItem: (entry: CommunityTitleStackEntry) => ReactNode;
  resetKey: string;
}) {
  const { colors } = useTheme();
  const [expanded, setExpanded] = useRecyclingState(false, [resetKey]);
  const stack = communityTitleStack(added, available, expanded);
  if (stack.shown.length === 0) return null;
  const toggle = communityTitleStackToggleLabel(stack);
  return (
    <View style={styles.stack}>
      {stack.shown.map((entry) => (
        <Fragment key={`${entry.kind}:${entry.entry.publicId}`}>{renderItem(entry)}</Fragment>
      ))}
      {stack.collapsible && (
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ expanded }}
          hitSlop={Spacing.two}
          onPress={() => setExpanded((isOpen) => !isOpen)}
          style={styles.toggle}
          testID="community-titles-toggle"
        >
          <Text style={[styles.toggleLabel, { color: colors.textSecondary }]}>
            {t(locale, toggle.key, toggle.params)}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: Spacing.two, borderWidth: 1 },
  poster: { aspectRatio: 2 / 3, borderRadius: 5 },
  words: { flex: 1, minWidth: 0 },
  titleLine: { flexDirection: 'row' },
  headline: { flexShrink: 1, fontFamily: FontFamily.bold },
  tag: { fontFamily: FontFamily.bold },
  meta: { fontFamily: FontFamily.regular },
  flag: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  flagLabel: { fontFamily: FontFamily.bold, fontSize: 9.5, textTransform: 'uppercase' },
  stack: { gap: 6 },
  // As tall as a finger, without pushing its neighbours away.
  toggle: {
    alignSelf: 'flex-start',
    minHeight: MIN_TOUCH_TARGET,
    marginVertical: -Spacing.two,
    justifyContent: 'center',
  },
  toggleLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
