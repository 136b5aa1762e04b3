/*
 * Draws the form in which a quick reply is written or edited, and converts between the form's own
 * shape and the one that is read and saved. The component holds no state: it shows the values it
 * is given and reports changes through `onChange`. `formOf` turns a stored quick reply into form
 * values, and `saveOf` turns form values into the body of a write. In between, the wordings are
 * one string with a line for each, so a single text field can edit the whole list.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Chip, CHIP_GAP } from '../../../../chrome/controls/chips';
import { useTheme } from '../../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../../../design/theme/tokens';
import { Field } from '../../../../forms/Field';
import type { LocaleCode } from '../../../../i18n/locales';
import { t } from '../../../../i18n/translate';
import {
  COMMUNITY_QUICK_REPLY_CONTEXTS,
  type CommunityQuickReplyContext,
} from '../../../model/records/vocabulary';
import {
  communityQuickReplyContextLabelKey,
  communityQuickReplyWordings,
  isCommunityQuickReplyDraftSubmittable,
  type CommunityQuickReply,
} from '../../../model/rules/quickReplies';
import { CommunityPrimaryButton, CommunityTextButton } from '../../../screen/buttons';
import type { QuickReplySave } from './quickRepliesApi';

/**
 * Given to the name field as a limit on typing. `saveOf` trims afterwards, so a saved title can be
 * shorter than what was typed, not longer.
 */
const NAME_MAX_LENGTH = 80;

export type QuickReplyFormState = {
  /** Of the one that is being edited. */
  id: string | null;
  name: string;
  context: CommunityQuickReplyContext;
  /** One in each line. */
  wordings: string;
};

/**
 * The null id is what makes a draft a new one. All four keys are present, so a change to this
 * value also clears an edit that was under way.
 */
export const NEW_QUICK_REPLY: QuickReplyFormState = { id: null, name: '', context: 'ANY', wordings: '' };

/**
 * A context that isn't in the known list becomes 'ANY', so that one of the radio chips is always
 * selected. An empty context from the API, for instance, finds no match and opens as 'ANY', and
 * saving then sends 'ANY'.
 */
export function formOf({ macroId, title, context, phrasings }: CommunityQuickReply): QuickReplyFormState {
  return {
    id: macroId,
    name: title,
    context: COMMUNITY_QUICK_REPLY_CONTEXTS.find((known) => known === context) ?? 'ANY',
    wordings: phrasings.join('\n'),
  };
}

/**
 * The wordings are filed under the language of the screen alone. With locale 'en' the body has
 * `phrasings: { en: [...] }` and names no other language. The id is left out, because the caller
 * puts it in the path of an update.
 */
export function saveOf({ name, context, wordings }: QuickReplyFormState, locale: LocaleCode): QuickReplySave {
  return {
    title: name.trim(),
    context,
    phrasings: { [locale]: communityQuickReplyWordings(wordings) },
  };
}

export function QuickReplyForm({
  locale,
  form: { id, name, context, wordings },
  onChange,
  isFull,
  busy,
  onSave,
  onCancel,
}: {
  locale: LocaleCode;
  form: QuickReplyFormState;
  /**
   * Gets just the key that changed, such as `{ name: typed }`, so the receiver has to merge it
   * into the form it holds.
   */
  onChange: (change: Partial<QuickReplyFormState>) => void;
  /** The desk takes no new one. */
  isFull: boolean;
  busy: boolean;
  onSave: () => void;
  onCancel: () => void;
}) {
  const { colors } = useTheme();
  // Compared with null, not tested for truthiness, so an empty id would still count as an edit.
  const isEditing = id !== null;
  const label = [styles.label, { color: colors.textSecondary }];
  return (
    <View style={styles.form}>
      <Text accessibilityRole="header" style={[Type.smallSemibold, { color: colors.text }]}>
        {t(locale, isEditing ? 'community.quickReply.editTitle' : 'community.quickReply.add')}
      </Text>
      <Field
        label={t(locale, 'community.quickReply.nameLabel')}
        value={name}
        onChangeText={(typed) => onChange({ name: typed })}
        maxLength={NAME_MAX_LENGTH}
        editable={!isFull}
      />
      <Text style={label}>{t(locale, 'community.quickReply.whereLabel')}</Text>
      <View role="radiogroup" style={styles.chips}>
        {COMMUNITY_QUICK_REPLY_CONTEXTS.map((each) => (
          <Chip
            key={each}
            role="radio"
            label={t(locale, communityQuickReplyContextLabelKey(each))}
            selected={each === context}
            disabled={isFull}
            onPress={() => onChange({ context: each })}
          />
        ))}
      </View>
      <Field
        multiline
        label={t(locale, 'community.quickReply.wordingsLabel')}
        value={wordings}
        onChangeText={(typed) => onChange({ wordings: typed })}
        editable={!isFull}
        style={styles.wordings}
      />
      {isFull && (
        <Text style={[Type.small, { color: colors.textMuted }]}>
          {t(locale, 'community.quickReply.full')}
        </Text>
      )}
      <View style={styles.buttons}>
        {isEditing && (
          <CommunityTextButton label={t(locale, 'common.cancel')} onPress={onCancel} disabled={busy} />
        )}
        <CommunityPrimaryButton
          label={t(locale, 'community.quickReply.save')}
          onPress={onSave}
          held={busy || !isCommunityQuickReplyDraftSubmittable({ name, wordings, atLimit: isFull })}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: Spacing.two, marginTop: Spacing.two },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: CHIP_GAP },
  wordings: { minHeight: 96, textAlignVertical: 'top' },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center', gap: Spacing.two },
});
