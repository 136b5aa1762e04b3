/*
 * Decides whether children are drawn at once, drawn below a note for their author, or replaced by
 * a cover until the viewer asks for them. The outer component holds the revealed flag, while the
 * cover block holds its own step between cover and question and calls onShow when the viewer has
 * agreed. Both states are tied to resetKey, so they start again when a list row is reused. Each
 * change of view goes through useRevealFocus, which keeps the screen reader on what replaced the
 * pressed control.
 */
import { useRecyclingState } from '@shopify/flash-list';
import { useEffect, useRef, type ReactNode, type RefObject } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { focusForScreenReader } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  COMMUNITY_SENSITIVE_CONFIRM_KEYS,
  COMMUNITY_SENSITIVE_KEYS,
  communitySensitiveCoverKeys,
  communitySensitiveRevealSteps,
  type CommunitySensitiveReason,
  type CommunitySensitiveTreatment,
} from '../model/rules/sensitive';
import { CommunityTextButton } from '../screen/buttons';

/** Without a reason, content counts as adult. */
type Reason = CommunitySensitiveReason | null;

/** Keeps what gives away a story, or isn't for everybody, out of sight until somebody asks for it. */
export function CommunitySensitiveCover({
  locale,
  treatment,
  reason,
  resetKey,
  children,
}: {
  locale: LocaleCode;
  treatment: CommunitySensitiveTreatment;
  reason?: Reason;
  /** The item's id: another item in the same row is covered again. */
  resetKey: string;
  children: ReactNode;
}) {
  // A recycled list row keeps its components, and plain useState would carry the revealed flag
  // over to the next item and show it uncovered. This state goes back to false as soon as resetKey
  // changes.
  const [revealed, setRevealed] = useRecyclingState(false, [resetKey]);
  // Called before the returns below, because hooks must run in the same order even if the
  // treatment changes between renders.
  const content = useRevealFocus(revealed);
  if (treatment === 'none') return children;
  if (treatment === 'authorNote') {
    return (
      <>
        <CommunitySensitiveAuthorNote locale={locale} reason={reason} />
        {children}
      </>
    );
  }
  // Covered children are not rendered at all, so neither the eye nor the screen reader can reach
  // them. The View around the revealed ones is there to carry the ref for the focus.
  return revealed ? (
    <View ref={content}>{children}</View>
  ) : (
    <CommunitySensitiveCoverBlock
      locale={locale}
      reason={reason}
      resetKey={resetKey}
      onShow={() => setRevealed(true)}
    />
  );
}

/** The cover itself. Adult content asks once more, unless the viewer is known to be an adult. */
export function CommunitySensitiveCoverBlock({
  locale,
  reason = 'nsfw',
  resetKey,
  onShow,
}: {
  locale: LocaleCode;
  reason?: Reason;
  resetKey: string;
  /**
   * Called once the viewer has agreed. The block doesn't uncover anything itself; the owner has to
   * replace it.
   */
  onShow: () => void;
}) {
  const { colors } = useTheme();
  const { user } = useAuth();
  // 'keptHidden' looks just like 'covered'. It is a separate step so that the focus returns to the
  // show button after a refusal, but isn't pulled there when the cover first appears.
  const [step, setStep] = useRecyclingState<'covered' | 'confirming' | 'keptHidden'>('covered', [resetKey]);
  const question = useRevealFocus(step === 'confirming');
  const show = useRevealFocus(step === 'keptHidden');

  const panel = [styles.panel, { borderColor: colors.border, backgroundColor: colors.surface }];
  // The panel is not accessible as a whole, so that the screen reader can reach the question and
  // its two answers one by one.
  if (step === 'confirming') {
    return (
      // Takes the presses beside the buttons, which would open the card below.
      <Pressable
        accessible={false}
        focusable={false}
        ripple="none"
        onPress={() => undefined}
        style={panel}
        testID="community-sensitive-confirm"
      >
        <Text
          ref={question}
          accessibilityLiveRegion="polite"
          style={[Type.small, { color: colors.textSecondary }]}
        >
          {t(locale, COMMUNITY_SENSITIVE_CONFIRM_KEYS.body)}
        </Text>
        <View style={styles.answers}>
          <CommunityTextButton
            label={t(locale, COMMUNITY_SENSITIVE_CONFIRM_KEYS.keepHidden)}
            onPress={() => setStep('keptHidden')}
          />
          <CommunityTextButton label={t(locale, COMMUNITY_SENSITIVE_CONFIRM_KEYS.show)} onPress={onShow} />
        </View>
      </Pressable>
    );
  }

  // The default in the signature covers only undefined, so a null reason is turned into 'nsfw'
  // here. With one step the show button reveals directly; otherwise it leads to the question
  // first. Without a user, ageConfirmed is passed as undefined.
  const steps = communitySensitiveRevealSteps({
    reason: reason ?? 'nsfw',
    viewerAgeConfirmed: user?.ageConfirmed,
  });
  // The button's accessibility label repeats what is covered, as in "Spoiler, Show", so it makes
  // sense when it is reached on its own.
  const label = t(locale, communitySensitiveCoverKeys(reason).label);
  const showLabel = t(locale, COMMUNITY_SENSITIVE_KEYS.show);
  return (
    <View style={[panel, styles.cover]} testID="community-sensitive-cover">
      <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
      <Pressable
        ref={show}
        accessibilityRole="button"
        accessibilityLabel={`${label}, ${showLabel}`}
        onPress={steps === 1 ? onShow : () => setStep('confirming')}
        style={styles.show}
        testID="community-sensitive-show"
      >
        <Text {...CHROME_TEXT} style={[styles.showLabel, { color: colors.text }]}>
          {showLabel}
        </Text>
      </Pressable>
    </View>
  );
}

/** Tells authors why others see less of their post than they do. */
export function CommunitySensitiveAuthorNote({ locale, reason }: { locale: LocaleCode; reason?: Reason }) {
  const { colors } = useTheme();
  return (
    <Text style={[styles.note, { color: colors.textMuted }]}>
      {t(locale, communitySensitiveCoverKeys(reason).authorNote)}
    </Text>
  );
}

/** Moves the screen reader to what a press has just uncovered. */
export function useRevealFocus<Element extends View | Text = View>(
  revealed: boolean,
): RefObject<Element | null> {
  const element = useRef<Element>(null);
  // Starts with the first value, so content that is already revealed when it mounts doesn't take
  // the focus.
  const wasRevealed = useRef(revealed);
  // Effects run after the commit, when the ref already holds the new element. Only a change from
  // false to true moves the focus; a change back is just remembered, so that the next reveal works
  // again.
  useEffect(() => {
    if (revealed && !wasRevealed.current) focusForScreenReader(element.current);
    wasRevealed.current = revealed;
  }, [revealed]);
  return element;
}

/**
 * The cover drops the panel's vertical and end padding, so the show button reaches the panel's
 * edge with its full touch area. For that it must come after the panel in the style list.
 */
const styles = StyleSheet.create({
  panel: { borderWidth: 1, borderRadius: Radius.lg, padding: Spacing.three },
  cover: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: Spacing.two,
    paddingVertical: 0,
    paddingEnd: 0,
  },
  label: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: FontSize.small },
  show: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
  },
  showLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  answers: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: Spacing.two },
  note: { ...Type.caption, marginTop: Spacing.half },
});
