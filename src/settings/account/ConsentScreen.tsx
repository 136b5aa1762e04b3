import { getConsent } from '../../auth/account/ownData';
import { Card, CardTitle, Meta } from '../../chrome/settings/cards';
import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
import { SmallButton } from '../../chrome/settings/SmallButton';
import { formatDate } from '../../chrome/settings/times';
import { useLoader } from '../../chrome/settings/useLoader';
import { logger } from '../../core/logger';
import { fields, flag, text } from '../../core/narrow';
import { needed } from '../../core/needed';
import { doorFor, openDoor } from '../../core/routes/doors';
import { markInAppSite } from '../../core/routes/webOrigins';
import { CardListGhost, type CardGhostSpec } from '../../design/CardListGhost';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import { openInAppBrowser } from '../../device/openLink';
import { isolatedIn } from '../../i18n/isolated';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';

/** What the member agreed to, and when. */
export function ConsentScreen({ locale, topInset }: SettingsScreenProps) {
  const consent = useLoader((signal) => readConsent(signal, locale), locale, 'Consent');
  const record = consent.data;
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.consent.${name}`, values);
  return (
    <SettingsScroll
      title={line('title')}
      description={line('description')}
      topInset={topInset}
      refreshing={consent.refreshing}
      onRefresh={consent.refresh}
      testID="settings-consent"
    >
      <Loaded
        locale={locale}
        phase={consent.phase}
        error={consent.error}
        onRetry={consent.reload}
        ghost={<ConsentGhost />}
      >
        <DocumentCard
          locale={locale}
          document="terms"
          title={line('termsOfService')}
          acceptedAt={record?.termsAcceptedAt}
          version={record?.termsVersion}
        />
        <DocumentCard
          locale={locale}
          document="privacy"
          title={line('privacyPolicy')}
          acceptedAt={record?.privacyAcceptedAt}
          version={record?.privacyVersion}
        />
        <Card divided testID="consent-age">
          <CardTitle>{line('ageConfirmation')}</CardTitle>
          <Meta tone={record?.ageConfirmed ? 'success' : 'danger'}>
            {line(record?.ageConfirmed ? 'ageConfirmed' : 'ageNotConfirmed')}
          </Meta>
        </Card>
      </Loaded>
    </SettingsScroll>
  );
}

ConsentScreen.routeGhost = settingsRouteGhost(
  'settings.consent.title',
  'settings.consent.description',
  () => [<ConsentGhost key="ghost" />],
);

function DocumentCard({
  locale,
  document,
  title,
  acceptedAt,
  version,
}: {
  locale: LocaleCode;
  document: 'terms' | 'privacy';
  title: string;
  acceptedAt?: string;
  version?: string;
}) {
  const { app } = useTheme();
  const open = useOpenPolicy(locale);
  const line = (name: string, values?: Record<string, string>) =>
    t(locale, `settings.consent.${document}${name}`, values);
  return (
    <Card divided={document === 'privacy'} testID={`consent-${document}`}>
      <CardTitle>{title}</CardTitle>
      <Meta tone={acceptedAt ? 'success' : 'danger'}>
        {acceptedAt ? line('Accepted', { date: formatDate(locale, acceptedAt) }) : line('NotAccepted')}
      </Meta>
      {version && <Meta>{line('Version', { version: isolatedIn(locale, version) })}</Meta>}
      {doorFor(app, document) && (
        <SmallButton
          label={t(locale, `settings.consent.${document === 'terms' ? 'viewTerms' : 'viewPrivacy'}`)}
          onPress={() => void open(document)}
          testID={`consent-view-${document}`}
        />
      )}
    </Card>
  );
}

function useOpenPolicy(locale: LocaleCode) {
  const { app } = useTheme();
  const { push } = useLocaleRouter(locale);
  const toast = useToast();
  return async (document: 'terms' | 'privacy') => {
    const door = doorFor(app, document);
    if (!door) return;
    if (door.kind !== 'web') return openDoor(door, { locale, push });
    try {
      await openInAppBrowser(markInAppSite(door.url(locale)));
    } catch (failure) {
      logger.warn('Settings', 'policy page did not open', failure);
      toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
    }
  };
}

async function readConsent(signal: AbortSignal, locale: LocaleCode) {
  const answer = needed(fields(await getConsent({ signal, locale })));
  // Who never agreed to anything has no record.
  const record = fields(answer.data);
  return {
    termsAcceptedAt: text(record?.termsAcceptedAt),
    termsVersion: text(record?.termsVersion),
    privacyAcceptedAt: text(record?.privacyAcceptedAt),
    privacyVersion: text(record?.privacyVersion),
    ageConfirmed: flag(record?.ageConfirmed),
  };
}

const DOCUMENT_GHOST: CardGhostSpec = { title: true, items: 0, lines: 2, action: 'full' };
const GHOST_CARDS = [DOCUMENT_GHOST, DOCUMENT_GHOST, { title: true, items: 0, lines: 1 }];

export function ConsentGhost() {
  return <CardListGhost cardSpecs={GHOST_CARDS} testID="consent-ghost" />;
}
