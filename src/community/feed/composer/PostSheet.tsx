import { useRef } from 'react';
import { ScrollView, StyleSheet, Text, type TextInput as PlatformTextInput } from 'react-native';

import { CHROME_TEXT } from '../../../design/chromeText';
import { COMMUNITY_SURFACE } from '../../../design/tables/surfaces';
import { TextInput } from '../../../design/textInput';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, Spacing, Type } from '../../../design/theme/tokens';
import type { RateLimit } from '../../../forms/useRateLimit';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { CountdownLine } from '../../cards/footerControls';
import { TEXT_FIELD, useComposerFieldLook } from '../../compose/composerField';
import { CommunityMentionInput } from '../../compose/mentions/useCommunityMentionField';
import { CommunitySpoilerToggle } from '../../compose/SpoilerToggle';
import { COMMUNITY_HEADLINE_MAX_LENGTH } from '../../model/records/limits';
import { droppedMentionChips } from '../../model/rules/mentions';
import { CommunityGateRefusalLine } from '../../requests/GateRefusalLine';
import { CommunitySheetFooter } from '../../screen/buttons';
import { CommunitySheet } from '../../screen/CommunitySheet';
import { CommunityAllowanceLine, CommunityFloorLine, CommunityLengthCounter } from '../../screen/limitLines';
import { FlairDoors } from './FlairDoors';
import type { PostComposer } from './usePostComposer';

/** Where members write a post. What they typed stays when it closes, unless they cancel. */
export function PostSheet({
  locale,
  visible,
  onClose,
  composer,
  belowFloor,
  rateLimit,
  onRequest,
}: {
  locale: LocaleCode;
  visible: boolean;
  onClose: () => void;
  composer: PostComposer;
  belowFloor: boolean;
  rateLimit: RateLimit;
  /** Goes over to a request; given where members can ask for titles. */
  onRequest?: () => void;
}) {
  const { colors } = useTheme();
  const bodyField = useRef<PlatformTextInput>(null);
  const { headlineRefusal, bodyRefusal } = composer;
  const fieldLook = useComposerFieldLook();
  return (
    <CommunitySheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      focusOnShow={bodyField}
      testID="community-composer"
    >
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        {onRequest && (
          <FlairDoors
            locale={locale}
            open="DISCUSSION"
            onOther={onRequest}
            testIDs={{
              DISCUSSION: 'community-composer-door-discussion',
              REQUEST: 'community-request-trigger',
            }}
          />
        )}
        <TextInput
          value={composer.headline}
          onChangeText={(headline) => composer.change({ headline })}
          placeholder={t(locale, 'community.composer.headlinePlaceholder')}
          placeholderTextColor={colors.textMuted}
          accessibilityLabel={t(locale, 'community.composer.headlineLabel')}
          style={fieldLook(headlineRefusal?.fix)}
          testID="community-composer-headline"
        />
        {headlineRefusal && <CommunityGateRefusalLine refusal={headlineRefusal} />}
        {composer.headlineLength > COMMUNITY_HEADLINE_MAX_LENGTH && (
          <CommunityLengthCounter
            locale={locale}
            count={composer.headlineLength}
            max={COMMUNITY_HEADLINE_MAX_LENGTH}
            testID="community-composer-headline-over-limit"
          />
        )}
        <CommunityFloorLine locale={locale} belowFloor={belowFloor} />
        <CommunityMentionInput
          ref={bodyField}
          locale={locale}
          value={composer.body}
          onValueChange={(body) => composer.change({ body })}
          chips={composer.chips}
          onChipsChange={(chips) => composer.change({ chips })}
          belowFloor={belowFloor}
          caretAtEndKey={composer.caretAtEndKey}
          multiline
          placeholder={t(locale, 'community.composer.placeholder.DISCUSSION')}
          placeholderTextColor={colors.textMuted}
          accessibilityLabel={t(locale, 'community.composer.bodyLabel')}
          style={[fieldLook(bodyRefusal?.fix), TEXT_FIELD]}
          testID="community-composer-body"
        />
        {bodyRefusal && <CommunityGateRefusalLine refusal={bodyRefusal} />}
        <CommunityAllowanceLine locale={locale} line={composer.limitLine} />
        {composer.body.length > composer.max && (
          <CommunityLengthCounter
            locale={locale}
            count={composer.body.length}
            max={composer.max}
            testID="community-composer-over-limit"
          />
        )}
        {droppedMentionChips(composer.text, composer.chips).map(({ rawText }, place) => (
          <Text
            key={place}
            style={[Type.caption, { color: colors.warning }]}
            testID="community-composer-chip-dropped"
          >
            {t(locale, 'community.composer.chipDropped', { chip: rawText })}
          </Text>
        ))}
        <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.hint, { color: colors.textMuted }]}>
          {t(locale, 'community.composer.hintShort.DISCUSSION')}
        </Text>
        <CommunitySpoilerToggle
          locale={locale}
          checked={composer.spoiler}
          onChange={(spoiler) => composer.change({ spoiler })}
          disabled={composer.isSending}
        />
        {composer.error !== null && (
          <Text accessibilityRole="alert" style={[Type.small, { color: colors.danger }]}>
            {composer.error}
          </Text>
        )}
        <CountdownLine locale={locale} rateLimit={rateLimit} />
        <CommunitySheetFooter
          cancelLabel={t(locale, 'common.cancel')}
          cancelTestID="community-composer-cancel"
          onCancel={() => {
            composer.discard();
            onClose();
          }}
          primaryLabel={t(
            locale,
            composer.isSending ? 'community.composer.posting' : 'community.composer.post',
          )}
          primaryTestID="community-composer-submit"
          onPrimary={composer.send}
          held={composer.isHeld}
        />
      </ScrollView>
    </CommunitySheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: Spacing.two, padding: Spacing.three },
  hint: { fontFamily: FontFamily.regular, fontSize: COMMUNITY_SURFACE.hintFontSizePx },
});
