import { accountSession, type AccountSession } from '../../auth/account/accountRecords';
import { listSessions, revokeAllOtherSessions, revokeSession } from '../../auth/account/sessions';
import { Card, CardTitle, ItemRow, Meta } from '../../chrome/settings/cards';
import { Loaded, settingsRouteGhost, SettingsScroll } from '../../chrome/settings/settingsPage';
import { SmallButton } from '../../chrome/settings/SmallButton';
import { relativeTime } from '../../chrome/settings/times';
import { useLoader } from '../../chrome/settings/useLoader';
import { fields, listOf } from '../../core/narrow';
import { needed } from '../../core/needed';
import { CardListGhost } from '../../design/CardListGhost';
import { DevicesIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { AccountScreenProps } from '../account/AccountRoute';
import { sessionCap, sessionPlace, sessionTitle } from './sessionTexts';
import { useRevoking } from './useRevoking';

/** Where the account is signed in, with a way to end each of those sessions. */
export function SessionsScreen({ locale, topInset }: AccountScreenProps) {
  const read = useLoader((signal) => fetchSessions(signal, locale), locale, 'Sessions');
  const sessions = read.data?.sessions ?? [];
  const here = sessions.filter(({ isCurrent }) => isCurrent);
  const others = sessions.filter(({ isCurrent }) => !isCurrent);
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.sessions.${name}`, values);

  const revoking = useRevoking({
    locale,
    tree: 'settings.sessions',
    namespace: 'Sessions',
    revoke: (id) => revokeSession(id, { locale }),
    revokeAll: () => revokeAllOtherSessions({ locale }),
    onDone: read.refresh,
  });

  return (
    <SettingsScroll
      title={line('title')}
      description={line('description', { max: sessionCap(read.data?.maxSessions) })}
      topInset={topInset}
      refreshing={read.refreshing}
      onRefresh={read.refresh}
      testID="settings-sessions"
    >
      <Loaded
        locale={locale}
        phase={read.phase}
        error={read.error}
        onRetry={read.reload}
        ghost={<SessionsGhost />}
      >
        <Meta>
          {sessions.length === 1
            ? line('countSimpleSingular')
            : line('countSimple', { count: sessions.length })}
        </Meta>
        {here.length > 0 && (
          <Card>
            <CardTitle header>{line('devices.thisDevice')}</CardTitle>
            {here.map((session, index) => (
              <SessionRow
                key={session.sessionId}
                locale={locale}
                session={session}
                last={index === here.length - 1}
              />
            ))}
          </Card>
        )}
        <Card>
          {here.length > 0 && others.length > 0 && <CardTitle header>{line('otherSessions')}</CardTitle>}
          {others.length === 0 && <Meta>{line('empty')}</Meta>}
          {others.map((session, index) => (
            <SessionRow
              key={session.sessionId}
              locale={locale}
              session={session}
              last={index === others.length - 1}
              isEnding={revoking.isRevoking(session.sessionId)}
              onEnd={() => revoking.revoke(session.sessionId)}
            />
          ))}
        </Card>
        {others.length > 0 && (
          <SmallButton
            label={line('revokeAllButton')}
            tone="danger"
            busy={revoking.isRevokingAll}
            onPress={revoking.revokeAll}
          />
        )}
      </Loaded>
    </SettingsScroll>
  );
}

SessionsScreen.routeGhost = settingsRouteGhost(
  'settings.sessions.title',
  (locale) => t(locale, 'settings.sessions.description', { max: sessionCap(undefined) }),
  () => [<SessionsGhost key="ghost" />],
);

function SessionRow({
  locale,
  session,
  last,
  isEnding = false,
  onEnd,
}: {
  locale: LocaleCode;
  session: AccountSession;
  last: boolean;
  isEnding?: boolean;
  /** Absent for the session of this device. */
  onEnd?: () => void;
}) {
  const { colors } = useTheme();
  const line = (name: string, iso: string | null) =>
    t(locale, `settings.sessions.info.${name}`, { time: relativeTime(locale, iso) });
  return (
    <ItemRow
      title={sessionTitle(locale, session)}
      current={!onEnd}
      last={last}
      leading={!onEnd && <DevicesIcon size={18} color={colors.accent} />}
      trailing={
        onEnd && (
          <SmallButton
            label={t(locale, 'settings.sessions.actions.revoke')}
            tone="danger"
            compact
            busy={isEnding}
            onPress={onEnd}
          />
        )
      }
      meta={
        <>
          <Meta>{sessionPlace(locale, session)}</Meta>
          <Meta>
            {onEnd
              ? line('lastActive', session.lastAccessedAt)
              : t(locale, 'settings.sessions.info.activeNow')}
          </Meta>
          <Meta>{line('signedIn', session.createdAt)}</Meta>
        </>
      }
    />
  );
}

async function fetchSessions(signal: AbortSignal, locale: LocaleCode) {
  const answer = fields(await listSessions({ signal, locale }));
  return { sessions: needed(listOf(accountSession)(answer?.sessions)), maxSessions: answer?.maxSessions };
}

export function SessionsGhost() {
  return (
    <CardListGhost
      lead
      divided={false}
      metaLines={3}
      cardSpecs={[
        { title: true, items: 1, current: true },
        { title: true, items: 2, action: 'compact' },
      ]}
      footer
      testID="sessions-ghost"
    />
  );
}
