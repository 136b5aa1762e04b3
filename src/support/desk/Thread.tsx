import { View } from 'react-native';

import { ListRow } from '../../design/rows';
import { Spacing } from '../../design/theme/tokens';
import { formatCommunityTime } from '../../i18n/communityTime';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  TICKET_ATTACHMENT_MAX_FILES,
  TICKET_MESSAGE_MAX_LENGTH,
  TICKET_REPLY_MIN_LENGTH,
} from '../client/limits';
import type { SupportTicketStatus } from '../client/records';
import { HelpField, HelpPrimary } from '../help/controls';
import { HelpLabel, HelpPage, HelpText, HelpTextButton } from '../help/kit';
import { sendFailure } from './contactRules';
import { photoSizeLimit } from './photos';
import { useThreadReply, type ThreadWrites } from './threadReply';
import { takesReplies, ticketStatusLabel } from './ticketStatus';

export type ThreadMessage = {
  id: string;
  fromStaff: boolean;
  author?: string | null;
  text: string;
  at?: string | null;
};

/** One request as a conversation, which its writer can go on with while it is open. */
export function Thread({
  locale,
  title,
  reference,
  status,
  messages,
  ...writes
}: {
  locale: LocaleCode;
  title: string;
  reference?: string | null;
  status?: SupportTicketStatus | null;
  messages: readonly ThreadMessage[];
} & ThreadWrites) {
  const facts = [reference, ticketStatusLabel(locale, status)].filter(Boolean);
  return (
    <HelpPage>
      <HelpText tone="title" ownText={title}>
        {title}
      </HelpText>
      {facts.length > 0 && <HelpText tone="muted">{facts.join('\n')}</HelpText>}
      {messages.map((message) => (
        <Message key={message.id} locale={locale} message={message} />
      ))}
      {takesReplies(status) ? (
        <Reply locale={locale} {...writes} />
      ) : (
        <HelpText tone="muted">{t(locale, 'settings.help.thread.closed')}</HelpText>
      )}
    </HelpPage>
  );
}

function Message({
  locale,
  message: { fromStaff, author, text, at },
}: {
  locale: LocaleCode;
  message: ThreadMessage;
}) {
  const writer = fromStaff
    ? t(locale, 'settings.help.thread.staff')
    : (author ?? t(locale, 'settings.help.thread.you'));
  return (
    <View style={{ gap: Spacing.one }}>
      <HelpLabel heading={false}>{writer}</HelpLabel>
      <HelpText ownText={text}>{text}</HelpText>
      {at ? <HelpText tone="muted">{formatCommunityTime(at, locale)}</HelpText> : null}
    </View>
  );
}

function Reply({ locale, ...writes }: { locale: LocaleCode } & ThreadWrites) {
  const { letter, hasUnattached, retryPhotos, ...reply } = useThreadReply(locale, writes);
  const { photos, note, pick, remove } = reply.photos;
  const removeLabel = t(locale, 'settings.help.thread.removePhoto');
  const limits = { count: TICKET_ATTACHMENT_MAX_FILES, size: photoSizeLimit(locale) };

  return (
    <>
      <HelpField
        label={t(locale, 'settings.help.thread.reply')}
        value={letter.words.text}
        onChangeText={(text) => letter.change({ text })}
        multiline
        maxLength={TICKET_MESSAGE_MAX_LENGTH}
      />
      <HelpText tone="muted">
        {t(locale, 'settings.help.contact.messageMin', { min: TICKET_REPLY_MIN_LENGTH })}
      </HelpText>
      {hasUnattached && (
        <>
          <HelpText tone="error">{t(locale, 'settings.help.thread.photosFailed')}</HelpText>
          <HelpTextButton label={t(locale, 'common.retry')} onPress={retryPhotos} />
        </>
      )}
      {photos.length > 0 && (
        <View>
          {photos.map((photo, index) => (
            <ListRow
              key={photo.uri}
              title={photo.name}
              trailing={
                <HelpTextButton
                  label={removeLabel}
                  accessibilityLabel={`${removeLabel}, ${photo.name}`}
                  onPress={() => remove(photo)}
                />
              }
              last={index === photos.length - 1}
            />
          ))}
        </View>
      )}
      {photos.length < TICKET_ATTACHMENT_MAX_FILES && (
        <HelpTextButton label={t(locale, 'settings.help.thread.addPhoto')} onPress={pick} />
      )}
      <HelpText tone="muted">{t(locale, 'settings.help.thread.photoLimits', limits)}</HelpText>
      {note && <HelpText tone="error">{note}</HelpText>}
      {letter.error !== null && <HelpText tone="error">{sendFailure(letter.error, locale)}</HelpText>}
      <HelpPrimary
        label={t(locale, 'settings.help.thread.send')}
        onPress={letter.send}
        disabled={letter.words.text.trim().length < TICKET_REPLY_MIN_LENGTH}
        busy={letter.busy}
      />
    </>
  );
}
