import type { Earlier } from '../../core/api/sendOnce';
import { logger } from '../../core/logger';
import { useToast } from '../../design/toast/ToastProvider';
import type { FilePart } from '../../device/imagePicker';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { sendFailure } from './contactRules';
import { usePhotos } from './photos';

const NOTHING = { text: '', photos: [] as readonly FilePart[] };

/** Photos that were to go with replies that are there already. */
const NONE_LATE = { late: [] as readonly { messageId: string; photos: readonly FilePart[] }[] };

const REPLY_FAILED = { namespace: 'SupportThread', message: 'reply failed' };

type Reply = { id?: string | null };

/** For threads that can't be searched. */
const NOTHING_EARLIER: Earlier<Reply> = { find: async () => undefined, tell: () => undefined };

export type ThreadWrites = {
  /** Which thread it is: whoever comes back to it finds what they have written. */
  place?: string;
  /** Answers the new message's id. */
  onReply: (text: string) => Promise<string | undefined>;
  /** Where a reply with this text may be that was sent before. */
  earlierReply?: (text: string) => Earlier<Reply>;
  onAttach: (messageId: string, photos: readonly FilePart[]) => Promise<unknown>;
};

/** A reply and its photos. What a person writes or chooses while one is on its way stays for the next. */
export function useThreadReply(
  locale: LocaleCode,
  { place, onReply, earlierReply = () => NOTHING_EARLIER, onAttach }: ThreadWrites,
) {
  const toast = useToast();
  const tell = (isWhole: boolean) =>
    isWhole
      ? toast.show(t(locale, 'settings.help.contact.sentTitle'), { tone: 'success' })
      : toast.show(t(locale, 'settings.help.thread.photosFailed'), { tone: 'error' });

  const attach = async (messageId: string, sent: readonly FilePart[]): Promise<boolean> => {
    let isThere = true;
    try {
      await onAttach(messageId, sent);
    } catch (error) {
      logger.warn('SupportThread', 'photos did not attach', error);
      isThere = false;
    }
    latePhotos.change(({ late }) => {
      const others = late.filter((reply) => reply.messageId !== messageId);
      return { late: isThere ? others : [...others, { messageId, photos: sent }] };
    });
    return isThere;
  };
  const kept = {
    keepsUnsent: true,
    failureText: (error: unknown) => sendFailure(error, locale),
  };

  const letter = useLetter({
    ...kept,
    place: place && `support:${place}`,
    start: NOTHING,
    async send({ text, photos: sent }, { once }) {
      const reply = text.trim();
      const { id: messageId } = await once(
        reply,
        async () => ({ id: await onReply(reply) }),
        earlierReply(reply),
      );
      photos.take(sent);
      if (sent.length > 0 && !messageId) logger.warn('SupportThread', 'the reply named no message id');
      tell(sent.length === 0 || (!!messageId && (await attach(messageId, sent))));
    },
    warning: REPLY_FAILED,
  });
  const photos = usePhotos(locale, letter.words.photos, (change) =>
    letter.change((now) => ({ photos: change(now.photos) })),
  );

  const latePhotos = useLetter({
    ...kept,
    place: place && `support:${place}:photos`,
    start: NONE_LATE,
    async send({ late }) {
      let isWhole = true;
      for (const reply of late) isWhole = (await attach(reply.messageId, reply.photos)) && isWhole;
      tell(isWhole);
    },
  });

  return {
    letter,
    photos,
    hasUnattached: latePhotos.words.late.length > 0,
    retryPhotos: latePhotos.send,
  };
}
