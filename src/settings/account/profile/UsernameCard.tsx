import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { changeUsername, setUsername } from '../../../auth/account/profile';
import { UsernameField } from '../../../auth/usernames/UsernameField';
import {
  usernameSubmitAllowed,
  useUsernameAvailability,
} from '../../../auth/usernames/useUsernameAvailability';
import { Card, CardTitle, Meta } from '../../../chrome/settings/cards';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { formatDate } from '../../../chrome/settings/times';
import { ApiError } from '../../../core/errors';
import { useAuth } from '../../../core/session/authContext';
import { Spacing } from '../../../design/theme/tokens';
import { useToast } from '../../../design/toast/ToastProvider';
import { FormError } from '../../../forms/formTexts';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { UsernameInfo } from './profileData';

export function UsernameCard({
  locale,
  info,
  onChanged,
}: {
  locale: LocaleCode;
  info: UsernameInfo | null;
  onChanged: () => void;
}) {
  const username = info?.username ?? null;
  const nextChange = info?.nextChangeAvailableAt ?? '';
  const [openedAt] = useState(Date.now);
  const isTooEarly = username !== null && Date.parse(nextChange) > openedAt;
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.profile.username.${name}`, values);
  return (
    <Card divided testID="profile-username">
      <CardTitle>{line('title')}</CardTitle>
      {username && <Meta>{`${line('current')}: @${username}`}</Meta>}
      {isTooEarly ? (
        <Meta testID="profile-username-cooldown">
          {`${line('cooldown')} — ${line('cooldownUntil', { date: formatDate(locale, nextChange) })}`}
        </Meta>
      ) : (
        <UsernameEditor locale={locale} username={username} onChanged={onChanged} />
      )}
    </Card>
  );
}

function UsernameEditor({
  locale,
  username,
  onChanged,
}: {
  locale: LocaleCode;
  username: string | null;
  onChanged: () => void;
}) {
  const { refreshUser } = useAuth();
  const toast = useToast();
  const [draft, setDraft] = useState<string | null>(null);
  const [problem, setProblem] = useState<unknown>(null);
  const check = useUsernameAvailability(draft ?? '', { currentUsername: username, locale });
  const label = t(locale, `settings.profile.username.${username ? 'change' : 'set'}`);
  const save = useWrite(
    label,
    async (name: string) => {
      await (username ? changeUsername : setUsername)(name, { locale });
      void refreshUser({ isSilent: true });
    },
    {
      onDone() {
        toast.show(t(locale, 'settings.profile.saved'), { tone: 'success' });
        setDraft(null);
        onChanged();
      },
      onFailed(failure, name) {
        setProblem(failure);
        const isRefusal = failure instanceof ApiError && failure.status < 500 && !failure.isRateLimited;
        if (isRefusal) check.forget(name);
      },
      warning: { namespace: 'Username', message: 'username save failed' },
    },
  );

  if (draft === null) {
    return (
      <SmallButton label={label} onPress={() => setDraft(username ?? '')} testID="profile-username-edit" />
    );
  }
  const name = draft.trim();
  const isNew = name.toLowerCase() !== username?.toLowerCase();
  return (
    <>
      <UsernameField
        locale={locale}
        value={draft}
        onChangeText={(typed) => {
          setDraft(typed);
          setProblem(null);
        }}
        check={check}
        label={t(locale, 'settings.profile.username.title')}
        autoFocus
        testID="profile-username-field"
      />
      <FormError message={problem} />
      <View style={styles.buttons}>
        <SmallButton
          label={t(locale, 'common.cancel')}
          onPress={() => {
            setDraft(null);
            setProblem(null);
          }}
        />
        <SmallButton
          label={label}
          tone="primary"
          onPress={() => save.run(name)}
          busy={save.busy}
          disabled={!isNew || !usernameSubmitAllowed(check, draft)}
          testID="profile-username-submit"
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two } });
