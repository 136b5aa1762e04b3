/*
 * Shows a sheet in which authors change the text of a post or a reply, and sends the change.
 * Typing goes into state and into a draft at once, so a sheet that was closed midway can begin
 * with the same words again. Saving sends the edit together with a check whether the server
 * already shows it, and on success clears the draft, reloads the list and tells postChanges. A
 * failure leaves the form open with its text and puts a line above the buttons.
 */
import { useRef, useState, type RefObject } from 'react';
import { ScrollView, StyleSheet, Text, type TextInput as PlatformTextInput } from 'react-native';

import { unlessArrived } from '../../core/api/sendOnce';
import { ApiError, errorMessage } from '../../core/errors';
import { usePageMember } from '../../core/session/usePageMember';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { useLastingError } from '../../forms/lasting';
import { useSendWhenBack } from '../../forms/useSendWhenBack';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ReportBox } from '../../support/reports/reportParts';
import { CommunitySpoilerToggle } from '../compose/SpoilerToggle';
import { useCommunityDraft } from '../compose/useCommunityDraft';
import { fetchCommunityThread } from '../model/client/reads';
import { editCommunityPost, editCommunityReply, type CommunityPostPatch } from '../model/client/writes';
import { COMMUNITY_EDIT_WINDOW_CLOSED_CODE } from '../model/records/codes';
import { COMMUNITY_HEADLINE_MAX_LENGTH } from '../model/records/limits';
import type { CommunityPost } from '../model/records/posts';
import { communityBodyMaxLength } from '../model/rules/composing';
import { contentGateRefusalOf } from '../model/rules/contentGate';
import { communityHeadlineForEdit } from '../model/rules/editing';
import { checkPost, replyChanged } from '../postChanges';
import { CommunitySheetFooter } from '../screen/buttons';
import { CommunitySheet } from '../screen/CommunitySheet';
import { CommunityFloorLine, CommunityLengthCounter } from '../screen/limitLines';
import { findReply } from '../thread/findReply';
import type { CommunityPostMenuTarget } from './menuTypes';

const LOG = 'CommunityPostMenu';
const BODY_HEIGHT = { min: 120, max: 240 };

/** Lets authors change what they wrote, while the time for that lasts. */
export function EditSheet({
  locale,
  target,
  opening,
  visible,
  onClose,
}: {
  locale: LocaleCode;
  target: CommunityPostMenuTarget | null;
  /** Which opening this is: each begins with the text as it stands. */
  opening: number;
  visible: boolean;
  onClose: () => void;
}) {
  // Held outside the form, because the sheet needs it for the focus while the form that fills it
  // is made anew with each opening.
  const body = useRef<PlatformTextInput>(null);
  return (
    <CommunitySheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      focusOnShow={body}
      contentStyle={styles.sheet}
      testID="community-post-edit-sheet"
    >
      {target && <EditForm key={opening} locale={locale} target={target} bodyRef={body} onClose={onClose} />}
    </CommunitySheet>
  );
}

/**
 * Kept as typed, with spaces at the ends. Trimming happens on the way to the limits and to the
 * server.
 */
type Typed = { body: string; headline: string; spoiler: boolean };

/**
 * The fields take the item's text once, when the form is mounted. A reload of the list while
 * somebody types doesn't replace their words; the next opening starts from the newer item.
 */
function EditForm({
  locale,
  target: { post, reply, postId, reload, belowFloor = false },
  bodyRef,
  onClose,
}: {
  locale: LocaleCode;
  target: CommunityPostMenuTarget;
  bodyRef: RefObject<PlatformTextInput | null>;
  onClose: () => void;
}) {
  const { colors } = useTheme();
  const { id: viewerId } = usePageMember();
  const item = post ?? reply;
  const loadedBody = item.body ?? '';
  const loadedHeadline = post?.headline ?? '';
  // A request's title is what was asked for.
  const isFree = post !== undefined && post.flair !== 'REQUEST';

  const [typed, setTyped] = useState<Typed>({
    body: loadedBody,
    headline: loadedHeadline,
    spoiler: post?.spoiler === true,
  });
  // The text this edit starts from. It is saved with the draft and passed as currentText, so the
  // two can be compared. The \0 keeps the parts apart: body 'ab' with headline 'c' gives another
  // string than body 'a' with headline 'bc'.
  const baseText = post ? `${loadedBody}\0${loadedHeadline}` : loadedBody;
  const draft = useCommunityDraft({
    viewerId,
    surface: `edit:${item.id}`,
    currentText: baseText,
    // Drafts of replies and requests are saved without headline and spoiler, so these two keep
    // what the form already has.
    onRestore: ({ body, headline, spoiler }) =>
      setTyped((now) => ({ body, headline: headline ?? now.headline, spoiler: spoiler ?? now.spoiler })),
  });
  const whenBack = useSendWhenBack({ isInSheet: true, written: () => typed });
  const change = (part: Partial<Typed>) => {
    // Put together before setTyped, because typed still holds the old values until the next render
    // and the draft has to get the new ones.
    const next = { ...typed, ...part };
    setTyped(next);
    // An edit goes out whole, and its sheet with it: no half of one waits for a sign-in.
    whenBack.forget();
    const { body, headline, spoiler } = next;
    // Headline and spoiler go along only where the form has fields for them; spreading false adds
    // nothing.
    draft.save({ body, ...(isFree && { headline, spoiler }), baseText });
  };

  // The limits, the hold on Save and the request all use the trimmed text, so a body of spaces
  // counts as empty.
  const body = typed.body.trim();
  const headline = communityHeadlineForEdit(typed.headline);
  // What was longer than today's limit may stay as long as it was.
  const maxBody = Math.max(communityBodyMaxLength(belowFloor), loadedBody.length);
  // Say the limit is 500. A post loaded with 800 characters gets a maxBody of 800, so 790 can be
  // saved and 801 can't; one loaded with 300 gets 500.
  const isBodyOver = body.length > maxBody;
  // A request's headline isn't measured, since it is neither shown as a field nor sent.
  const isHeadlineOver = isFree && headline.length > COMMUNITY_HEADLINE_MAX_LENGTH;

  const [lastError, setLastError] = useState<unknown>(null);
  const error = useLastingError(lastError);
  const save = useWrite(
    { words: () => body },
    async () => {
      // The line about the last failure goes as soon as a new attempt starts.
      setLastError(null);
      if (post) {
        // Built once and used twice: it is what is sent, and what the check below compares with.
        const patch = patchOf(post, { body, headline, spoiler: typed.spoiler });
        await unlessArrived(editCommunityPost(post.id, patch), async () => {
          const { post: now } = await fetchCommunityThread(post.id);
          // Each field that was sent must stand in the post as it is now. A field the post lacks
          // counts as empty text, so a headline sent as '' matches a post without one.
          return Object.entries(patch).every(([name, text]) => text === (Reflect.get(now ?? {}, name) ?? ''));
        });
      } else {
        // The reply is looked up in the thread of the post it answers, and only its body is
        // compared, as nothing else of it is sent.
        await unlessArrived(editCommunityReply(reply.id, body), async () => {
          const found = await findReply(postId ?? '', ({ id }) => id === reply.id);
          return found?.reply.body === body;
        });
      }
      // Also when the sheet has gone by now: the text is out.
      draft.clear();
      // A throw above skips this and the clearing of the draft, so after a failed save the words
      // can still be restored.
      reload();
      if (post) void checkPost(post.id, LOG);
      // Links stood at places in the old text.
      else replyChanged.tell(reply.id, { body, references: null, translation: null, edited: true });
    },
    {
      onDone: onClose,
      // whenBack gets the failure, the text as it stands and a way to send it again. Typing
      // afterwards calls forget in change, so an altered text isn't sent by this.
      onFailed(failure) {
        setLastError(failure);
        whenBack.wait(failure, typed, () => save.run());
      },
      warning: { namespace: LOG, message: 'the edit failed' },
    },
  );
  // An empty headline doesn't hold the save, an empty body does. The boxes turn read-only during a
  // save, so the text on screen stays the one that is on its way.
  const held = save.busy || body === '' || isBodyOver || isHeadlineOver;

  return (
    <>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.fields}
        testID="community-post-edit-scroll"
      >
        <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
          {t(locale, post ? 'community.edit.title' : 'common.edit')}
        </Text>
        <CommunityFloorLine locale={locale} belowFloor={belowFloor} />
        {isFree && (
          <ReportBox
            value={typed.headline}
            onChangeText={(text) => change({ headline: text })}
            placeholder={t(locale, 'community.composer.headlinePlaceholder')}
            accessibilityLabel={t(locale, 'community.composer.headlineLabel')}
            readOnly={save.busy}
            testID="community-post-edit-headline"
          />
        )}
        {isHeadlineOver && (
          <CommunityLengthCounter
            locale={locale}
            count={headline.length}
            max={COMMUNITY_HEADLINE_MAX_LENGTH}
            testID="community-post-edit-headline-over-limit"
          />
        )}
        <ReportBox
          ref={bodyRef}
          multiline
          minHeight={BODY_HEIGHT.min}
          maxHeight={BODY_HEIGHT.max}
          value={typed.body}
          onChangeText={(text) => change({ body: text })}
          accessibilityLabel={t(locale, post ? 'community.composer.bodyLabel' : 'community.reply.editLabel')}
          readOnly={save.busy}
          testID="community-post-edit-body"
        />
        {isBodyOver && (
          <CommunityLengthCounter
            locale={locale}
            count={body.length}
            max={maxBody}
            testID="community-post-edit-over-limit"
          />
        )}
        {isFree && (
          <CommunitySpoilerToggle
            locale={locale}
            checked={typed.spoiler}
            onChange={(spoiler) => change({ spoiler })}
            lockedByStaff={post.spoilerSetByStaff === true}
            disabled={save.busy}
          />
        )}
      </ScrollView>
      {error !== null && <EditError locale={locale} error={error} />}
      <CommunitySheetFooter
        cancelLabel={t(locale, 'common.cancel')}
        onCancel={() => {
          // Only Cancel throws the draft away here. Closing the sheet itself calls onClose alone
          // and leaves the draft for the next opening.
          draft.clear();
          onClose();
        }}
        cancelTestID="community-post-edit-cancel"
        primaryLabel={t(locale, 'common.save')}
        onPrimary={save.run}
        held={held}
        primaryTestID="community-post-edit-save"
      />
    </>
  );
}

/**
 * Picks the words and the colour apart from each other: the closed edit window has a text of its
 * own, known by its error code, and a refusal that no change of text would fix is muted instead of
 * red.
 */
function EditError({ locale, error }: { locale: LocaleCode; error: unknown }) {
  const { colors } = useTheme();
  // Nothing is wrong with the text where only its author is too new.
  const isMuted = contentGateRefusalOf(error)?.fix === false;
  const isTooLate = error instanceof ApiError && error.errorCode === COMMUNITY_EDIT_WINDOW_CLOSED_CODE;
  // A polite live region is read out when the screen reader has finished what it was saying.
  return (
    <Text
      accessibilityLiveRegion="polite"
      style={[Type.small, { color: isMuted ? colors.textMuted : colors.danger }]}
      testID="community-post-edit-error"
    >
      {isTooLate ? t(locale, 'community.edit.windowClosed') : errorMessage(error, locale)}
    </Text>
  );
}

/** Staff's marks are theirs to take away. */
function patchOf(post: CommunityPost, { body, headline, spoiler }: Typed): CommunityPostPatch {
  // The form has no headline or spoiler field for a request, so its patch leaves both out.
  if (post.flair === 'REQUEST') return { body };
  // The mark is sent only if it changed, with undefined counting as false: a post without a mark
  // and an unticked toggle send nothing, a ticked one sends true. Where staff set the mark it
  // stays out of the patch.
  const isMarked = !post.spoilerSetByStaff && spoiler !== (post.spoiler === true);
  return { body, headline, ...(isMarked && { spoiler }) };
}

/**
 * The fields take no more height than they need and shrink when there is too little, so that they
 * scroll and the buttons below keep their place.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: Spacing.four },
  scroll: { flexGrow: 0, flexShrink: 1 },
  fields: { gap: Spacing.two },
});
