import { useRef, useState } from 'react';
import { View, type TextInput } from 'react-native';

import { useFocusOnArrival } from '../../chrome/screen/arrivalFocus';
import { text } from '../../core/narrow';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { Bone, TextBone } from '../../design/bones';
import { FormGhost } from '../../design/pageGhosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { Attempt } from '../../forms/letters';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { createTicket, guestTokenFromAccessUrl, sendGuestContact } from '../client/deskApi';
import { TICKET_MESSAGE_MAX_LENGTH, TICKET_MESSAGE_MIN_LENGTH } from '../client/limits';
import { HELP_MESSAGE_MIN_HEIGHT, HelpField, HelpPrimary } from '../help/controls';
import { HelpPage, HelpText } from '../help/kit';
import { canBeSent, contactSubjectFrom, sendFailure, type ContactDraft } from './contactRules';
import { earlierTicket, sentTicketFrom } from './findSent';
import { SupportDeskGate, WaitingPage } from './SupportDeskGate';

const NAME_MAX_LENGTH = 200;
const EMAIL_MAX_LENGTH = 320;
const NO_WORDS: ContactDraft = { name: '', email: '', message: '' };
const SEND_FAILED = { namespace: 'SupportContact', message: 'contact send failed' };

/** What the desk said of a new request, and where its thread is. */
type Confirmation = { reference?: string; threadPath?: string };

export function SupportContactScreen({ locale }: { locale: LocaleCode }) {
  return (
    <SupportDeskGate locale={locale} loading={<ContactFormGhost />}>
      <Contact locale={locale} />
    </SupportDeskGate>
  );
}

function Contact({ locale }: { locale: LocaleCode }) {
  const { status } = useAuth();
  const { isMember } = usePageMember();
  const [sent, setSent] = useState<Confirmation | null>(null);
  if (sent) return <Sent locale={locale} {...sent} />;
  if (status === 'loading' && !isMember) {
    return (
      <WaitingPage locale={locale}>
        <ContactFormGhost />
      </WaitingPage>
    );
  }
  return <ContactForm locale={locale} isMember={isMember} onSent={setSent} />;
}

function ContactForm({
  locale,
  isMember,
  onSent,
}: {
  locale: LocaleCode;
  isMember: boolean;
  onSent: (confirmation: Confirmation) => void;
}) {
  const letter = useLetter({
    place: 'support:contact',
    start: NO_WORDS,
    keepsUnsent: true,
    send: (draft, attempt) => (isMember ? sendAsMember(draft, locale, attempt) : sendAsGuest(draft, locale)),
    onSent,
    sentText: t(locale, 'settings.help.contact.sentTitle'),
    failureText: (error) => sendFailure(error, locale),
    warning: SEND_FAILED,
  });
  const first = useRef<TextInput>(null);
  useFocusOnArrival(first);
  const field = (name: keyof ContactDraft) => ({
    label: t(locale, `settings.help.contact.${name}`),
    value: letter.words[name],
    onChangeText: (value: string) => letter.change({ [name]: value }),
  });
  const ready = canBeSent(letter.words, isMember);
  const lacksSender = !ready && canBeSent(letter.words, true);

  return (
    <HelpPage>
      {!isMember && (
        <>
          <HelpField {...field('name')} fieldRef={first} maxLength={NAME_MAX_LENGTH} />
          <HelpField
            {...field('email')}
            maxLength={EMAIL_MAX_LENGTH}
            keyboardType="email-address"
            autoCapitalize="none"
          />
        </>
      )}
      <HelpField
        {...field('message')}
        multiline
        fieldRef={isMember ? first : undefined}
        maxLength={TICKET_MESSAGE_MAX_LENGTH}
      />
      <HelpText tone="muted">
        {t(locale, 'settings.help.contact.messageMin', { min: TICKET_MESSAGE_MIN_LENGTH })}
      </HelpText>
      {letter.error !== null && <HelpText tone="error">{sendFailure(letter.error, locale)}</HelpText>}
      <HelpPrimary
        label={t(locale, 'settings.help.contact.send')}
        onPress={() => ready && letter.send()}
        disabled={!ready}
        busy={letter.busy}
      />
      {lacksSender && <HelpText tone="muted">{t(locale, 'catalog.report.flow.contactHoldGuest')}</HelpText>}
    </HelpPage>
  );
}

async function sendAsMember(
  { message }: ContactDraft,
  locale: LocaleCode,
  { once }: Attempt,
): Promise<Confirmation> {
  const draft = ticketDraft(message);
  const { id, reference } = await once(
    draft,
    async () => sentTicketFrom(await createTicket(draft, { locale })),
    earlierTicket(draft, { locale }),
  );
  return { reference, threadPath: id && `${ROUTES.SUPPORT_TICKETS}/${encodeURIComponent(id)}` };
}

async function sendAsGuest(
  { name, email, message }: ContactDraft,
  locale: LocaleCode,
): Promise<Confirmation> {
  const sender = { name: name.trim(), email: email.trim() };
  const answer = await sendGuestContact({ ...sender, ...ticketDraft(message) }, { locale });
  const token = guestTokenFromAccessUrl(text(answer?.guestAccessUrl));
  return {
    reference: text(answer?.ticketReference),
    threadPath: token ? `${ROUTES.GUEST_TICKET}/${encodeURIComponent(token)}` : undefined,
  };
}

function ticketDraft(message: string) {
  return { subject: contactSubjectFrom(message), message: message.trim(), category: 'general' };
}

function Sent({ locale, reference, threadPath }: { locale: LocaleCode } & Confirmation) {
  const router = useLocaleRouter(locale);
  return (
    <HelpPage>
      <HelpText tone="title">{t(locale, 'settings.help.contact.sentTitle')}</HelpText>
      {reference && <HelpText>{t(locale, 'settings.help.contact.sentReference', { reference })}</HelpText>}
      {threadPath && (
        <HelpPrimary
          label={t(locale, 'settings.help.contact.viewTicket')}
          onPress={() => router.replace(threadPath)}
        />
      )}
    </HelpPage>
  );
}

export function ContactFormGhost() {
  return (
    <View style={{ gap: Spacing.three }}>
      <FormGhost fields={1} fieldRadius={Radius.lg} multiline={{ 0: HELP_MESSAGE_MIN_HEIGHT }} />
      <TextBone fontSize={FontSize.small} width="58%" />
      <Bone height={MIN_TOUCH_TARGET} radius={Radius.lg} />
    </View>
  );
}
