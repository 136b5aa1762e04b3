/*
 * Loads the member's notification settings and saves every change as soon as it is made. Three
 * sources feed the page: the settings with their catalogue, the push state of this phone, and the
 * marketing e-mail preference. Only the first decides whether the page shows its ghost, its error
 * or its content; the other two have rows that cope with a missing value by themselves. Profile,
 * category and single-switch changes share one write, whose answer replaces the settings on show.
 * Failures from all writes end up in one message at the top.
 */
import { useState } from 'react';

import { marketingEmailIsOn, marketingEmailPatch } from '../../auth/preferences';
import { fetchUserPreferences, updateUserPreferences } from '../../auth/preferencesApi';
import {
  Loaded,
  settingsFrame,
  ToTheEdges,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
import { SettingsSection } from '../../chrome/settings/settingsSections';
import { SwitchRow } from '../../chrome/settings/SwitchRow';
import { useLoader } from '../../chrome/settings/useLoader';
import { WriteError } from '../../chrome/settings/WriteError';
import { ListRow } from '../../design/rows';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { NOTIFICATION_TRANSPORTS, withProfileTimeZone } from '../../push/deliveryRules';
import {
  NOTIFICATION_CATEGORIES,
  readNotificationSettings,
  type NotificationProfilePatch,
} from '../../push/notificationRecords';
import {
  fetchNotificationCatalogue,
  fetchNotificationPreferences,
  setNotificationCategory,
  setNotificationPreference,
  setNotificationProfile,
} from '../../push/notificationsApi';
import { readPushDeviceName } from '../../push/registration';
import { deviceTimeZone } from '../../push/timeZone';
import { CategorySection } from './CategorySection';
import { DeliveryProfileCard } from './DeliveryProfileCard';
import { NotificationSettingsGhost } from './NotificationSettingsGhost';
import { usePushSwitch } from './pushSwitch';

const LOG = 'Notifications';

export const LUMORA_NOTIFICATION_TRANSPORTS: readonly string[] = ['in_app', 'push', 'email'];

type Props = SettingsScreenProps & {
  /** The ways to reach a member that the app has. */
  transports?: readonly string[];
  /**
   * Sections appear in this order, and a type whose category isn't listed gets no row at all.
   */
  categories?: readonly string[];
};

/** What the app tells the member, by which way, and when. Each change is saved at once. */
export function NotificationSettingsScreen({
  locale,
  topInset,
  transports = NOTIFICATION_TRANSPORTS,
  categories = NOTIFICATION_CATEGORIES,
}: Props) {
  // Shared by the settings, push and marketing writes: the latest failure replaces the one before,
  // and a success of any of them clears it.
  const [failure, setFailure] = useState<unknown>(null);
  const read = useLoader((signal) => fetchSettings(signal, locale), locale, {
    namespace: LOG,
    message: 'settings load failed',
  });
  // Both are undefined until the first load is done, which leaves `types` empty instead of
  // failing.
  const { settings, known } = read.data ?? {};
  const types = settings?.types.filter(({ typeId }) => known?.has(typeId)) ?? [];
  const push = usePushSwitch(locale, setFailure);
  const marketing = useMarketingEmails(locale, setFailure);

  // One write for all three kinds of change, so `save.busy` disables the profile card and hands
  // every category the same saving state. `send` makes the actual call, and `what` only names the
  // change in the log. The answer is read as a full set of settings, so the switches show what the
  // backend holds and not what was asked for.
  const save = useWrite(
    t(locale, 'settings.notifications'),
    async (_what: 'preference' | 'category' | 'profile', send: () => Promise<{ settings?: unknown }>) =>
      readNotificationSettings((await send()).settings),
    {
      onDone(saved) {
        // The answer to a save has no catalogue, so `known` is carried over from the load. Without
        // it every type would lose its row.
        if (read.data) read.setData({ ...read.data, settings: saved });
        setFailure(null);
      },
      onFailed: setFailure,
      warning: (what) => ({ namespace: LOG, message: `${what} save failed` }),
    },
  );
  // The phone's time zone is handed along with each profile patch, since quiet hours are plain
  // hours of the day and mean nothing without a zone.
  const saveProfile = (patch: NotificationProfilePatch) =>
    save.run('profile', () =>
      setNotificationProfile(withProfileTimeZone(patch, deviceTimeZone()), { locale }),
    );

  return (
    <NotificationSettingsFrame
      locale={locale}
      topInset={topInset}
      refresh={{
        refreshing: read.refreshing,
        // The marketing preference has its own loader, so it must be refreshed by name. The push
        // state isn't read again here; its hook does that when the app comes to the front.
        onRefresh() {
          read.refresh();
          marketing.refresh();
        },
      }}
    >
      <Loaded
        locale={locale}
        phase={read.phase}
        error={read.error}
        onRetry={() => {
          // The marketing row may have failed along with the settings, so a retry covers both.
          read.reload();
          marketing.refresh();
        }}
        ghost={<NotificationSettingsGhost transports={transports} />}
      >
        <WriteError problem={failure} />
        <ToTheEdges>
          <SettingsSection first title={t(locale, 'notification.push.title')} testID="notifications-push">
            <PushRow locale={locale} push={push} />
          </SettingsSection>
          <SettingsSection testID="notifications-marketing">
            <MarketingRow locale={locale} marketing={marketing} />
          </SettingsSection>
          {settings && (
            <DeliveryProfileCard
              locale={locale}
              settings={settings}
              saving={save.busy}
              onWrite={saveProfile}
            />
          )}
          {categories.map((category) => (
            <CategorySection
              key={category}
              locale={locale}
              category={category}
              types={types.filter((type) => type.category === category)}
              transports={transports}
              saving={save.busy}
              onSwitch={(typeId, transport, enabled) =>
                save.run('preference', () =>
                  setNotificationPreference({ typeId, transport, enabled }, { locale }),
                )
              }
              onSwitchAll={(transport) =>
                save.run('category', () =>
                  setNotificationCategory({ category, transport, enabled: true }, { locale }),
                )
              }
            />
          ))}
        </ToTheEdges>
      </Loaded>
    </NotificationSettingsFrame>
  );
}

/**
 * Made once, outside the components, so that the screen and its loading page have the same title,
 * subtitle and test ID.
 */
export const NotificationSettingsFrame = settingsFrame(
  'notification.settings.title',
  'notification.settings.subtitle',
  'settings-notifications',
);

/**
 * Shows the frame and the ghost without starting a request. Pass the same `transports` as to the
 * screen, or the number of bones will change when the screen takes over.
 */
export function NotificationSettingsLoadingPage({
  locale,
  topInset,
  transports = NOTIFICATION_TRANSPORTS,
}: Omit<Props, 'categories'>) {
  return (
    <NotificationSettingsFrame locale={locale} topInset={topInset}>
      <Loaded locale={locale} phase="loading" ghost={<NotificationSettingsGhost transports={transports} />} />
    </NotificationSettingsFrame>
  );
}

/** The settings, and the types of messages that the backend still sends: no other has a switch. */
async function fetchSettings(signal: AbortSignal, locale: LocaleCode) {
  // The two requests run side by side, and if either fails the whole load fails: without the
  // catalogue there would be no telling which types deserve a switch.
  const [catalogue, settings] = await Promise.all([
    fetchNotificationCatalogue({ signal, locale }),
    fetchNotificationPreferences({ signal, locale }),
  ]);
  return { settings, known: new Set(catalogue.data.map(({ id }) => id)) };
}

/**
 * Until the push state is read, the switch shows off and can't be turned. `push.turn` ignores the
 * value that the switch passes, as it goes by the state it knows.
 */
function PushRow({ locale, push }: { locale: LocaleCode; push: ReturnType<typeof usePushSwitch> }) {
  const title = t(locale, 'notification.push.thisDevice');
  const { state } = push;
  // In these two states a switch would have nothing to turn, so the row gives the reason in words.
  if (state?.kind === 'unavailable' || state?.kind === 'denied') {
    const reason = t(locale, `notification.push.${state.kind}`);
    return <ListRow title={title} supporting={reason} supportingLines={3} divider={false} />;
  }
  return (
    <SwitchRow
      title={title}
      about={readPushDeviceName() ?? undefined}
      on={state?.kind === 'on'}
      onTurn={push.turn}
      disabled={!state || push.busy}
      testID="notifications-push-switch"
    />
  );
}

/**
 * Reads and saves a single yes or no out of the member's preferences. It stands apart from the
 * settings loader so that a failure here costs one row and not the page.
 */
function useMarketingEmails(locale: LocaleCode, report: (failure: unknown) => void) {
  const read = useLoader(
    async (signal) => marketingEmailIsOn(await fetchUserPreferences({ signal, locale })),
    locale,
    { namespace: LOG, message: 'marketing e-mail preference unreadable' },
  );
  const save = useWrite(
    t(locale, 'settings.notifications'),
    (on: boolean) => updateUserPreferences(marketingEmailPatch(on), { locale }),
    {
      onDone(preferences) {
        // Taken from the answer and not from the value that was sent, so the switch shows what was
        // stored.
        read.setData(marketingEmailIsOn(preferences));
        report(null);
      },
      onFailed: report,
      warning: { namespace: LOG, message: 'marketing e-mail save failed' },
    },
  );
  // While a save runs, `on` is the value being saved, so the switch moves at once. It has to be
  // `??`: turning off makes the running value `false`, and `||` would fall through to the old
  // `true`. After a failure the running value is gone and the loaded one shows again.
  return {
    isUnavailable: read.phase === 'error',
    on: save.running?.[0] ?? read.data ?? false,
    turn: save.run,
    disabled: read.data === null || save.busy,
    refresh: read.refresh,
  };
}

function MarketingRow({
  locale,
  marketing,
}: {
  locale: LocaleCode;
  marketing: ReturnType<typeof useMarketingEmails>;
}) {
  const line = (name: string) => t(locale, `notification.settings.marketing.${name}`);
  // An unread preference gets words instead of a switch, because a switch showing off would claim
  // something that isn't known.
  return marketing.isUnavailable ? (
    <ListRow title={line('title')} supporting={line('unavailable')} supportingLines={3} divider={false} />
  ) : (
    <SwitchRow
      title={line('title')}
      about={line('desc')}
      on={marketing.on}
      onTurn={marketing.turn}
      disabled={marketing.disabled}
      testID="notifications-marketing-switch"
    />
  );
}
