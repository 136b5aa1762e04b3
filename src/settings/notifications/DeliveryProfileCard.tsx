/*
 * Draws the card where a member picks how often digests come, sets quiet hours and turns a pause
 * on or off. The settings come in as props, and each accepted change goes out through `onWrite` as
 * a small patch, so a control shows its new value once the parent hands down new settings. Only
 * the quiet hours keep state of their own, for a change that was refused before it was sent. While
 * `saving` is true, every control is disabled.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { SettingsSection } from '../../chrome/settings/settingsSections';
import { CHROME_TEXT } from '../../design/chromeText';
import { MinusIcon, PlusIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  DIGEST_CADENCES,
  isKnownDigestCadence,
  QUIET_HOURS_MAX,
  QUIET_HOURS_MIN,
  validateQuietHours,
  type FieldProblem,
  type QuietHours,
} from '../../push/deliveryRules';
import type { NotificationProfilePatch, NotificationSettings } from '../../push/notificationRecords';
import { SwitchLine } from './SwitchLine';

type Props = {
  locale: LocaleCode;
  settings: NotificationSettings;
  saving: boolean;
  /**
   * Gets just the fields to change, not the whole settings. Ending a pause, for one, sends
   * `paused: false` together with `pausedUntil: null`, so that no end time outlives the pause.
   */
  onWrite: (patch: NotificationProfilePatch) => void;
};

/** When and how often the app may speak up. */
export function DeliveryProfileCard({ locale, settings, saving, onWrite }: Props) {
  const { colors } = useTheme();
  // A stored cadence that fails the check counts as 'off', so a value the app doesn't know never
  // reaches the chips.
  const cadence = isKnownDigestCadence(settings.digestCadence) ? settings.digestCadence : 'off';
  const line = (name: string) => t(locale, `notification.settings.${name}`);
  return (
    <SettingsSection title={line('profile')} testID="notifications-profile">
      <Text style={[styles.caption, { color: colors.textSecondary }]}>{line('digest')}</Text>
      <View accessibilityRole="radiogroup" accessibilityLabel={line('digest')} style={styles.chips}>
        {DIGEST_CADENCES.map((each) => (
          <Chip
            key={each}
            size="sm"
            role="radio"
            label={t(locale, `notification.digest.${each}`)}
            selected={each === cadence}
            disabled={saving}
            onPress={() => {
              // Pressing the chip that is already selected sends nothing.
              if (each !== cadence) onWrite({ digestCadence: each });
            }}
            testID={`notifications-digest-${each}`}
          />
        ))}
      </View>
      <QuietHoursLines locale={locale} settings={settings} saving={saving} onWrite={onWrite} />
      <SwitchLine
        caption={line('paused')}
        on={settings.paused === true}
        onTurn={(paused) => onWrite(paused ? { paused } : { paused, pausedUntil: null })}
        disabled={saving}
        testID="notifications-paused"
      />
    </SettingsSection>
  );
}

/**
 * With 9 to 9 stored and quiet hours off, turning the switch on is refused: the problem shows, and
 * the steppers appear although the switch stays off. A step to 9 to 10 passes and is written. The
 * switch must then be turned once more, because the step's patch carries just the hour.
 */
function QuietHoursLines({ locale, settings, saving, onWrite }: Props) {
  const { colors } = useTheme();
  // Built from the props on each render, so a write that fails leaves the old hours on show.
  const stored: QuietHours = {
    enabled: settings.quietHoursEnabled,
    start: settings.quietHoursStart,
    end: settings.quietHoursEnd,
  };
  // A refused change is never written, so `stored` can't account for its problem. It stays here
  // until the next change is checked.
  const [refused, setRefused] = useState<FieldProblem[]>([]);
  // Hours that can't be turned on as they are have to be there to change.
  const [isMending, setMending] = useState(false);
  // At most one problem is shown, and one in the stored hours goes before one from a refused
  // change.
  const [problem] = [...validateQuietHours(stored), ...refused];
  const line = (name: string) => t(locale, `notification.settings.${name}`);

  // `next` and `patch` carry the same value under two names, one for the check and one for the
  // write. The check needs the whole merged range, since a new end is right or wrong only beside
  // the start. True means that the patch was handed on, not that it was saved.
  const change = (next: Partial<QuietHours>, patch: NotificationProfilePatch) => {
    const problems = validateQuietHours({ ...stored, ...next });
    setRefused(problems);
    if (problems.length === 0) onWrite(patch);
    return problems.length === 0;
  };
  return (
    <>
      <SwitchLine
        caption={line('quietHours')}
        on={stored.enabled}
        onTurn={(enabled) => setMending(!change({ enabled }, { quietHoursEnabled: enabled }))}
        disabled={saving}
        testID="notifications-quiet-hours"
      />
      {(stored.enabled || isMending) && (
        <>
          <HourStepper
            caption={line('quietStart')}
            hour={stored.start}
            disabled={saving}
            onStep={(start) => change({ start }, { quietHoursStart: start })}
            testID="notifications-quiet-start"
          />
          <HourStepper
            caption={line('quietEnd')}
            hour={stored.end}
            disabled={saving}
            onStep={(end) => change({ end }, { quietHoursEnd: end })}
            testID="notifications-quiet-end"
          />
        </>
      )}
      {problem && (
        <Text
          accessibilityLiveRegion="polite"
          style={[Type.small, { color: colors.danger }]}
          testID="notifications-quiet-problem"
        >
          {line(`quietProblem.${problem.code}`)}
        </Text>
      )}
    </>
  );
}

/**
 * Added before the remainder is taken, because -1 % 24 is -1 in JavaScript. Back from 0 gives (0 -
 * 1 + 24) % 24 = 23, and on from 23 gives 48 % 24 = 0.
 */
const HOURS = 24;

function HourStepper({
  caption,
  hour,
  disabled,
  onStep,
  testID,
}: {
  caption: string;
  hour: number;
  disabled: boolean;
  onStep: (hour: number) => void;
  testID: string;
}) {
  const { colors } = useTheme();
  // Limits only the text: an hour outside the allowed range is shown as the nearest one inside it.
  const shown = Math.min(QUIET_HOURS_MAX, Math.max(QUIET_HOURS_MIN, hour));
  // Builds either button; the sign of `by` picks the icon, the label and the end of the test ID.
  // The caption is part of the label, as in "Until +", because two steppers stand on the card and
  // a bare sign wouldn't tell them apart.
  const step = (by: 1 | -1) => {
    const Icon = by === 1 ? PlusIcon : MinusIcon;
    return (
      <Pressable
        ripple="borderless"
        accessibilityRole="button"
        accessibilityLabel={`${caption} ${by === 1 ? '+' : '\u2212'}`}
        accessibilityState={{ disabled }}
        disabled={disabled}
        onPress={() => onStep((hour + by + HOURS) % HOURS)}
        style={[styles.step, { borderColor: colors.border }, disabled && styles.off]}
        testID={`${testID}-${by === 1 ? 'later' : 'earlier'}`}
      >
        <Icon size={18} color={colors.text} />
      </Pressable>
    );
  };
  return (
    <View style={styles.stepper}>
      <Text style={[styles.stepperCaption, { color: colors.textSecondary }]}>{caption}</Text>
      {step(-1)}
      <Text {...CHROME_TEXT} style={[styles.hour, { color: colors.text }]} testID={testID}>
        {`${String(shown).padStart(2, '0')}:00`}
      </Text>
      {step(1)}
    </View>
  );
}

/**
 * Half the touch target as radius makes a step button round at its smallest size. The hour's
 * minimum width keeps the buttons from shifting as the digits change.
 */
const styles = StyleSheet.create({
  caption: { ...Type.sub, marginTop: Spacing.one },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, marginVertical: Spacing.two },
  stepper: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, marginVertical: Spacing.one },
  stepperCaption: { ...Type.sub, flex: 1 },
  step: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: MIN_TOUCH_TARGET / 2,
  },
  off: { opacity: 0.38 },
  hour: { minWidth: 52, textAlign: 'center', fontFamily: FontFamily.medium, fontSize: FontSize.body },
});
