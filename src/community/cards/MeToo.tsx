/*
 * Draws the button with which a member joins somebody else's request, along with its count and a
 * countdown line for the rate limit. The hook holds the joined state and the press action, while
 * this component decides whether the button shows and when a press goes through.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import { t } from '../../i18n/translate';
import { communityCount } from '../model/rules/display';
import { isCommunityJoinOffered } from '../model/rules/requestStates';
import { CountdownLine, footerStyles } from './footerControls';
import { DENSE_SLOP } from './measures';
import { useMeToo, type CommunityMeTooProps } from './useMeToo';

/** Members say that they want a requested title, too, and hear when it comes. */
export function CommunityMeToo(props: CommunityMeTooProps) {
  const { locale, post, isMine, canJoin, viewerKnown = true, hostRateLimited = false, dense = false } = props;
  const { colors } = useTheme();
  const { joined, choosingHandle, busy, isGuest, rateLimit, press } = useMeToo(props);

  const { flair, removed = false, requestState, joinCount = 0 } = post;
  // The button already looks joined while the member is still choosing a handle.
  const selected = joined || choosingHandle;
  const isOffered = isCommunityJoinOffered({
    ...{ flair, removed, isMine, viewerKnown, requestState, isGuest },
    canPost: canJoin,
  });
  // A button that is selected or busy stays even when joining is no longer offered; otherwise it
  // could vanish in the middle of a press.
  if (flair !== 'REQUEST' || removed || isMine || !(isOffered || selected || busy)) return null;

  const disabled = busy || rateLimit.isRateLimited || hostRateLimited;
  // The count follows the label when it is above zero, as in "label · 12"; at zero the label
  // stands alone.
  const label = t(locale, selected ? 'community.request.joined' : 'community.request.join');
  const color = disabled ? colors.textMuted : selected ? colors.text : colors.textSecondary;
  return (
    <View style={styles.column}>
      <Pressable
        haptic="tap"
        accessibilityRole="button"
        accessibilityState={{ selected, disabled }}
        hitSlop={dense ? DENSE_SLOP : undefined}
        onPress={() => {
          // The disabled state is merely announced and coloured, so the press has to be stopped
          // here. Guests get through regardless of it, and the hook handles their press.
          if (isGuest || !disabled) press();
        }}
        style={[footerStyles.control, dense && footerStyles.dense]}
        testID="community-me-too"
      >
        {selected && <CheckIcon size={14} color={disabled ? colors.textMuted : colors.text} />}
        <Text {...CHROME_TEXT} style={[Type.smallSemibold, { color }]}>
          {joinCount > 0 ? `${label} · ${communityCount(joinCount, locale)}` : label}
        </Text>
      </Pressable>
      <CountdownLine locale={locale} rateLimit={rateLimit} />
    </View>
  );
}

const styles = StyleSheet.create({ column: { alignItems: 'flex-start', flexShrink: 1 } });
