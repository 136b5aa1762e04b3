import { useEffect, useState } from 'react';

import { phoneSignInOffered, usePhoneChannelState } from '../../../auth/phone/phoneChannels';
import { Meta } from '../../../chrome/settings/cards';
import {
  Loaded,
  settingsRouteGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../../chrome/settings/settingsPage';
import { SmallButton } from '../../../chrome/settings/SmallButton';
import { useLoader } from '../../../chrome/settings/useLoader';
import { CardListGhost } from '../../../design/CardListGhost';
import { useToast } from '../../../design/toast/ToastProvider';
import { onAppActive } from '../../../device/appState';
import { t } from '../../../i18n/translate';
import { AddContactCard } from './AddContactCard';
import {
  EMAIL_CONTACT_KIND,
  MAX_CONTACTS,
  PHONE_CONTACT_KIND,
  type Contact,
  type ContactKind,
} from './contactKinds';
import { ContactList } from './ContactList';

export function EmailsScreen(props: SettingsScreenProps) {
  return <ContactsScreen {...props} kind={EMAIL_CONTACT_KIND} />;
}

export function PhonesScreen(props: SettingsScreenProps) {
  return <ContactsScreen {...props} kind={PHONE_CONTACT_KIND} />;
}

export function ContactsScreen({ locale, topInset, kind }: SettingsScreenProps & { kind: ContactKind }) {
  const toast = useToast();
  const [unmask, setUnmask] = useState(false);
  /** Those that were there when a new one was begun; null while none is. */
  const [before, setBefore] = useState<readonly Contact[] | null>(null);
  const contacts = useLoader((signal) => kind.list({ signal, locale }, unmask), locale, 'Contacts');
  const { refresh } = contacts;
  // Who verified an address in the mail app sees it on return.
  useEffect(() => onAppActive(refresh), [refresh]);
  const canAdd = phoneSignInOffered(usePhoneChannelState(kind.channelChoice === true));

  const onAdded = () => {
    setBefore(null);
    toast.show(t(locale, `${kind.tree}.add.success`), { tone: 'success' });
    refresh();
  };
  const rows = contacts.data ?? [];
  // Also if the answer to its code was lost.
  const hasNew = before && rows.some(({ id, verified }) => verified && !before.some((old) => old.id === id));
  if (hasNew) setBefore(null);
  const isAdding = before !== null && !hasNew;

  return (
    <SettingsScroll
      title={t(locale, `${kind.tree}.title`)}
      description={t(locale, `${kind.tree}.description`)}
      topInset={topInset}
      refreshing={contacts.refreshing}
      onRefresh={refresh}
      testID={kind.testID}
    >
      <Loaded
        locale={locale}
        phase={contacts.phase}
        error={contacts.error}
        onRetry={contacts.reload}
        ghost={<ContactsGhost />}
      >
        <ContactList
          locale={locale}
          kind={kind}
          rows={rows}
          onChange={contacts.setData}
          onRefresh={refresh}
          unmask={unmask}
          onToggleReveal={() => {
            setUnmask(!unmask);
            refresh();
          }}
        />
        {canAdd &&
          !isAdding &&
          (rows.length < MAX_CONTACTS ? (
            <SmallButton
              label={t(locale, `${kind.tree}.addButton`)}
              onPress={() => setBefore(rows)}
              testID="contact-add-open"
            />
          ) : (
            <Meta>{t(locale, `${kind.tree}.maxReached`)}</Meta>
          ))}
      </Loaded>
      {/* Outside what was read: a failed read must not cost the code that was just asked for. */}
      {canAdd && isAdding && (
        <AddContactCard locale={locale} kind={kind} onCancel={() => setBefore(null)} onAdded={onAdded} />
      )}
    </SettingsScroll>
  );
}

export function ContactsGhost() {
  return (
    <CardListGhost
      cardSpecs={[{ lead: 'row', items: 1, badge: 'below', metaLines: 1, action: 'pill' }]}
      footer
      testID="contacts-ghost"
    />
  );
}

const ghostOf = ({ tree }: ContactKind) =>
  settingsRouteGhost(`${tree}.title`, `${tree}.description`, () => [<ContactsGhost key="ghost" />]);

EmailsScreen.routeGhost = ghostOf(EMAIL_CONTACT_KIND);
PhonesScreen.routeGhost = ghostOf(PHONE_CONTACT_KIND);
