import { useState } from 'react';

import { logger } from '../../core/logger';
import { useWrite } from '../../core/state/useWrite';
import { useToast } from '../../design/toast/ToastProvider';
import type { FilePart } from '../../device/imagePicker';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { usePhotos } from './photos';

const REPLY_FAILED = { namespace: 'SupportThread', message: 'reply failed' };

/** Photos that were to go with a reply that is there already. */
type Unattached = { messageId: string; photos: readonly FilePart[] };

export type ThreadWrites = {
  /** Answers the new message's id. */
  onReply: (text: string) => Promise<string | undefined>;
  onAttach: (messageId: string, photos: readonly FilePart[]) => Promise<unknown>;
};

/** A reply and its photos. What a person writes or chooses while one is on its way stays for the next. */
export function useThreadReply(locale: LocaleCode, { onReply, onAttach }: ThreadWrites) {
  const toast = useToast();
  const [text, setText] = useState('');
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

  const send = useWrite(
    async (sentText: string, sentPhotos: readonly FilePart[]) => {
      const messageId = await onReply(sentText.trim());
      setText((now) => (now === sentText ? '' : now));
      photos.take(sentPhotos);
      if (sentPhotos.length === 0) return true;
      if (messageId) return attach({ messageId, photos: sentPhotos });
      logger.warn('SupportThread', 'the reply named no message id');
      return false;
    },
    { onDone: tell, warning: REPLY_FAILED },
  );

  const retry = useWrite(
    async () => {
      let isWhole = true;
      for (const batch of unattached) isWhole = (await attach(batch)) && isWhole;
      return isWhole;
    },
    { onDone: tell },
  );

  return {
    text,
    setText,
    photos,
    send: () => send.run(text, photos.photos),
    busy: send.busy,
    error: send.error,
    hasUnattached: unattached.length > 0,
    retryPhotos: () => retry.run(),
  };
}
