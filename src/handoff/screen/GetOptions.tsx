/*
 * Draws the main ways to take a title's file, and a placeholder of the same shape for use while
 * loading. The real options have two outcomes: a note with an optional request button when there
 * is no file, or three buttons surrounded by notes about caps, slow waits, expiry and failures.
 * One phase value drives nearly all of it, passing through the shared helpers that derive the busy
 * action, each button's state and the notes. Presses go straight out through the callbacks in the
 * props, so no link state is kept here.
 */
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone, textLineHeight } from '../../design/bones';
import { HIDDEN } from '../../design/ghosts';
import { DownloadIcon, GlobeIcon, LinkIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useSendLabelKind } from '../downloadManager';
import type { HandoffAllowance, HandoffLinkPhase } from '../linkController';
import {
  busyActionOf,
  CappedNote,
  controlState,
  ExpiredNote,
  FailureNote,
  MetaNote,
  OptionButton,
  type LinkCallbacks,
} from './linkControls';
import { SlowWaitLine, useSlowWait } from '../SlowWaitLine';

/** The downloads left today are worth a line once they run low. */
export const ALLOWANCE_SHOWN_AT = 3;

/**
 * Used both in the height sum below and in the ghost's second text line, so the two stay in step
 * when it changes.
 */
const SUB_LINE_HEIGHT = 17;

/** An option with one line for its name and one for what it does. */
export const GET_OPTION_HEIGHT =
  2 * Spacing.two + textLineHeight(FontSize.body) + Spacing.half + SUB_LINE_HEIGHT;

export type GetOptionsProps = LinkCallbacks & {
  locale: LocaleCode;
  id: string;
  phase: HandoffLinkPhase;
  /**
   * HandoffTabs sets this once the file list has been read and is empty. While the list loads or
   * after it failed it is false, and the buttons show.
   */
  noFile: boolean;
  signedIn: boolean;
  /** The second tab has something for whoever finds no file here. */
  hasMore?: boolean;
  /**
   * Left undefined, the no-file view is just its note, without a button.
   */
  onRequest?: () => void;
  allowance: HandoffAllowance | null;
};

/** The ways to take a title's own file. */
export function GetOptions({ noFile, hasMore = true, onRequest, allowance, ...link }: GetOptionsProps) {
  // What remains in `link` after the four named props goes whole into CappedNote and ExpiredNote,
  // so a prop added to the type reaches them too unless it is named above.
  const { locale, id, phase } = link;
  // Changes the label alone; a press runs the same onSend either way.
  const isOneDm = useSendLabelKind() === '1dm';
  // Has to run before the early return below, since React needs the same hooks in the same order
  // on each render.
  const slow = useSlowWait(busyActionOf(phase) !== null);
  const capped = phase.kind === 'capped';

  // Either signal is enough: the caller's list was empty, or the link's own phase came back as
  // unavailable. With hasMore false the note uses the plain empty text rather than the no-file
  // one, which is also the default when hasMore is omitted.
  if (noFile || phase.kind === 'unavailable') {
    return (
      <View style={styles.options}>
        <MetaNote
          text={t(locale, hasMore ? 'library.handoff.get.noFile' : 'library.handoff.empty')}
          testID={`handoff-get-nofile-${id}`}
        />
        {onRequest && (
          <OptionButton
            filled
            label={t(locale, 'library.handoff.unavailable.request')}
            onPress={onRequest}
            testID={`handoff-get-request-${id}`}
          />
        )}
      </View>
    );
  }
  // The controlState spread comes last on each button, so its props win over earlier ones of the
  // same name. The allowance line needs 1 to 3 left and no cap: 3 left shows it, 4 or 0 does not.
  // The tag is upper-cased with the locale because the rule differs by language, as with the
  // Turkish dotted i.
  return (
    <View style={styles.options} testID={`handoff-get-${id}`}>
      <CappedNote {...link} prefix="handoff-get" />
      <OptionButton
        filled={!capped}
        Icon={DownloadIcon}
        label={t(locale, isOneDm ? 'library.handoff.get.send1dm' : 'library.handoff.get.send')}
        tag={t(locale, 'library.handoff.get.recommended').toLocaleUpperCase(locale)}
        sub={t(locale, 'library.handoff.get.sendSub')}
        onPress={link.onSend}
        testID={`handoff-get-send-${id}`}
        {...controlState(phase, 'send')}
      />
      <OptionButton
        Icon={GlobeIcon}
        label={t(locale, 'library.handoff.get.browser')}
        sub={t(locale, 'library.handoff.get.browserSub')}
        onPress={link.onBrowser}
        testID={`handoff-get-browser-${id}`}
        {...controlState(phase, 'browser')}
      />
      <OptionButton
        Icon={LinkIcon}
        label={t(locale, 'library.handoff.get.copy')}
        sub={t(locale, 'library.handoff.get.copySub')}
        onPress={link.onCopy}
        testID={`handoff-get-copy-${id}`}
        {...controlState(phase, 'copy')}
      />
      <SlowWaitLine locale={locale} visible={slow} testID={`handoff-get-slow-${id}`} />
      <ExpiredNote {...link} prefix="handoff-get" />
      {allowance && allowance.remaining > 0 && allowance.remaining <= ALLOWANCE_SHOWN_AT && !capped && (
        <MetaNote
          text={t(locale, 'library.downloads.remaining', {
            remaining: allowance.remaining,
            cap: allowance.cap,
          })}
          testID={`handoff-get-left-${id}`}
        />
      )}
      <FailureNote id={id} phase={phase} prefix="handoff-get" />
    </View>
  );
}

/** Stands in for the options while the title's package is read. */
export function GetOptionsGhost() {
  // One solid block stands for the filled button and two outlined rows for the others. The two
  // widths double as React keys, so they must differ.
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} style={styles.options} testID="handoff-get-ghost">
      <Bone width="100%" height={GET_OPTION_HEIGHT} radius={Radius.md} testID="handoff-get-ghost-filled" />
      {(['46%', '38%'] as const).map((width) => (
        <View
          key={width}
          style={[styles.ghostOption, { borderColor: colors.border }]}
          testID="handoff-get-ghost-outlined"
        >
          <Bone width={22} height={22} radius={Radius.sm} />
          <View style={styles.ghostText}>
            <TextBone fontSize={FontSize.body} width={width} />
            <TextBone fontSize={12} lineHeight={SUB_LINE_HEIGHT} width="64%" />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * The ghost row repeats the padding and gap that GET_OPTION_HEIGHT adds up, so a change to one
 * belongs in the other, or the page shifts when the real buttons arrive.
 */
const styles = StyleSheet.create({
  options: { gap: 12 },
  ghostOption: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: Spacing.two,
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  ghostText: { flex: 1, gap: Spacing.half },
});
