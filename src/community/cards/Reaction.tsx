/*
 * Draws the heart and its count in the form that communityHeartArm picks from the props and from
 * what useHeart reports. The live form hands its presses to that hook and shows its refusal and
 * its rate limit. The other forms have no press handler, or draw nothing. The number comes from
 * the count prop in each form, so the hook can change the icon but not the figure.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { FavoriteBorderIcon, FavoriteIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { t } from '../../i18n/translate';
import { communityCount, communityHeartArm, communityTombstoneShowsCount } from '../model/rules/display';
import { CountdownLine, footerStyles } from './footerControls';
import { DENSE_SLOP } from './measures';
import { useRevealFocus } from './SensitiveCover';
import { useHeart, type CommunityReactionProps } from './useHeart';

/** The heart below a post or a reply. It fills at once; the number follows when the item is read again. */
export function CommunityReaction(props: CommunityReactionProps) {
  const { locale, count, locked = false, ownPost = false, removed = false, dense = false } = props;
  const { colors } = useTheme();
  const heart = useHeart(props);
  // Takes heart.filled instead of the viewer's stored reaction, so the form follows a press that
  // is still under way.
  const arm = communityHeartArm({ ownPost, locked, viewerReacted: heart.filled, removed });
  // Taking back a heart on one's own post swaps the button for a plain count. The ref lets the
  // screen reader land on that count instead of losing its place. An own post that starts in this
  // form moves nothing.
  const ownCount = useRevealFocus(arm === 'own' && heart.tookOwnBack);

  const control = [footerStyles.control, dense && footerStyles.dense];
  const number = communityCount(count, locale);
  const likes = t(locale, 'community.reaction.likeCount', { count });
  // Icon and number are one element for the screen reader, read by the label. Only the locked form
  // tells whether it is selected, because only there can the heart be filled.
  const staticHeart = (label: string, isFilled = false) => (
    <View
      ref={ownCount}
      accessible
      accessibilityLabel={label}
      accessibilityState={arm === 'locked' ? { selected: isFilled } : undefined}
      style={control}
      testID="community-reaction-count"
    >
      <HeartCount filled={isFilled} number={number} color={isFilled ? colors.text : colors.textMuted} />
    </View>
  );
  // A removed item keeps its count only if communityTombstoneShowsCount allows it. In the default
  // form a refusal fades the button and stops the ripple, but heart.press stays its handler.
  switch (arm) {
    case 'tombstone':
      return communityTombstoneShowsCount(count) ? staticHeart(likes) : null;
    case 'own':
      return staticHeart(`${number}. ${t(locale, 'community.reaction.ownPost')}`);
    case 'locked':
      return staticHeart(likes, heart.filled);
    default:
      return (
        <View style={styles.live}>
          <Pressable
            haptic="toggle"
            ripple={heart.refused ? 'none' : 'bounded'}
            accessibilityRole="button"
            accessibilityLabel={`${t(locale, 'community.reaction.react')}, ${number}`}
            accessibilityState={{ selected: heart.filled, disabled: heart.disabled }}
            hitSlop={dense ? DENSE_SLOP : undefined}
            onPress={heart.press}
            style={[control, heart.refused && styles.refused]}
            testID="community-reaction"
          >
            <HeartCount
              filled={heart.filled}
              number={number}
              color={heart.filled ? colors.text : colors.textMuted}
            />
          </Pressable>
          <CountdownLine locale={locale} rateLimit={heart.rateLimit} />
        </View>
      );
  }
}

export function HeartGlyph({ filled, color }: { filled: boolean; color: string }) {
  const Glyph = filled ? FavoriteIcon : FavoriteBorderIcon;
  return <Glyph size={16} color={color} />;
}

/**
 * Returns a fragment, so icon and number are direct children of the row that footerStyles.control
 * lays out with its gap.
 */
function HeartCount({ filled, number, color }: { filled: boolean; number: string; color: string }) {
  return (
    <>
      <HeartGlyph filled={filled} color={color} />
      <Text {...CHROME_TEXT} style={[footerStyles.label, { color }]}>
        {number}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  live: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  refused: { opacity: 0.5 },
});
