import { useState } from 'react';

import { logger } from '../../core/logger';
import { useWrite } from '../../core/state/useWrite';
import { useToast } from '../../design/toast/ToastProvider';
import type { FilePart } from '../../device/imagePicker';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { sendFailure } from './contactRules';
import { usePhotos } from './photos';

const NO_WORDS = { text: '' };
const REPLY_FAILED = { namespace: 'SupportThread', message: 'reply failed' };

/** Photos that were to go with a reply that is there already. */
type Unattached = { messageId: string; photos: readonly FilePart[] };

export type ThreadWrites = {
  /** Whose thread it is, and which: what somebody writes in one never shows in another. */
  place?: string;
  /** Answers the new message's id. */
  onReply: (text: string) => Promise<string | undefined>;
  /** The id of a message with this text that has arrived since then; null for one without an id. */
  findReply?: (text: string, since: number) => Promise<string | null | undefined>;
  onAttach: (messageId: string, photos: readonly FilePart[]) => Promise<unknown>;
};

/** A reply and its photos. What a person writes or chooses while one is on its way stays for the next. */
export function useThreadReply(
  locale: LocaleCode,
  { place = '', onReply, findReply = async () => undefined, onAttach }: ThreadWrites,
) {
  const toast = useToast();
  const photos = usePhotos(locale);
  const [unattached, setUnattached] = useState<readonly Unattached[]>([]);

  const tell = (isWhole: boolean) =>
    isWhole
      ? toast.show(t(locale, 'settings.help.contact.sentTitle'), { tone: 'success' })
      : toast.show(t(locale, 'settings.help.thread.photosFailed'), { tone: 'error' });

  const attach = async (batch: Unattached): Promise<boolean> => {
    try {
      await onAttach(batch.messageId, batch.photos);
      setUnattached((waiting) => waiting.filter((other) => other !== batch));
      return true;
    } catch (error) {
      logger.warn('SupportThread', 'photos did not attach', error);
      setUnattached((waiting) => (waiting.includes(batch) ? waiting : [...waiting, batch]));
      return false;
    }
  };

  const letter = useLetter({
    place: `support:${place}`,
    start: NO_WORDS,
    async send({ text }, { once }) {
      const reply = text.trim();
      const sentPhotos = photos.photos;
      const messageId = await once(
        async () => (await onReply(reply)) ?? null,
        (since) => findReply(reply, since),
      );
      photos.take(sentPhotos);
      if (sentPhotos.length === 0) return true;
      if (messageId) return attach({ messageId, photos: sentPhotos });
      logger.warn('SupportThread', 'the reply named no message id');
      return false;
    },
    onSent: tell,
    sentText: t(locale, 'settings.help.contact.sentTitle'),
    failureText: (error) => sendFailure(error, locale),
    warning: REPLY_FAILED,
  });

  const retry = useWrite(
    async () => {
      let isWhole = true;
      for (const batch of unattached) isWhole = (await attach(batch)) && isWhole;
      return isWhole;
    },
    { onDone: tell },
  );

  return {
    letter,
    photos,
    hasUnattached: unattached.length > 0,
    retryPhotos: () => retry.run(),
  };
}
