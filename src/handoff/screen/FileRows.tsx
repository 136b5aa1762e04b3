/*
 * Draws the rows for a title's further files, in two kinds that share one frame of text and
 * buttons. A bucket row takes its state from the link phase it is given: `controlState` turns the
 * phase into busy and disabled for each button, and the notes below explain how the phase stands.
 * A magnet row has no phase and just opens its source. The rows hold no link themselves; presses
 * go out through callbacks, and the result comes back as a new phase.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { GlobeIcon, LinkIcon, type NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { HandoffLinkPhase } from '../linkController';
import {
  BusyFace,
  busyActionOf,
  CappedNote,
  controlState,
  ExpiredNote,
  FailureNote,
  MetaNote,
  type LinkCallbacks,
} from './linkControls';
import { SlowWaitLine, useSlowWait } from '../SlowWaitLine';

/**
 * `id` goes into the test ids and `title` into the spoken labels, so both should differ between
 * the rows of one list.
 */
export type BucketRowProps = LinkCallbacks & {
  locale: LocaleCode;
  id: string;
  title: string;
  meta: string;
  phase: HandoffLinkPhase;
  signedIn: boolean;
};

/** One more file of a title: another resolution, or another language. */
export function BucketRow({ title, meta, ...link }: BucketRowProps) {
  // `title` and `meta` are taken out for the frame. The rest stays together as `link`, so the
  // notes can be given the callbacks, locale and phase in one spread.
  const { locale, id, phase } = link;
  // One wait per row, whichever of the three actions is busy; the line about slowness belongs to
  // the row and not to a button.
  const slow = useSlowWait(busyActionOf(phase) !== null);
  // Makes the two icon buttons from the action's name, which picks the translated label, the test
  // id and the state together. For "copy" on a row with id `x` the test id is
  // `handoff-bucket-copy-x`. A new action would need its own text under `library.handoff.get`.
  const glyph = (action: 'browser' | 'copy', Icon: NamedIcon, onPress: () => void) => (
    <GlyphButton
      Icon={Icon}
      label={`${t(locale, `library.handoff.get.${action}`)}, ${title}`}
      onPress={onPress}
      testID={`handoff-bucket-${action}-${id}`}
      {...controlState(phase, action)}
    />
  );
  // When the phase is "capped", the send button turns from filled to outlined, which takes the
  // emphasis off it while the note below has something to say. The "unavailable" note is the one
  // whose condition stands here; the other notes are handed the phase and the row's id.
  return (
    <View style={styles.bucket} testID={`handoff-bucket-${id}`}>
      <FileRow title={title} meta={meta}>
        <RowButton
          label={t(locale, 'library.handoff.more.send')}
          title={title}
          outlined={phase.kind === 'capped'}
          onPress={link.onSend}
          testID={`handoff-bucket-send-${id}`}
          {...controlState(phase, 'send')}
        />
        {glyph('browser', GlobeIcon, link.onBrowser)}
        {glyph('copy', LinkIcon, link.onCopy)}
      </FileRow>
      <SlowWaitLine locale={locale} visible={slow} testID={`handoff-bucket-slow-${id}`} />
      <CappedNote {...link} prefix="handoff-bucket" />
      <FailureNote id={id} phase={phase} prefix="handoff-bucket" />
      {phase.kind === 'unavailable' && <MetaNote text={t(locale, 'library.handoff.get.noFile')} />}
      <ExpiredNote {...link} prefix="handoff-bucket" />
    </View>
  );
}

/** A source that other people offer; another app opens it. */
export function MagnetRow({
  locale,
  id,
  title,
  meta,
  onOpen,
}: {
  locale: LocaleCode;
  id: string;
  title: string;
  /**
   * May be missing, null or empty; in all three cases `FileRow` leaves the second line out, so no
   * gap remains.
   */
  meta?: string | null;
  onOpen: () => void;
}) {
  // Neither `busy` nor `disabled` is passed, so the button keeps its defaults and can be pressed
  // at any time.
  return (
    <FileRow title={title} meta={meta} testID={`handoff-magnet-row-${id}`}>
      <RowButton
        label={t(locale, 'library.handoff.open')}
        title={title}
        onPress={onOpen}
        testID={`handoff-magnet-open-${id}`}
      />
    </FileRow>
  );
}

function FileRow({
  title,
  meta,
  testID,
  children,
}: {
  title: string;
  meta?: string | null;
  testID?: string;
  children: ReactNode;
}) {
  const { colors } = useTheme();
  // The title is held to one line while the meta line may wrap. The children decide the buttons,
  // so the frame knows nothing about phases.
  return (
    <View style={styles.row} testID={testID}>
      <View style={styles.rowText}>
        <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        {meta ? <Text style={[styles.meta, { color: colors.textMuted }]}>{meta}</Text> : null}
      </View>
      <View style={styles.buttons}>{children}</View>
    </View>
  );
}

/**
 * `busy` and `disabled` are separate because a row can block a button while another of its buttons
 * is the one at work. Only a busy button gets the waiting face.
 */
type ButtonProps = { label: string; onPress: () => void; testID: string; busy?: boolean; disabled?: boolean };

function RowButton({
  label,
  title,
  outlined = false,
  busy = false,
  disabled = false,
  onPress,
  testID,
}: ButtonProps & { title: string; outlined?: boolean }) {
  const { colors } = useTheme();
  // One colour for both the label and the waiting face, so the spinner stays readable on a filled
  // as well as on an outlined button.
  const ink = outlined ? colors.text : actionLabel(colors).color;
  // The visible text is the same in each row, such as "send", so the title is added to the spoken
  // label to tell the rows apart.
  return (
    <Pressable
      role="button"
      aria-label={`${label}, ${title}`}
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        outlined ? [styles.outlined, { borderColor: colors.border }] : actionFill(colors, pressed),
        disabled && styles.disabled,
      ]}
    >
      <BusyFace busy={busy} color={ink} testID={testID}>
        <Text {...CHROME_TEXT} style={[styles.buttonLabel, { color: ink }]}>
          {label}
        </Text>
      </BusyFace>
    </Pressable>
  );
}

function GlyphButton({
  Icon,
  label,
  busy = false,
  disabled = false,
  onPress,
  testID,
}: ButtonProps & { Icon: NamedIcon }) {
  // Unlike `RowButton`, this one speaks `label` as it comes: the caller has already put the title
  // into it. With no visible text, that label is all a screen reader has to go by.
  const { colors } = useTheme();
  return (
    <Pressable
      ripple="borderless"
      role="button"
      aria-label={label}
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={[styles.glyph, disabled && styles.disabled]}
    >
      <BusyFace busy={busy} color={colors.text} testID={testID}>
        <Icon size={22} color={colors.text} />
      </BusyFace>
    </Pressable>
  );
}

/**
 * `marginStart: 'auto'` on the buttons pushes them to the end of the row, also after they have
 * wrapped below the title, and follows the writing direction. `flexShrink` on the text lets a long
 * title give way instead of widening the row.
 */
const styles = StyleSheet.create({
  bucket: { gap: Spacing.one },
  // The buttons go below a title that needs the whole width: what is cut there is what tells the files apart.
  row: {
    minHeight: 64,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: Spacing.two,
  },
  rowText: { flexGrow: 1, flexShrink: 1, gap: Spacing.half },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one, marginStart: 'auto' },
  title: { fontFamily: FontFamily.medium, fontSize: FontSize.body },
  meta: { fontFamily: FontFamily.regular, fontSize: 12 },
  button: {
    minWidth: 72,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  outlined: { borderWidth: 1 },
  buttonLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
  glyph: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.6 },
});
