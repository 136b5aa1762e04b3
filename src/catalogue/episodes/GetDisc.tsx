/*
 * Draws the round button that gets or requests one episode, plus a placeholder of the same size.
 * The card decides between the two jobs, while the id of the card being probed, read through a
 * hook, decides whether a download button is free, busy with its own card or held back by
 * another's. A press only hands the card to the owner, so the navigation and the request are
 * started there.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';

import { Bone } from '../../design/bones';
import { useReduceMotion } from '../../design/deviceSignals';
import { DownloadIcon, ForumIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { useHandoffProbing } from '../../handoff/pressGuard';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { isNotAvailableYet } from '../../titles/availability';
import type { CatalogCard } from '../../titles/types';

export const EPISODE_DISC_PX = 36;
/**
 * Half the shortfall goes on each side, rounded up so that an odd difference still reaches the
 * minimum: a target of 44 would give (44 - 36) / 2 = 4.
 */
export const EPISODE_DISC_HIT_SLOP = Math.ceil((MIN_TOUCH_TARGET - EPISODE_DISC_PX) / 2);

const GLYPH_PX = 18;
const HELD_OPACITY = 0.6;

/** Gets an episode, or asks for it where there is no file yet. One press at a time is looked into. */
export function GetDisc({
  locale,
  card,
  onPress,
}: {
  locale: LocaleCode;
  card: CatalogCard;
  onPress: (card: CatalogCard) => void;
}) {
  const { colors } = useTheme();
  // With reduced motion a busy disc keeps its glyph, in the muted colour, where the spinner would
  // be.
  const reduceMotion = useReduceMotion();
  const probed = useHandoffProbing();
  const asks = isNotAvailableYet(card);
  // With 'a' being probed, the disc of 'a' is busy and the disc of 'b' is held; with null both are
  // free. A card that asks for its file is neither, so a request stays possible during a probe.
  const isBusy = !asks && probed === card.id;
  const isHeld = !asks && probed !== null && !isBusy;
  const testID = `episode-${asks ? 'request' : 'get'}-${card.id}`;
  const Glyph = asks ? ForumIcon : DownloadIcon;

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(
        locale,
        asks ? 'library.handoff.unavailable.request' : 'library.handoff.download',
      )}
      accessibilityState={{ busy: isBusy, disabled: isBusy || isHeld }}
      disabled={isBusy || isHeld}
      hitSlop={EPISODE_DISC_HIT_SLOP}
      onPress={() => onPress(card)}
      style={({ pressed }) => [
        styles.disc,
        { borderColor: colors.border, backgroundColor: pressed ? colors.surfaceSelected : colors.surface },
        isHeld && { opacity: HELD_OPACITY },
      ]}
      testID={testID}
    >
      {isBusy && !reduceMotion ? (
        <ActivityIndicator size="small" color={colors.textSecondary} testID={`${testID}-spinner`} />
      ) : (
        <Glyph size={GLYPH_PX} color={isBusy || isHeld ? colors.textMuted : colors.textSecondary} />
      )}
    </Pressable>
  );
}

/**
 * Shares the disc's size constant, so a row keeps its layout when the real button takes over.
 */
export function GetDiscGhost() {
  return <Bone width={EPISODE_DISC_PX} height={EPISODE_DISC_PX} radius={EPISODE_DISC_PX / 2} />;
}

const styles = StyleSheet.create({
  disc: {
    width: EPISODE_DISC_PX,
    height: EPISODE_DISC_PX,
    borderRadius: EPISODE_DISC_PX / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
