/*
 * Draws the two save buttons that stand alone, the chip on a poster and the disc beside a title,
 * and the tinted fill that marks a saved control. Both buttons take their state and their press
 * handler from the same actions object and keep none themselves. The chip shows the stored mark
 * only, while the disc puts the member's pending wish before it. The chrome posture decides
 * whether the disc is a plain button or one that animates and reports itself busy.
 */
import { StyleSheet, View } from 'react-native';

import { useChromePosture } from '../../chrome/screen/posture';
import { CheckIcon, PlusIcon } from '../../design/icons';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import { withAlpha } from '../../design/sharedStyles';
import { CARD_ACTIONS } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CARD_CLUSTER_CIRCLE_PX, SAVE_DISC_HIT_SLOP } from './clusters';
import { GLYPH_PX, SaveMorph } from './saveMorph';
import { SavePressScale } from './savePress';
import type { TitleActions } from './useTitleActions';

/** The fill of a saved control lies inside its border. */
export const DISC_BORDER_PX = 1;
/**
 * What the chip lacks of the minimum touch target, split over two opposite sides: a chip 8 short
 * gets 4 on each. A chip that is already large enough gets 0 rather than a negative slop that
 * would shrink its touch area.
 */
const CHIP_REACH = Math.max(0, (MIN_TOUCH_TARGET - CARD_ACTIONS.hitPx) / 2);
const { lightDisc, darkDisc } = CARD_ACTIONS;

type SaveControlProps = { locale: LocaleCode; actions: TitleActions; testIDPrefix: string };

/** Behind the check mark of a saved control. */
export function SavedFill({ diameter, testIDPrefix }: { diameter: number; testIDPrefix: string }) {
  // The fill is stretched to the inside of the parent's border, so its corner radius is smaller by
  // the border's width. For a diameter of 32 that is 32 / 2 - 1 = 15; with 16 the curves wouldn't
  // run parallel.
  const { colors } = useTheme();
  return (
    <View
      testID={`${testIDPrefix}-saved-fill`}
      style={[
        styles.fill,
        {
          borderRadius: diameter / 2 - DISC_BORDER_PX,
          backgroundColor: withAlpha(colors.text, CARD_ACTIONS.savedDisc.contentAlpha),
        },
      ]}
    />
  );
}

/** On a poster: small, and readable over any art. */
export function SaveChip({ locale, actions, testIDPrefix, onArt }: SaveControlProps & { onArt: boolean }) {
  const { mode, colors } = useTheme();
  // The light disc needs both art underneath and the light theme. In all other cases the dark disc
  // is drawn with its own glyph colour, not the theme's text colour, which could vanish against
  // it.
  const isLight = onArt && mode === 'light';
  // An unknown mark shows the plus, just like an unsaved one. Only the accessibility state keeps
  // them apart, by leaving selected undefined.
  const isSaved = actions.inWatchlist === true;
  const Glyph = isSaved ? CheckIcon : PlusIcon;
  return (
    <Pressable
      haptic="tap"
      hitSlop={CHIP_REACH}
      onPress={actions.toggleSaved}
      disabled={actions.disabled}
      accessibilityRole="button"
      accessibilityLabel={t(locale, 'library.watchlist.save')}
      accessibilityState={{ selected: actions.inWatchlist ?? undefined, disabled: actions.disabled }}
      style={styles.chip}
      testID={`${testIDPrefix}-chip`}
    >
      <View
        style={[styles.disc, isLight ? styles.lightDisc : styles.darkDisc]}
        testID={`${testIDPrefix}-disc`}
      >
        {isSaved && <SavedFill diameter={CARD_ACTIONS.discPx} testIDPrefix={testIDPrefix} />}
        <Glyph size={GLYPH_PX} color={isLight ? colors.text : darkDisc.glyphRgba} />
      </View>
    </Pressable>
  );
}

/** Beside a title. Where the app trusts a save, it shows before the backend has answered. */
export function SaveDisc({ locale, actions, testIDPrefix }: SaveControlProps) {
  const { colors } = useTheme();
  const { optimisticSave } = useChromePosture();
  const { inWatchlist, wished, busy, disabled } = actions;
  // A wish wins even when it is false: with a stored mark of true and a wish of false, the disc
  // already shows the plus. Without a wish the stored mark decides, and null counts as not saved.
  const isSaved = wished ?? inWatchlist === true;
  const Glyph = isSaved ? CheckIcon : PlusIcon;
  // The props that both variants share. Using satisfies checks them against the Pressable and
  // still keeps the literal types; each variant adds its own accessibility state.
  const disc = {
    haptic: 'tap',
    hitSlop: SAVE_DISC_HIT_SLOP,
    onPress: actions.toggleSaved,
    disabled,
    accessibilityRole: 'button',
    accessibilityLabel: t(locale, 'library.watchlist.save'),
    style: [styles.circle, { borderColor: colors.border, backgroundColor: colors.surface }],
    testID: `${testIDPrefix}-watchlist`,
  } satisfies AppPressableProps;

  // Swaps the glyph without a transition, and the selected state follows the stored mark rather
  // than the wish.
  if (!optimisticSave) {
    return (
      <View style={styles.frame} testID={`${testIDPrefix}-watchlist-frame`}>
        <Pressable {...disc} accessibilityState={{ selected: inWatchlist ?? undefined, disabled }}>
          {isSaved && <SavedFill diameter={CARD_CLUSTER_CIRCLE_PX} testIDPrefix={testIDPrefix} />}
          <Glyph size={GLYPH_PX} color={colors.text} />
        </Pressable>
      </View>
    );
  }
  // The scaling wrapper hands its press handlers to the button inside, which must pass them on or
  // the press has no visible effect. The selected state follows the wish first, as the picture
  // does, and busy says that the answer is still to come.
  return (
    <View testID={`${testIDPrefix}-watchlist-frame`}>
      <SavePressScale style={styles.frame} testID={`${testIDPrefix}-watchlist-press`}>
        {({ onPressIn, onPressOut }) => (
          <Pressable
            {...disc}
            onPressIn={onPressIn}
            onPressOut={onPressOut}
            accessibilityState={{ selected: wished ?? inWatchlist ?? undefined, disabled, busy }}
          >
            <SaveMorph
              about={actions.catalogRef}
              saved={isSaved}
              pending={busy}
              color={colors.text}
              diameter={CARD_CLUSTER_CIRCLE_PX}
              hairline={DISC_BORDER_PX}
              testIDPrefix={testIDPrefix}
            />
          </Pressable>
        )}
      </SavePressScale>
    </View>
  );
}

/**
 * The fill takes no pointer events, so a tap on it reaches the button. The frame reserves the
 * minimum touch target in the layout, though the circle inside is sized separately, so neighbours
 * keep their distance.
 */
const styles = StyleSheet.create({
  fill: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  chip: {
    width: CARD_ACTIONS.hitPx,
    height: CARD_ACTIONS.hitPx,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {
    width: CARD_ACTIONS.discPx,
    height: CARD_ACTIONS.discPx,
    borderRadius: CARD_ACTIONS.discPx / 2,
    borderWidth: DISC_BORDER_PX,
    alignItems: 'center',
    justifyContent: 'center',
  },
  lightDisc: {
    backgroundColor: lightDisc.fillRgba,
    borderColor: lightDisc.borderRgba,
    boxShadow: `0 ${lightDisc.shadow.offsetYPx}px ${lightDisc.shadow.blurPx}px ${lightDisc.shadow.rgba}`,
  },
  darkDisc: { backgroundColor: darkDisc.fillRgba, borderColor: darkDisc.borderRgba },
  frame: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  circle: {
    width: CARD_CLUSTER_CIRCLE_PX,
    height: CARD_CLUSTER_CIRCLE_PX,
    borderRadius: CARD_CLUSTER_CIRCLE_PX / 2,
    borderWidth: DISC_BORDER_PX,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
