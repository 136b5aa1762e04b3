import { View } from 'react-native';

import type { AppId } from '../../core/app/appId';
import { doorFor, legalDocumentPath, openDoor, supportAddress } from '../../core/routes/doors';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { GhostRegion, ListGhost } from '../../design/ghosts';
import { ListRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { useSupportDesk } from './deskOffer';
import { HelpLabel } from './kit';

/** The ways to a person: the desk in the app where it is offered, and always a mail. */
export function ContactRows({ locale }: { locale: LocaleCode }) {
  const { app } = useTheme();
  const signedIn = useAuth().status === 'authenticated';
  const desk = useSupportDesk(app, locale);
  const { push } = useLocaleRouter(locale);
  const row = (titleKey: string, path: string) => (
    <ListRow title={t(locale, titleKey)} onPress={() => push(path)} />
  );

  return (
    <>
      <HelpLabel>{t(locale, 'settings.help.contactHeading')}</HelpLabel>
      <View>
        {app === 'lumora' && row('settings.help.supportDocument', legalDocumentPath('support'))}
        {desk === 'offered' && row('settings.help.contactUs', ROUTES.SUPPORT_NEW)}
        {desk === 'offered' && signedIn && row('settings.help.myTickets', ROUTES.SUPPORT_TICKETS)}
        {desk === 'checking' && (
          <GhostRegion locale={locale}>
            <ListGhost rows={signedIn ? 2 : 1} leading="none" lines={1} />
          </GhostRegion>
        )}
        <WriteToUsRow locale={locale} app={app} />
      </View>
    </>
  );
}

/** Opens the phone's mail app. */
export function WriteToUsRow({ locale, app }: { locale: LocaleCode; app: AppId }) {
  const { push } = useLocaleRouter(locale);
  const door = doorFor(app, 'contact');
  if (!door) return null;
  return (
    <ListRow
      title={t(locale, 'settings.help.writeToUs')}
      supporting={supportAddress(app)}
      accessibilityRole="link"
      onPress={() => void openDoor(door, { locale, push })}
      last
    />
  );
}
