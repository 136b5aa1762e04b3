import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../../chrome/settings/settingsPage';
import { useLoader } from '../../../chrome/settings/useLoader';
import { useAuth } from '../../../core/session/authContext';
import { useOnEvent } from '../../../core/state/event';
import { useToast } from '../../../design/toast/ToastProvider';
import { t } from '../../../i18n/translate';
import { AvatarCard } from './AvatarCard';
import { CommunityBioSection } from './CommunityBioSection';
import { NamesCard } from './NamesCard';
import { fetchProfilePage, fetchUsernameInfo, profileSaved } from './profileData';
import { ProfileFormGhost, ProfileUsernameGhost } from './profileGhosts';
import { UsernameCard } from './UsernameCard';

/** How other members see this one. */
export function ProfileScreen({ locale, topInset }: SettingsScreenProps) {
  const { user } = useAuth();
  const toast = useToast();
  const page = useLoader((signal) => fetchProfilePage({ signal, locale }), locale, 'Profile');
  const username = useLoader((signal) => fetchUsernameInfo({ signal, locale }), locale, 'Username');
  const told = (message: string) =>
    toast.show(message.trim() || t(locale, 'settings.profile.saved'), { tone: 'success' });
  const onAvatarChanged = (message: string) => {
    told(message);
    page.refresh();
  };

  const { profile, hasUpload = null } = page.data ?? {};
  useOnEvent(profileSaved, (saved) => page.setData({ profile: saved, hasUpload }));
  return (
    <SettingsScroll
      title={t(locale, 'settings.profile.title')}
      description={t(locale, 'settings.profile.description')}
      topInset={topInset}
      refreshing={page.refreshing || username.refreshing}
      onRefresh={() => {
        page.refresh();
        username.refresh();
      }}
      testID="settings-profile"
    >
      <Loaded
        locale={locale}
        phase={page.phase}
        error={page.error}
        onRetry={page.reload}
        ghost={<ProfileFormGhost />}
      >
        {profile && (
          <>
            <AvatarCard
              locale={locale}
              data={profile}
              identity={{ ...profile, username: user?.username }}
              initialHasUpload={hasUpload}
              onUploaded={onAvatarChanged}
              onRemoved={onAvatarChanged}
            />
            <NamesCard locale={locale} data={profile} onSaved={profileSaved.tell} />
          </>
        )}
      </Loaded>
      <Loaded
        locale={locale}
        phase={username.phase}
        error={username.error}
        onRetry={username.reload}
        ghost={<ProfileUsernameGhost />}
      >
        <UsernameCard
          key={username.data?.username ?? 'none'}
          locale={locale}
          info={username.data}
          onChanged={username.refresh}
        />
      </Loaded>
      <CommunityBioSection locale={locale} />
    </SettingsScroll>
  );
}

ProfileScreen.routeGhost = settingsRouteGhost(
  'settings.profile.title',
  'settings.profile.description',
  () => [<ProfileFormGhost key="form" />, <ProfileUsernameGhost key="username" />],
);
