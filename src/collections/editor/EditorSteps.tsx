import { StyleSheet, Text, View } from 'react-native';

import { StepHead } from '../../chrome/controls/steps';
import { HIDDEN } from '../../design/ghosts';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { CoverBox } from '../CoverBox';
import { collectionCreateStepPosition, type CollectionCreateStep } from '../createDraft';
import { labelsOf, posterOf } from '../knownTitles';
import { CollectionTitlePicker } from '../picker/CollectionTitlePicker';
import { PRIVACY_ICONS } from '../privacyIcons';
import { offerablePrivacyOptions, type CollectionCopy } from '../records';
import { CollectionStepReview } from '../steps/CollectionStepReview';
import { NameFields } from '../steps/NameFields';
import { COLLECTION_STEP_TITLE_KEYS } from '../steps/stepTitles';
import { ifOther, type CollectionChanges, type CollectionEdit, type SaveOutlook } from './collectionEditor';

export const EDITOR_COVER_PX = 96;

type StepsProps = {
  locale: LocaleCode;
  step: CollectionCreateStep;
  copy: CollectionCopy;
  edit: CollectionEdit;
  change: (changes: Partial<CollectionChanges>) => void;
  remember: (picked: CatalogSuggestion) => void;
  outlook: SaveOutlook;
  busy: boolean;
  /** Nothing can be changed any more, or not now. */
  isOver: boolean;
  problem: string | null;
  onBack?: () => void;
  onEdit: (step: CollectionCreateStep) => void;
  onDelete: () => void;
};

/** The step that is open, under its head. */
export function EditorSteps(props: StepsProps) {
  const { locale, step, edit, change, onBack } = props;
  const { title, description, stored } = edit;
  return (
    <View style={styles.step}>
      <StepHead
        locale={locale}
        {...collectionCreateStepPosition(step)}
        title={t(locale, COLLECTION_STEP_TITLE_KEYS[step])}
        onBack={onBack}
      />
      {step === 'name' && (
        <NameFields
          locale={locale}
          name={title}
          description={description}
          onChange={({ name = title, description: said = description }) =>
            change({
              title: ifOther(name, stored.title),
              description: ifOther(said, stored.description ?? ''),
            })
          }
          marksOptional
        />
      )}
      {step === 'titles' && <TitlesStep {...props} />}
      {step === 'visibility' && <PrivacyStep {...props} />}
      {step === 'review' && <ReviewStep {...props} />}
    </View>
  );
}

function Cover({ edit, outlook }: StepsProps) {
  const posters = outlook.tray.resultIds.map((ref) => posterOf(edit.known, ref));
  return <CoverBox posters={posters} size={EDITOR_COVER_PX} />;
}

function TitlesStep(props: StepsProps) {
  const { locale, copy, edit, change, remember, outlook, busy } = props;
  return (
    <>
      <Cover {...props} />
      <CollectionTitlePicker
        locale={locale}
        staged={edit.staged}
        onStagedChange={(staged) => change({ staged })}
        held={edit.held}
        removed={edit.removed}
        onRemovedChange={(removed) => change({ removed })}
        labels={labelsOf(edit.known)}
        onSuggestionPicked={remember}
        size={outlook.tray.size}
        isPublic={edit.stored.privacy === 'PUBLIC'}
        publicFloor={copy.publicMinimumMembers}
        disabled={busy}
      />
      <AutoPrivateLine {...props} />
    </>
  );
}

/** Tells that the form changed the member's choice. */
function AutoPrivateLine({ locale, copy, edit }: StepsProps) {
  const { colors } = useTheme();
  if (!edit.isAutoPrivate) return null;
  return (
    <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.warning }]}>
      {t(locale, 'library.collections.autoPrivate', { required: copy.publicMinimumMembers })}
    </Text>
  );
}

function PrivacyStep(props: StepsProps) {
  const { locale, copy, edit, change, outlook } = props;
  const { colors } = useTheme();
  return (
    <>
      <Text style={[Type.smallSemibold, { color: colors.text }]}>
        {t(locale, 'library.collections.privacyLegend')}
      </Text>
      <View accessibilityRole="radiogroup" style={styles.options}>
        {offerablePrivacyOptions('edit').map((privacy) => {
          const words = copy.privacyLabels[privacy];
          if (!words) return null;
          const checked = edit.privacy === privacy;
          const isWithheld = privacy === 'PUBLIC' && !outlook.isPublicAllowed;
          const disabled = isWithheld && !checked;
          const hint = isWithheld
            ? t(locale, 'library.collections.publicNeedsMembers', {
                required: copy.publicMinimumMembers,
                current: outlook.shownCount,
              })
            : words.summary;
          const Glyph = PRIVACY_ICONS[privacy];
          return (
            <Pressable
              key={privacy}
              accessibilityRole="radio"
              accessibilityLabel={words.label}
              accessibilityHint={hint}
              accessibilityState={{ checked, disabled }}
              disabled={disabled}
              onPress={() => {
                if (!checked) change({ privacy: ifOther(privacy, edit.stored.privacy) });
              }}
              style={[
                styles.option,
                { borderColor: colors.border, backgroundColor: colors.surface },
                checked && { borderColor: selectedInk(colors), backgroundColor: selectedFill(colors) },
                disabled && styles.dimmed,
              ]}
            >
              <View {...HIDDEN}>
                <Glyph size={16} color={colors.text} />
              </View>
              <Text style={[Type.subMedium, styles.label, { color: colors.text }]}>{words.label}</Text>
              <Text
                style={[
                  Type.caption,
                  styles.hint,
                  { color: isWithheld ? colors.warning : colors.textSecondary },
                ]}
              >
                {hint}
              </Text>
              {checked && <CheckIcon size={18} color={colors.text} />}
            </Pressable>
          );
        })}
      </View>
      <AutoPrivateLine {...props} />
    </>
  );
}

function ReviewStep(props: StepsProps) {
  const { locale, copy, edit, outlook, isOver, problem, onEdit, onDelete } = props;
  const { colors } = useTheme();
  return (
    <>
      <CollectionStepReview
        locale={locale}
        testID="collection-editor"
        cover={<Cover {...props} />}
        name={edit.title}
        description={edit.description}
        titleRefs={outlook.tray.resultIds}
        posterOf={(ref) => posterOf(edit.known, ref)}
        privacy={edit.privacy}
        privacyLabel={copy.privacyLabels[edit.privacy]?.label ?? null}
        onEdit={onEdit}
        disabled={isOver}
      />
      {problem !== null && (
        <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
          {problem}
        </Text>
      )}
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: isOver }}
        disabled={isOver}
        onPress={onDelete}
        style={[styles.delete, { borderColor: colors.border }, isOver && styles.dimmed]}
      >
        <Text style={[Type.smallSemibold, { color: colors.danger }]}>
          {t(locale, 'library.collections.delete')}
        </Text>
      </Pressable>
    </>
  );
}

const styles = StyleSheet.create({
  step: { gap: Spacing.three },
  options: { gap: Spacing.two },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  label: { flex: 1 },
  hint: { maxWidth: '50%', textAlign: 'right' },
  dimmed: { opacity: 0.6 },
  delete: {
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
});
