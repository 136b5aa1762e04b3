/*
 * Lets the owner write, save or cancel a note on one title. The outer component supplies the sheet
 * and the ref for its focus; the form inside keeps the words, the sending and the error in
 * `useLetter`. Save runs `onSave`, then shows a toast and closes through `onSent`, while a failure
 * stays in the form as text and is also announced.
 */
import { useEffect, useRef, type Ref } from 'react';
import { ScrollView, StyleSheet, Text, View, type TextInput as PlatformTextInput } from 'react-native';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import { letterSpacing } from '../../design/letterSpacing';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { announce } from '../../device/accessibility';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import type { CollectionMember } from '../records';

/** From this many characters on, the counter warns. */
const SHORT_OF_ROOM = 20;

type NoteSheetProps = {
  locale: LocaleCode;
  collectionId: string;
  member: CollectionMember;
  visible: boolean;
  onClose: () => void;
  /** Null while nobody knows. */
  maxLength: number | null;
  /** Something on the page is being saved. */
  busy: boolean;
  /**
   * Has to reject when saving fails, because a promise that resolves is followed by the success
   * toast.
   */
  onSave: (note: string) => Promise<void>;
};

/** The owner's words on one title. Each opening begins with those that are stored, unless others are still on their way. */
export function MemberNoteSheet(props: NoteSheetProps) {
  const { locale, visible, member, onClose } = props;
  // Made out here because AppSheet needs it to focus the field on showing, while the field itself
  // sits in NoteForm.
  const field = useRef<PlatformTextInput>(null);
  // The key gives each title a form of its own, so words and errors don't carry over when the
  // sheet turns to another member. Hiding and showing the sheet for the same member leaves the key
  // as it is.
  return (
    <AppSheet locale={locale} visible={visible} onClose={onClose} keyboard focusOnShow={field}>
      <NoteForm key={member.id} {...props} field={field} />
    </AppSheet>
  );
}

function NoteForm({
  locale,
  collectionId,
  member: { id, card, note },
  visible,
  onClose,
  maxLength,
  busy: isPageBusy,
  onSave,
  field,
}: NoteSheetProps & { field: Ref<PlatformTextInput> }) {
  const { colors } = useTheme();
  const toast = useToast();
  // `place` joins the collection and the title, so one title in two collections has two separate
  // places. A title without a note starts from empty text, as the field needs a string.
  const letter = useLetter({
    place: `note:${collectionId}:${id}`,
    start: { text: note ?? '' },
    staysWritten: true,
    isOpen: visible,
    // The toast waits for `onSave`; if that throws, the toast is skipped and the error goes on to
    // `useLetter`.
    async send({ text }) {
      await onSave(text);
      toast.show(t(locale, 'library.toast.noteSaved'), { tone: 'success' });
    },
    onSent: onClose,
    // The same wording as `problem` below, so a failure reads alike wherever it is shown.
    failureText: (error) => libraryWriteMessage(error, locale),
    warning: { namespace: 'CollectionDetailScreen', message: 'note failed' },
  });
  const { text } = letter.words;
  const saving = letter.busy;
  // Two kinds of busy: the note's own saving locks the field and both buttons, while another save
  // on the page blocks only Save, so the owner can go on typing or cancel.
  const busy = saving || isPageBusy;
  const problem = letter.error === null ? null : libraryWriteMessage(letter.error, locale);
  // Speaks only while the sheet is visible, so a failure that arrives after closing isn't read out
  // over the page. As `visible` is a dependency, a problem that is still there on reopening is
  // announced again.
  useEffect(() => {
    if (visible && problem !== null) announce(problem);
  }, [visible, problem]);
  const heading = t(locale, 'library.collections.noteEdit');
  // With a limit of 200, 180 characters leave 20 and turn the counter to the warning colour; 179
  // don't. Without a known limit there is no warning, no counter and no cap on typing.
  const isTight = maxLength !== null && maxLength - text.length <= SHORT_OF_ROOM;
  // Only the heading, title and field scroll. The error and the buttons stand outside the
  // ScrollView, so they stay in reach when the keyboard leaves little height. Taps on controls in
  // the scrolling part work without first closing the keyboard.
  return (
    <View style={styles.form}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.shrinks}
        contentContainerStyle={styles.fields}
      >
        <Text
          accessibilityRole="header"
          style={[styles.heading, letterSpacing(heading, 0.5), { color: colors.textMuted }]}
        >
          {heading}
        </Text>
        <Text accessibilityRole="header" numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {card?.title ?? id}
        </Text>
        <TextInput
          ref={field}
          value={text}
          onChangeText={(typed) => letter.change({ text: typed })}
          maxLength={maxLength ?? undefined}
          multiline
          readOnly={saving}
          accessibilityLabel={t(locale, 'library.collections.noteLabel')}
          style={[styles.input, { color: colors.text, borderColor: colors.border }]}
        />
      </ScrollView>
      {problem !== null && (
        <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
          {problem}
        </Text>
      )}
      <View style={styles.buttons}>
        {maxLength !== null && (
          <Text
            style={[Type.caption, styles.counter, { color: isTight ? colors.warning : colors.textMuted }]}
          >
            {text.length}/{maxLength}
          </Text>
        )}
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ disabled: saving }}
          disabled={saving}
          onPress={() => {
            // Cancel gives up the typed words before it closes; dismissing the sheet itself calls
            // `onClose` alone.
            letter.discard();
            onClose();
          }}
          style={[styles.button, { borderWidth: 1, borderColor: colors.border }]}
        >
          <Text style={[Type.smallSemibold, { color: colors.text }]}>{t(locale, 'common.cancel')}</Text>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ disabled: busy, busy: saving }}
          disabled={busy}
          onPress={letter.send}
          style={({ pressed }) => [styles.button, actionFill(colors, pressed), busy && styles.dimmed]}
        >
          <Text style={[Type.smallSemibold, actionLabel(colors)]}>
            {t(locale, 'library.collections.noteSave')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * `shrinks` may give up height but never takes more than its content needs, so a short note keeps
 * the sheet low. The field grows from 110 to 220 and then scrolls. `counter` fills the free width
 * and so holds the buttons at the end.
 */
const styles = StyleSheet.create({
  form: { flexShrink: 1, gap: Spacing.two, paddingHorizontal: Spacing.four },
  shrinks: { flexShrink: 1, flexGrow: 0 },
  fields: { gap: Spacing.two },
  heading: {
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.caption,
    textTransform: 'uppercase',
  },
  title: { fontFamily: FontFamily.bold, fontSize: FontSize.body },
  input: {
    ...Type.body,
    minHeight: 110,
    maxHeight: 220,
    padding: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
    textAlignVertical: 'top',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  buttons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: Spacing.two },
  counter: { flex: 1 },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.lg,
  },
  dimmed: { opacity: 0.6 },
});
