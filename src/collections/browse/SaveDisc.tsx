import { StyleSheet } from 'react-native';

import { CollectionMarkIcon, CollectionMarkSavedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { CARD_ACTIONS } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CollectionRecord } from '../records';

const DISC = 26;
/** What a card keeps free for the disc. */
export const SAVE_DISC_RESERVE = Spacing.two + DISC + Spacing.one;

/** Keeps somebody else's collection, or lets it go, from its card. */
export function SaveDisc({
  locale,
  collection: { title, isSaved },
  busy,
  disabled,
  onPress,
}: {
  locale: LocaleCode;
  collection: CollectionRecord;
  busy: boolean;
  disabled: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  const Mark = isSaved ? CollectionMarkSavedIcon : CollectionMarkIcon;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(locale, `library.collections.${isSaved ? 'unsaveNamed' : 'saveNamed'}`, {
        title,
      })}
      accessibilityState={{ selected: isSaved, busy, disabled }}
      disabled={disabled}
      ripple="borderless"
      hitSlop={(MIN_TOUCH_TARGET - DISC) / 2}
      onPress={onPress}
      style={[styles.disc, busy && styles.busy]}
    >
      <Mark size={14} color={colors.onAccent} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    top: Spacing.two,
    end: Spacing.two,
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    borderWidth: 1,
    borderColor: CARD_ACTIONS.islandBorderRgba,
    backgroundColor: CARD_ACTIONS.islandRgba,
    alignItems: 'center',
    justifyContent: 'center',
  },
  busy: { opacity: 0.6 },
});
