/*
 * Draws the buttons and notes that go with a hand-off link, all of them derived from the link's
 * phase. The phase is reduced to one busy action, from which each control learns whether it spins
 * and whether it can be pressed. The notes each answer to their own phase and draw nothing in the
 * others, so a caller can place them side by side without choosing. Nothing here keeps state:
 * presses leave through the callbacks, and a new phase comes back as a prop.
 */
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { useReduceMotion } from '../../design/deviceSignals';
import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { TextButton } from '../../design/TextButton';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { useProblemText } from '../../forms/lasting';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { HandoffLinkAction, HandoffLinkPhase } from '../linkController';

/** What the controls for a title's main file and for its further files have in common. */

export type LinkCallbacks = {
  onSend: () => void;
  onBrowser: () => void;
  onCopy: () => void;
  onRefresh: () => void;
  onSignIn: () => void;
  /**
   * Without this callback the ad isn't offered, even when the phase says that a reset is
   * available.
   */
  onWatchAd?: () => void;
  onOfferShown?: () => void;
};

/** Which of the three controls shows that it works. A fresh link is what sending needs. */
export function busyActionOf(phase: HandoffLinkPhase): HandoffLinkAction | null {
  // Null means that no action is under way, which is also the answer for ready, capped, expired
  // and failed links.
  if (phase.kind !== 'minting' && phase.kind !== 'opening') return null;
  // A refresh has no control of its own, so it shows on the send control: { kind: 'minting',
  // action: 'refresh' } gives 'send'.
  return phase.action === 'browser' || phase.action === 'copy' ? phase.action : 'send';
}

/** How a control for one action looks and answers while its link is in `phase`. */
export function controlState(phase: HandoffLinkPhase, action: HandoffLinkAction) {
  const busyAction = busyActionOf(phase);
  // One busy action locks all the controls, not just its own. While 'copy' is being minted, the
  // send control gets { busy: false, disabled: true }. A capped link locks them too, with none of
  // them busy.
  return { busy: busyAction === action, disabled: busyAction !== null || phase.kind === 'capped' };
}

/** A spinner in the place of `children` while busy, unless less motion is wanted. */
export function BusyFace({
  busy,
  color,
  testID,
  children,
}: {
  busy: boolean;
  color: string;
  testID: string;
  children: ReactNode;
}) {
  const reduceMotion = useReduceMotion();
  // With reduced motion the children simply stay, so the busy state must also be told in another
  // way, as OptionButton does through accessibilityState.
  return busy && !reduceMotion ? (
    <ActivityIndicator size="small" color={color} testID={`${testID}-spinner`} />
  ) : (
    children
  );
}

/**
 * `busy` and `disabled` are independent: a busy button still takes presses unless `disabled` is
 * passed as well, which controlState does.
 */
type OptionProps = {
  label: string;
  onPress: () => void;
  testID: string;
  Icon?: NamedIcon;
  sub?: string;
  tag?: string;
  filled?: boolean;
  busy?: boolean;
  disabled?: boolean;
};

/**
 * The spinner takes the place of the icon alone, so the label stays readable while busy, and an
 * option without an Icon shows no spinner.
 */
export function OptionButton({
  label,
  onPress,
  testID,
  Icon,
  sub,
  tag,
  filled = false,
  busy = false,
  disabled = false,
}: OptionProps) {
  const { colors } = useTheme();
  const ink = filled ? actionLabel(colors).color : colors.text;
  // The muted colour is meant for the page's background; on a filled button the tag and the sub
  // line take the label's own colour instead.
  const quiet = filled ? ink : colors.textMuted;
  return (
    <Pressable
      role="button"
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.option,
        filled ? actionFill(colors, pressed) : [styles.outlined, { borderColor: colors.border }],
        disabled && styles.disabled,
      ]}
    >
      {Icon && (
        <View style={styles.glyph}>
          <BusyFace busy={busy} color={ink} testID={testID}>
            <Icon size={22} color={ink} />
          </BusyFace>
        </View>
      )}
      <View style={styles.optionText}>
        <View style={styles.labelRow}>
          <Text {...CHROME_TEXT} style={[styles.label, { color: ink }]}>
            {label}
          </Text>
          {tag && (
            <Text {...CHROME_TEXT} style={[styles.tag, { color: quiet }]}>
              {tag}
            </Text>
          )}
        </View>
        {sub && (
          <Text {...CHROME_TEXT} style={[styles.sub, { color: quiet }]}>
            {sub}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/**
 * `prefix` and `id` together make the testIDs, so two lists of links on one screen need different
 * prefixes or ids to be told apart.
 */
type NoteProps = LinkCallbacks & { locale: LocaleCode; id: string; prefix: string; phase: HandoffLinkPhase };

/** Today's downloads are used up: every way on that there is. */
export function CappedNote({
  locale,
  id,
  prefix,
  phase,
  signedIn,
  ...on
}: NoteProps & { signedIn: boolean }) {
  const { colors } = useTheme();
  // Returns only after the hook above has run, because React needs the same hooks in each render
  // while the phase changes. The check also narrows `phase`, so that its message can be read
  // below.
  if (phase.kind !== 'capped') return null;
  return (
    <View style={styles.note} testID={`${prefix}-capped-${id}`}>
      <Text aria-live="polite" style={[styles.noteText, { color: colors.warning }]}>
        {phase.message}
      </Text>
      {phase.rewardedResetAvailable && on.onWatchAd && (
        <WatchAdOption
          label={t(locale, 'ads.rewarded.cta')}
          onPress={on.onWatchAd}
          onShown={on.onOfferShown}
          testID={`${prefix}-rewarded-${id}`}
        />
      )}
      {!signedIn && (
        <TextButton
          underlined
          role="link"
          label={t(locale, 'library.downloads.limit.signIn')}
          onPress={on.onSignIn}
          testID={`${prefix}-signin-${id}`}
        />
      )}
      <TextButton
        underlined
        label={t(locale, 'library.handoff.get.fresh')}
        onPress={on.onRefresh}
        testID={`${prefix}-capped-retry-${id}`}
      />
    </View>
  );
}

/**
 * A component of its own so that its mounting marks the moment the offer appears. When the note
 * goes away and comes back, it mounts again and reports again, so whoever counts offers has to
 * deal with repeats.
 */
function WatchAdOption({ onShown, ...option }: OptionProps & { onShown?: () => void }) {
  const tell = useEffectEvent(() => onShown?.());
  // Runs on mount only. The effect event lets it call the current onShown without listing it as a
  // dependency, which would report the offer again whenever a parent passes a new function.
  useEffect(() => tell(), []);
  return <OptionButton filled {...option} />;
}

export function ExpiredNote({
  locale,
  id,
  prefix,
  phase,
  onRefresh,
}: Pick<NoteProps, 'locale' | 'id' | 'prefix' | 'phase' | 'onRefresh'>) {
  const { colors } = useTheme();
  // Unlike a capped link, an expired one needs nothing but a fresh link, so a refresh is the
  // single way on.
  if (phase.kind !== 'expired') return null;
  return (
    <View testID={`${prefix}-expired-${id}`}>
      <Text aria-live="polite" style={[styles.noteText, { color: colors.warning }]}>
        {t(locale, 'library.handoff.get.expired')}
      </Text>
      <TextButton
        underlined
        label={t(locale, 'library.handoff.get.fresh')}
        onPress={onRefresh}
        testID={`${prefix}-fresh-${id}`}
      />
    </View>
  );
}

/**
 * Covers two cases: a link that couldn't be had at all, and a link that is ready but whose last
 * action went wrong.
 */
export function FailureNote({ id, prefix, phase }: Pick<NoteProps, 'id' | 'prefix' | 'phase'>) {
  const { colors } = useTheme();
  // The hook is called in each phase, with undefined where there is no error, so that the order of
  // hooks holds.
  const message = useProblemText(
    phase.kind === 'failed' ? phase.error : phase.kind === 'ready' ? phase.actionError : undefined,
  );
  if (!message) return null;
  return (
    <Text
      role="alert"
      aria-live="polite"
      style={[styles.noteText, { color: colors.danger }]}
      testID={`${prefix}-failed-${id}`}
    >
      {message}
    </Text>
  );
}

/**
 * Plain side information; it isn't a live region, so a changed text isn't announced as the other
 * notes are.
 */
export function MetaNote({ text, testID }: { text: string; testID?: string }) {
  const { colors } = useTheme();
  return (
    <Text style={[styles.noteText, { color: colors.textMuted }]} testID={testID}>
      {text}
    </Text>
  );
}

/**
 * The glyph column is as wide as the icon, 22, so the label doesn't shift when the spinner takes
 * the icon's place.
 */
const styles = StyleSheet.create({
  option: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: Spacing.two,
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.md,
  },
  outlined: { borderWidth: 1 },
  disabled: { opacity: 0.6 },
  glyph: { width: 22, alignItems: 'center' },
  optionText: { flex: 1, gap: Spacing.half },
  labelRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: Spacing.two },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  sub: { fontFamily: FontFamily.regular, fontSize: 12, lineHeight: 17 },
  tag: { fontFamily: FontFamily.bold, fontSize: 10, letterSpacing: 0.8 },
  note: { gap: Spacing.two },
  noteText: { ...Type.small, lineHeight: 18 },
});
