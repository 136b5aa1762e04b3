import type { ReactNode } from 'react';

import { accountSession, type AccountSession } from '../../auth/account/accountRecords';
import { listSessions, revokeAllOtherSessions, revokeSession } from '../../auth/account/sessions';
import { Card, CardTitle, ItemRow, Meta } from '../../chrome/settings/cards';
import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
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
import { sessionCap, sessionPlace, sessionTitle } from './sessionTexts';
import { useRevoking } from './useRevoking';

const LOG = 'Sessions';

/** Where the account is signed in, with a way to end each of those sessions. */
export function SessionsScreen({ locale, topInset }: SettingsScreenProps) {
  const read = useLoader((signal) => fetchSessions(signal, locale), locale, LOG);
  const sessions = read.data?.sessions ?? [];
  const here = sessions.filter(({ isCurrent }) => isCurrent);
  const others = sessions.filter(({ isCurrent }) => !isCurrent);
  const line = (name: string, values?: Record<string, number>) =>
    t(locale, `settings.sessions.${name}`, values);

  const revokeOthers = useRevoking({
    locale,
    question: ['settings.sessions.revokeAllConfirm.title'],
    revoke: () => revokeAllOtherSessions({ locale }),
    onDone: read.refresh,
    warning: { namespace: LOG, message: 'revoke-all failed' },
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
                current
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
              trailing={<RevokeButton locale={locale} id={session.sessionId} onDone={read.refresh} />}
            />
          ))}
        </Card>
        {others.length > 0 && <SmallButton label={line('revokeAllButton')} tone="danger" {...revokeOthers} />}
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
  current = false,
  trailing,
}: {
  locale: LocaleCode;
  session: AccountSession;
  last: boolean;
  /** The session of this device, which ends by signing out. */
  current?: boolean;
  trailing?: ReactNode;
}) {
  const { colors } = useTheme();
  const line = (name: string, iso: string | null) =>
    t(locale, `settings.sessions.info.${name}`, { time: relativeTime(locale, iso) });
  return (
    <ItemRow
      title={sessionTitle(locale, session)}
      current={current}
      last={last}
      leading={current && <DevicesIcon size={18} color={colors.accent} />}
      trailing={trailing}
      meta={
        <>
          <Meta>{sessionPlace(locale, session)}</Meta>
          <Meta>
            {current
              ? t(locale, 'settings.sessions.info.activeNow')
              : line('lastActive', session.lastAccessedAt)}
          </Meta>
          <Meta>{line('signedIn', session.createdAt)}</Meta>
        </>
      }
    />
  );
}

function RevokeButton({ locale, id, onDone }: { locale: LocaleCode; id: string; onDone: () => void }) {
  const revoke = useRevoking({
    locale,
    question: ['settings.sessions.confirm.revokeTitle'],
    revoke: () => revokeSession(id, { locale }),
    onDone,
    warning: { namespace: LOG, message: 'revoke failed' },
  });
  return (
    <SmallButton label={t(locale, 'settings.sessions.actions.revoke')} tone="danger" compact {...revoke} />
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
