import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { deleteAvatar, uploadAvatar } from '../../../auth/account/profile';
import { Badge, Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { confirmDestructive } from '../../../chrome/sheets/confirm';
import { imageUploadPart } from '../../../core/api/fileParts';
import { holdOtaReload } from '../../../core/app/reloadGuard';
import { logger } from '../../../core/logger';
import { fields, text } from '../../../core/narrow';
import { avatarUrlWithVersion } from '../../../core/routes/profilePaths';
import { useAuth } from '../../../core/session/authContext';
import { UserAvatar } from '../../../design/images/Avatar';
import type { AvatarIdentity } from '../../../design/images/initials';
import { Spacing } from '../../../design/theme/tokens';
import { asWritten, pickSquareImage, type PickedImage } from '../../../device/imagePicker';
import { FormError } from '../../../forms/formTexts';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { AVATAR_QUALITY, avatarFileProblem, downscaleForAvatar, withMeasuredSize } from './avatarFile';
import { fetchHasUpload, type AccountProfile } from './profileData';

const AVATAR_PX = 72;

export function AvatarCard({
  locale,
  data,
  identity,
  initialHasUpload,
  onUploaded,
  onRemoved,
}: {
  locale: LocaleCode;
  data: AccountProfile;
  identity: AvatarIdentity;
  /** Null where the page could not tell. */
  initialHasUpload: boolean | null;
  onUploaded: (message: string) => void;
  onRemoved: (message: string) => void;
}) {
  const { refreshUser } = useAuth();
  const line = (name: string) => t(locale, `settings.profile.avatar.${name}`);
  const [hasUpload, noteUpload] = useHasUpload(locale, data.avatarVersion, initialHasUpload);
  const [message, setMessage] = useState<unknown>(null);

  const upload = useWrite(
    t(locale, 'settings.profile.avatar.change'),
    async (picked: PickedImage) => {
      const image = await withMeasuredSize(await downscaleForAvatar(picked));
      const problem = avatarFileProblem(image);
      if (problem) return { problem };
      const answer = await uploadAvatar(imageUploadPart(asWritten(image), 'avatar'), { locale });
      void refreshUser({ isSilent: true });
      return { said: text(fields(answer)?.message) ?? '' };
    },
    {
      onDone({ problem, said = '' }) {
        if (problem) return setMessage(t(locale, problem));
        noteUpload(true);
        onUploaded(said);
      },
      onFailed: setMessage,
      warning: { namespace: 'Profile', message: 'avatar upload failed' },
    },
  );
  const pick = useWrite(null, pickHeld, {
    onDone: (image) => image && upload.run(image),
    onFailed(failure) {
      logger.error('Profile', 'avatar picker failed', failure, { userImpact: 'shown' });
      setMessage(line('crop.cropError'));
    },
  });
  const removal = useWrite(
    t(locale, 'settings.profile.avatar.remove'),
    async () => {
      const answer = await deleteAvatar({ locale });
      void refreshUser({ isSilent: true });
      return answer;
    },
    {
      onDone(answer) {
        noteUpload(false);
        onRemoved(text(fields(answer)?.message) ?? '');
      },
      onFailed: setMessage,
      warning: { namespace: 'Profile', message: 'avatar remove failed' },
    },
  );
  const isBusy = upload.busy || removal.busy;
  const change = () => {
    if (isBusy) return;
    setMessage(null);
    pick.run();
  };
  const remove = async () => {
    const agreed = await confirmDestructive(locale, 'settings.profile.avatar.confirm.removeTitle', {
      bodyKey: 'settings.profile.avatar.confirm.removeDescription',
      confirmKey: 'settings.profile.avatar.remove',
    });
    if (!agreed) return;
    setMessage(null);
    removal.run();
  };

  return (
    <Card testID="profile-avatar">
      <CardTitle>{line('title')}</CardTitle>
      <UserAvatar
        src={avatarUrlWithVersion(data.avatarUrl, data.avatarVersion)}
        identity={identity}
        size={AVATAR_PX}
      />
      {data.pendingAvatar && (
        <>
          <View style={styles.row}>
            <Badge>{line('underReview')}</Badge>
          </View>
          <Meta>{line('underReviewHint')}</Meta>
        </>
      )}
      <View style={styles.row}>
        <SmallButton
          label={line(upload.busy ? 'uploading' : 'change')}
          onPress={change}
          busy={upload.busy}
          disabled={isBusy}
          testID="profile-avatar-change"
        />
        {hasUpload && (
          <SmallButton
            label={line('remove')}
            tone="danger"
            onPress={() => void remove()}
            busy={removal.busy}
            disabled={isBusy}
            testID="profile-avatar-remove"
          />
        )}
      </View>
      <FormError message={message} />
    </Card>
  );
}

/** An update must not restart the app while the person is in the picker. */
async function pickHeld(): Promise<PickedImage | null> {
  const release = holdOtaReload();
  try {
    return await pickSquareImage({ quality: AVATAR_QUALITY });
  } finally {
    release();
  }
}

/** What the page told holds for the picture that it came with; about every other version the card asks itself. */
function useHasUpload(
  locale: LocaleCode,
  version: number | undefined,
  told: boolean | null,
): [boolean | null, (hasUpload: boolean) => void] {
  const [hasUpload, setHasUpload] = useState(told);
  const toldOf = useRef(told === null ? undefined : version);
  useEffect(() => {
    if (toldOf.current !== undefined && toldOf.current === version) return;
    toldOf.current = undefined;
    const token = new AbortController();
    fetchHasUpload({ signal: token.signal, locale }).then(
      (found) => {
        if (found !== null && !token.signal.aborted) setHasUpload(found);
      },
      // Only a read that was called off fails.
      () => undefined,
    );
    return () => token.abort();
  }, [locale, version]);
  return [hasUpload, setHasUpload];
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two } });
