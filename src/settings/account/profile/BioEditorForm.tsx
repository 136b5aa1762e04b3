import { useState, type RefObject } from 'react';
import { StyleSheet, Text, View, type TextInput as PlatformTextInput } from 'react-native';

import { fetchCommunityIdentity } from '../../../community/model/client/reads';
import { updateCommunityBio } from '../../../community/model/client/writes';
import { COMMUNITY_BIO_MAX_LENGTH } from '../../../community/model/records/limits';
import {
  communityBioLength,
  communityBioLooksLikeItHasALink,
  isCommunityBioWithinLimit,
} from '../../../community/model/rules/bio';
import { contentGateRefusalOf } from '../../../community/model/rules/contentGate';
import { communityRetryAfterText } from '../../../community/retryAfter';
import { CommunityTextButton } from '../../../community/screen/buttons';
import { CommunityLengthCounter } from '../../../community/screen/limitLines';
import { unlessArrived } from '../../../core/api/sendOnce';
import { ApiError, errorMessage } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { TextInput } from '../../../design/textInput';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, INPUT_FONT_SIZE, Radius, Spacing, Type } from '../../../design/theme/tokens';
import { useLastingError } from '../../../forms/lasting';
import { useLetter } from '../../../forms/useLetter';
import { useRateLimit, type RateLimit } from '../../../forms/useRateLimit';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';

type Refusal = { text: string; isMuted: boolean };

export function BioEditorForm({
  locale,
  initialBio,
  onSaved,
  onCancel,
  autoFocus = false,
  fieldRef,
  rateLimit,
}: {
  locale: LocaleCode;
  initialBio: string;
  onSaved?: (bio: string) => void;
  onCancel?: () => void;
  autoFocus?: boolean;
  fieldRef?: RefObject<PlatformTextInput | null>;
  /** Of a host that outlives the form. */
  rateLimit?: RateLimit;
}) {
  const { colors } = useTheme();
  const [saved, setSaved] = useState(initialBio);
  const ownLimit = useRateLimit();
  const limit = rateLimit ?? ownLimit;
  const muted = [Type.caption, { color: colors.textMuted }];

  const store = async (text: string) => {
    let bio = '';
    const take = (answer: { bio?: string | null }) => void (bio = answer.bio ?? '');
    await unlessArrived(updateCommunityBio(text).then(take), async () => {
      take(await fetchCommunityIdentity());
      return bio.trim() === text.trim();
    });
    setSaved(bio);
    // From here, not from `onDone`: the page has to follow, also when its sheet was closed meanwhile.
    onSaved?.(bio);
  };
  const onFailed = (failure: unknown) => {
    logger.error('CommunityBio', 'bio save failed', failure, { userImpact: 'shown' });
    if (failure instanceof ApiError && failure.retryAfter !== null) limit.setRateLimited(failure.retryAfter);
    setFailure(failure);
  };
  const letter = useLetter({
    place: 'profile:bio',
    start: { bio: saved },
    staysWritten: true,
    isOpen: true,
    send: ({ bio }) => store(bio),
    onFailed,
    sentText: t(locale, 'settings.profile.saved'),
    failureText: (failure) => refusalOf(failure, locale).text,
  });
  const remove = async () => {
    await store('');
    letter.change({ bio: '' });
    letter.discard();
  };
  const removal = useWrite(t(locale, 'community.bio.label'), remove, { onFailed });
  const draft = letter.words.bio;
  // What was stored although its answer was lost is no failure.
  const [failure, setFailure] = useState(draft === initialBio ? null : letter.error);
  const lastingFailure = useLastingError(failure);
  const refusal = lastingFailure === null ? null : refusalOf(lastingFailure, locale);
  const isHeld = letter.busy || removal.busy || limit.isRateLimited;

  return (
    <View style={styles.form} testID="community-bio-form">
      <TextInput
        ref={fieldRef}
        accessibilityLabel={t(locale, 'community.bio.label')}
        value={draft}
        onChangeText={(typed) => {
          letter.change({ bio: typed });
          setFailure(null);
        }}
        autoFocus={autoFocus}
        multiline
        readOnly={letter.busy}
        style={[
          styles.input,
          { color: colors.text, borderColor: colors.border, backgroundColor: colors.surface },
        ]}
        testID="community-bio-input"
      />
      <CommunityLengthCounter
        locale={locale}
        count={communityBioLength(draft)}
        max={COMMUNITY_BIO_MAX_LENGTH}
        testID="community-bio-count"
      />
      {communityBioLooksLikeItHasALink(draft) && (
        <Text style={muted}>{t(locale, 'community.bio.noLinks')}</Text>
      )}
      {refusal && (
        <Text
          accessibilityLiveRegion="polite"
          style={[Type.caption, { color: refusal.isMuted ? colors.textMuted : colors.danger }]}
          testID="community-bio-error"
        >
          {refusal.text}
        </Text>
      )}
      {limit.isRateLimited && <Text style={muted}>{communityRetryAfterText(locale, limit.retryAfter)}</Text>}
      <View style={styles.buttons}>
        {onCancel && (
          <CommunityTextButton
            label={t(locale, 'common.cancel')}
            onPress={() => {
              letter.discard();
              onCancel();
            }}
            testID="community-bio-cancel"
          />
        )}
        {saved !== '' && (
          <CommunityTextButton
            label={t(locale, 'community.bio.remove')}
            onPress={() => {
              setFailure(null);
              removal.run();
            }}
            disabled={isHeld}
            testID="community-bio-remove"
          />
        )}
        <CommunityTextButton
          label={t(locale, 'common.save')}
          onPress={() => {
            setFailure(null);
            letter.send();
          }}
          disabled={isHeld || draft === saved || !isCommunityBioWithinLimit(draft)}
          accent
          testID="community-bio-save"
        />
      </View>
    </View>
  );
}

/** Whoever is only too new for links has done nothing wrong, and isn't told in red. */
function refusalOf(failure: unknown, locale: LocaleCode): Refusal {
  const gate = contentGateRefusalOf(failure);
  const field = failure instanceof ApiError ? failure.getFieldError('bio') : null;
  return { text: gate?.message || field || errorMessage(failure, locale), isMuted: gate?.fix === false };
}

const styles = StyleSheet.create({
  form: { gap: Spacing.two, paddingHorizontal: Spacing.two, paddingBottom: Spacing.three },
  input: {
    minHeight: 80,
    padding: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.md,
    fontFamily: FontFamily.regular,
    fontSize: INPUT_FONT_SIZE,
    textAlignVertical: 'top',
  },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', flexWrap: 'wrap', gap: Spacing.two },
});
