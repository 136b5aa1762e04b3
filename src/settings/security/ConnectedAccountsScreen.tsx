/*
 * Lists the outside accounts linked to the member, lets them unlink one, and offers the providers
 * still open to them. Linking goes through Google's sign-in on the phone where that is available,
 * and otherwise through a page in the browser, which one of the apps doesn't use. Each attempt
 * ends in an outcome that decides which message appears and whether the list is loaded again. The
 * list on show is never edited in place: it changes only by a new load.
 */
import {
  oauthProviderOption,
  providerConnection,
  type OAuthProviderOption,
  type ProviderConnection,
} from '../../auth/account/accountRecords';
import {
  disconnectOAuthProvider,
  fetchOAuthProviders,
  initiateOAuthConnect,
  listConnectedAccounts,
} from '../../auth/account/connections';
import { connectGoogleWithIdToken } from '../../auth/authApi';
import { oauthProvidersFor } from '../../auth/oauth/browserFlow';
import { nativeGoogleAvailable, requestGoogleIdToken } from '../../auth/oauth/googleIdToken';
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
import { absoluteApiUrl } from '../../core/api/apiClient';
import type { AppId } from '../../core/app/appId';
import { errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { fields, list, listOf, text } from '../../core/narrow';
import { needed } from '../../core/needed';
import { CardListGhost } from '../../design/CardListGhost';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import { onAppActive } from '../../device/appState';
import { openInAppBrowser } from '../../device/openLink';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useRevoking } from './useRevoking';

const LOG = 'ConnectedAccounts';
/**
 * Stands in when the provider list can't be fetched, so that linking stays possible.
 */
const KNOWN_PROVIDERS: readonly OAuthProviderOption[] = [
  { id: 'google', name: 'Google' },
  { id: 'github', name: 'GitHub' },
];

/** The outside accounts that sign the member in: takes one away, or adds another. */
export function ConnectedAccountsScreen({ locale, topInset }: SettingsScreenProps) {
  const { app } = useTheme();
  const toast = useToast();
  const read = useLoader((signal) => fetchAccounts(signal, locale), locale, LOG);
  const { connections = [], providers = [] } = read.data ?? {};
  // Provider names are compared in lower case on both sides: a linked "GitHub" is kept as "github"
  // and takes the provider with that id off the list.
  const linked = new Set(connections.map(({ provider }) => provider.toLowerCase()));
  const offered: readonly string[] = oauthProvidersFor(app);
  // A provider is offered only if the backend names it, this app has a way to it, and it isn't
  // linked yet.
  const others = providers.filter(({ id }) => {
    const known = id.toLowerCase();
    return offered.includes(known) && !linked.has(known);
  });
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.connectedAccounts.${name}`, values);
  const say = (message: string, tone: 'success' | 'error') => toast.show(message, { tone });

  // A refusal is an outcome and reaches `onDone`; `onFailed` is for what was thrown.
  // `connect.running?.[0]` holds the id being linked, which is how only the pressed button shows
  // as busy.
  const connect = useWrite(
    t(locale, 'settings.connectedAccounts.connect'),
    (id: string) => connectAccount(id, app, locale),
    {
      onDone(outcome) {
        if (outcome.kind === 'refused') return say(outcome.message, 'error');
        if (outcome.kind === 'connected') say(outcome.message ?? line('connected'), 'success');
        // After 'back' nobody here knows whether the account was linked, so there is no message,
        // and the new load gives the answer. After 'cancelled' nothing has changed, so there is
        // nothing to load.
        if (outcome.kind !== 'cancelled') read.refresh();
      },
      onFailed: (failure) => say(errorMessage(failure, locale), 'error'),
      warning: { namespace: LOG, message: 'connect failed' },
    },
  );
  const onDisconnected = () => {
    say(line('disconnected'), 'success');
    read.refresh();
  };

  return (
    <SettingsScroll
      title={line('title')}
      description={line('description')}
      topInset={topInset}
      refreshing={read.refreshing}
      onRefresh={read.refresh}
      testID="settings-connected-accounts"
    >
      <Loaded
        locale={locale}
        phase={read.phase}
        error={read.error}
        onRetry={read.reload}
        ghost={<ConnectedAccountsGhost />}
      >
        <Card testID="connected-accounts-linked">
          <CardTitle header>{line('connected')}</CardTitle>
          {connections.length === 0 && <Meta>{line('empty')}</Meta>}
          {connections.map((connection, index) => (
            <ConnectionRow
              key={connection.provider}
              locale={locale}
              connection={connection}
              last={index === connections.length - 1}
              onDisconnected={onDisconnected}
            />
          ))}
        </Card>
        {canConnect(app) && (
          <Card testID="connected-accounts-available">
            <CardTitle header>{line('available')}</CardTitle>
            {others.map(({ id, name }, index) => (
              <ItemRow
                key={id}
                title={name}
                last={index === others.length - 1}
                actions={
                  <SmallButton
                    label={line('connect')}
                    busy={connect.running?.[0] === id}
                    onPress={() => connect.run(id)}
                  />
                }
              />
            ))}
          </Card>
        )}
      </Loaded>
    </SettingsScroll>
  );
}

// Gives the route the same ghost that the screen shows while it loads, under the same title and
// description, so the change from one to the other doesn't show.
ConnectedAccountsScreen.routeGhost = settingsRouteGhost(
  'settings.connectedAccounts.title',
  'settings.connectedAccounts.description',
  () => [<ConnectedAccountsGhost key="ghost" />],
);

function ConnectionRow({
  locale,
  connection: { provider, providerName, providerEmail, linkedAt },
  last,
  onDisconnected,
}: {
  locale: LocaleCode;
  connection: ProviderConnection;
  last: boolean;
  onDisconnected: () => void;
}) {
  // The raw provider id serves as the name when the backend sends none. The request to disconnect
  // uses the id in either case.
  const name = providerName ?? provider;
  // The result is spread onto the button below, so this hook supplies its press handling. The
  // question names the provider, so the member sees which account is about to go.
  const disconnect = useRevoking({
    locale,
    question: [
      'settings.connectedAccounts.confirm.disconnectTitle',
      {
        bodyKey: 'settings.connectedAccounts.confirm.disconnectDescription',
        confirmKey: 'settings.connectedAccounts.disconnect',
        values: { provider: name },
      },
    ],
    revoke: () => disconnectOAuthProvider(provider, { locale }),
    onDone: onDisconnected,
    warning: { namespace: LOG, message: 'disconnect failed' },
  });
  return (
    <ItemRow
      title={name}
      last={last}
      meta={
        <>
          {providerEmail && <Meta>{providerEmail}</Meta>}
          <Meta>
            {t(locale, 'settings.connectedAccounts.linkedAt', { time: relativeTime(locale, linkedAt) })}
          </Meta>
        </>
      }
      actions={
        <SmallButton
          label={t(locale, 'settings.connectedAccounts.disconnect')}
          tone="danger"
          {...disconnect}
        />
      }
    />
  );
}

/** Lumora connects accounts through the phone alone; its sister apps know a way through the browser, too. */
function canConnect(app: AppId): boolean {
  // The screen and its ghost both ask this, so the second card is either in both or in neither.
  return app !== 'lumora' || nativeGoogleAvailable();
}

/**
 * The two requests run side by side but fail differently. Without the linked accounts there is
 * nothing to show, so that failure fails the load; a failed provider list falls back to the known
 * two.
 */
async function fetchAccounts(signal: AbortSignal, locale: LocaleCode) {
  const options = { signal, locale };
  const [connected, providers] = await Promise.all([
    listConnectedAccounts(options),
    fetchOAuthProviders(options).then(
      (answer) => list(fields(answer)?.providers, oauthProviderOption),
      (failure: unknown) => {
        // An aborted load rejects as well, but that is no fault of the provider list and isn't
        // worth a warning.
        if (!signal.aborted) logger.warn(LOG, 'provider list failed; using the known two', failure);
        return KNOWN_PROVIDERS;
      },
    ),
  ]);
  return { connections: needed(listOf(providerConnection)(fields(connected)?.connections)), providers };
}

type Outcome =
  | { kind: 'connected'; message: string | undefined }
  | { kind: 'refused'; message: string }
  /** The person was at the provider's page, and may have connected the account there. */
  | { kind: 'back' }
  | { kind: 'cancelled' };

/**
 * Tries the phone's own sign-in for Google and sends every other provider elsewhere. A thrown
 * error is left to the caller, so an outcome stands only for an attempt that came to an end.
 */
async function connectAccount(id: string, app: AppId, locale: LocaleCode): Promise<Outcome> {
  if (id !== 'google' || !nativeGoogleAvailable()) return connectElsewhere(id, app, locale);
  const google = await requestGoogleIdToken();
  switch (google.status) {
    case 'ok': {
      // The nonce must come from the same request as the token, as the two are checked against
      // each other.
      const answer = await connectGoogleWithIdToken(google.idToken, google.nonce);
      return { kind: 'connected', message: text(fields(answer)?.message) };
    }
    case 'cancelled':
      return { kind: 'cancelled' };
    case 'failed':
      return { kind: 'refused', message: t(locale, 'errors.unexpected') };
    // Any other status means that the phone's sign-in gave no result of its own, so the attempt
    // goes on by the other way.
    default:
      return connectElsewhere(id, app, locale);
  }
}

/**
 * Lumora has no way through the browser, so there the attempt ends with a message. The other apps
 * get 'back' whatever happened on the page.
 */
async function connectElsewhere(id: string, app: AppId, locale: LocaleCode): Promise<Outcome> {
  if (app === 'lumora')
    return { kind: 'refused', message: t(locale, 'settings.connectedAccounts.googleUnavailable') };
  await connectInBrowser(id, locale);
  return { kind: 'back' };
}

/**
 * Resolves when the person is back in the app, and says nothing about whether the account was
 * linked. Callers have to load the accounts again to find out.
 */
export async function connectInBrowser(id: string, locale: LocaleCode): Promise<void> {
  const url = text(fields(await initiateOAuthConnect(id, { locale }))?.authorizationUrl);
  // An answer without a page is thrown as an error, before a browser opens on nothing.
  if (!url) throw new Error('the answer names no page to connect the account');
  // The browser answers as soon as it is open: who is back in the app has closed it.
  const back = new Promise<void>((resolve) => {
    const stop = onAppActive(() => {
      // Ends the watch on the first return, so later ones don't call into a finished attempt.
      stop();
      resolve();
    });
  });
  await openInAppBrowser(absoluteApiUrl(url));
  await back;
}

/**
 * Shows one item per card, as the real numbers aren't known yet. A linked account has up to two
 * lines below its name, the e-mail address and the time of linking, hence `metaLines: 2`; an
 * offered provider has none.
 */
export function ConnectedAccountsGhost() {
  const { app } = useTheme();
  return (
    <CardListGhost
      divided={false}
      cardSpecs={[
        { title: true, items: 1, metaLines: 2, action: 'pill' },
        ...(canConnect(app) ? [{ title: true, items: 1, metaLines: 0, action: 'pill' as const }] : []),
      ]}
      testID="connected-accounts-ghost"
    />
  );
}
