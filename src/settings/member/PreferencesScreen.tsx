import { StyleSheet, Text, View } from 'react-native';

import { bundleIsOn, bundlePatch, type PreferenceBundle } from '../../auth/preferenceBundles';
import type { PreferenceSwitch, UserPreferences } from '../../auth/preferences';
import { fetchUserPreferences, updateUserPreferences } from '../../auth/preferencesApi';
import { Loaded, settingsFrame, ToTheEdges } from '../../chrome/settings/settingsPage';
import { SettingsSection } from '../../chrome/settings/settingsSections';
import { SmallButton } from '../../chrome/settings/SmallButton';
import { SwitchRow } from '../../chrome/settings/SwitchRow';
import { WriteError } from '../../chrome/settings/WriteError';
import { useLoader } from '../../chrome/settings/useLoader';
import { GhostRegion } from '../../design/ghosts';
import { SettingsGhost, SettingsRowGhost } from '../../design/pageGhosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  activitySharingIsOn,
  activitySharingVisibility,
  fetchProfileSectionPrivacy,
  PROFILE_ACTIVITY_SHARING_SECTION,
  setProfileSectionPrivacy,
} from './profilePrivacy';

const LOG = 'Preferences';

export const LUMORA_PREFERENCE_FIELDS: readonly PreferenceSwitch[] = ['reducedMotion'];

type Props = {
  locale: LocaleCode;
  topInset?: number;
  bundles?: readonly PreferenceBundle[];
  /** Used without bundles only. */
  fields?: readonly PreferenceSwitch[];
  activitySharing?: boolean;
};

/** Switches that are saved as soon as they are turned. */
export function PreferencesScreen(props: Props) {
  const { locale, topInset, bundles, fields = [], activitySharing = false } = props;
  const { colors } = useTheme();
  const preferences = useLoader((signal) => fetchUserPreferences({ signal, locale }), locale, {
    namespace: LOG,
    message: 'load failed',
  });
  const sharing = useLoader(
    async (signal) => (activitySharing ? fetchSharing(signal, locale) : null),
    locale,
    { namespace: LOG, message: 'activity sharing read failed' },
  );
  const save = useWrite(
    t(locale, 'settings.preferences.title'),
    (patch: UserPreferences) => updateUserPreferences(patch, { locale }),
    {
      onDone: preferences.setData,
      warning: { namespace: LOG, message: 'save failed' },
    },
  );
  const share = useWrite(
    t(locale, 'settings.preferences.activitySharing.label'),
    (on: boolean) =>
      setProfileSectionPrivacy(PROFILE_ACTIVITY_SHARING_SECTION, activitySharingVisibility(on), { locale }),
    {
      onDone: ({ visibility }) => sharing.setData(visibility),
      warning: { namespace: LOG, message: 'activity sharing save failed' },
    },
  );
  const isBusy = save.busy || share.busy;
  const failure = save.error ?? share.error;
  const stored = preferences.data;
  const line = (name: string) => t(locale, `settings.preferences.${name}`);
  const write = (patch: UserPreferences) => {
    share.clearError();
    save.run(patch);
  };

  const switches = bundles
    ? bundles.map((bundle) => ({
        name: bundle.key,
        id: `pref-bundle-${bundle.key}`,
        texts: ['bundle', 'bundleDesc'],
        on: bundleIsOn(stored, bundle),
        turn: (on: boolean) => write(bundlePatch(bundle, on)),
      }))
    : fields.map((field) => ({
        name: field as string,
        id: `pref-field-${field}`,
        texts: ['field', 'desc'],
        on: stored?.[field] === true,
        turn: (on: boolean) => write({ [field]: on }),
      }));

  return (
    <PreferencesFrame locale={locale} topInset={topInset}>
      <Loaded
        locale={locale}
        phase={preferences.phase}
        error={preferences.error}
        onRetry={() => {
          preferences.reload();
          sharing.reload();
        }}
        ghost={<PreferencesGhost {...ghostOf(props)} />}
      >
        <WriteError problem={failure} />
        <ToTheEdges>
          {switches.length > 0 && (
            <SettingsSection first testID="pref-switches">
              {switches.map(({ name, id, texts: [title, about], on, turn }) => (
                <SwitchRow
                  key={name}
                  title={line(`${title}.${name}`)}
                  about={line(`${about}.${name}`)}
                  on={on}
                  onTurn={turn}
                  disabled={isBusy}
                  rowID={`pref-row-${name}`}
                  testID={id}
                />
              ))}
            </SettingsSection>
          )}
          {activitySharing && (
            <SettingsSection
              first={switches.length === 0}
              title={line('choices')}
              testID="pref-activity-section"
            >
              {sharing.phase === 'loading' && (
                <GhostRegion locale={locale} testID="pref-activity-sharing-loading">
                  <SettingsRowGhost testID="pref-activity-sharing-ghost" />
                </GhostRegion>
              )}
              {sharing.phase === 'error' && (
                <View style={styles.failure}>
                  <Text style={[Type.small, { color: colors.textMuted }]}>
                    {line('activitySharing.unavailable')}
                  </Text>
                  <SmallButton
                    label={t(locale, 'common.retry')}
                    onPress={sharing.reload}
                    testID="pref-activity-sharing-retry"
                  />
                </View>
              )}
              {sharing.phase === 'ready' && (
                <SwitchRow
                  title={line('activitySharing.label')}
                  about={line('activitySharing.desc')}
                  on={share.running ? share.running[0] : activitySharingIsOn(sharing.data)}
                  onTurn={(on) => {
                    save.clearError();
                    share.run(on);
                  }}
                  disabled={isBusy}
                  testID="pref-activity-sharing"
                />
              )}
            </SettingsSection>
          )}
        </ToTheEdges>
      </Loaded>
    </PreferencesFrame>
  );
}

async function fetchSharing(signal: AbortSignal, locale: LocaleCode): Promise<string> {
  const { data } = await fetchProfileSectionPrivacy({ signal, locale });
  return data.find(({ section }) => section === PROFILE_ACTIVITY_SHARING_SECTION)?.visibility ?? 'PRIVATE';
}

export const PreferencesFrame = settingsFrame(
  'settings.preferences.title',
  'settings.preferences.subtitle',
  'settings-preferences',
);

export function PreferencesLoadingPage(props: Props) {
  return (
    <PreferencesFrame locale={props.locale} topInset={props.topInset}>
      <Loaded locale={props.locale} phase="loading" ghost={<PreferencesGhost {...ghostOf(props)} />} />
    </PreferencesFrame>
  );
}

const ghostOf = ({ bundles, fields, activitySharing = false }: Props) => ({
  switchRows: (bundles ?? fields ?? []).length,
  activitySharing,
});

export function PreferencesGhost({
  switchRows,
  activitySharing,
}: {
  switchRows: number;
  activitySharing: boolean;
}) {
  const rowCounts = [...(switchRows > 0 ? [switchRows] : []), ...(activitySharing ? [1] : [])];
  return (
    <ToTheEdges>
      <SettingsGhost rowCounts={rowCounts} titledFirst={switchRows === 0} />
    </ToTheEdges>
  );
}

const styles = StyleSheet.create({
  failure: { gap: Spacing.two },
});
