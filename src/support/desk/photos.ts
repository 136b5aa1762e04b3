import { useState } from 'react';

import { imageUploadPart, normalisedImageType } from '../../core/api/fileParts';
import { holdOtaReload } from '../../core/app/reloadGuard';
import { logger } from '../../core/logger';
import { asWritten, pickImages, type FilePart, type PickedImage } from '../../device/imagePicker';
import { useWrite } from '../../forms/useWrite';
import { formatBytes } from '../../i18n/fileSizes';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { TICKET_ATTACHMENT_MAX_BYTES, TICKET_ATTACHMENT_MAX_FILES } from '../client/limits';

const QUALITY = 0.85;
const TYPES = ['image/jpeg', 'image/png', 'image/webp', 'image/gif'];

export function photoSizeLimit(locale: LocaleCode): string {
  return formatBytes(locale, TICKET_ATTACHMENT_MAX_BYTES) ?? '';
}

/** The photos for the next reply, which their caller holds, and what became of the last choice. */
export function usePhotos(
  locale: LocaleCode,
  photos: readonly FilePart[],
  setPhotos: (change: (held: readonly FilePart[]) => readonly FilePart[]) => void,
) {
  const [note, setNote] = useState<string | null>(null);

  const pick = useWrite(
    null,
    async () => {
      setNote(null);
      // A reload in the background would lose the reply that is being written.
      const release = holdOtaReload();
      try {
        return await pickImages({
          limit: TICKET_ATTACHMENT_MAX_FILES - photos.length,
          quality: QUALITY,
        });
      } finally {
        release();
      }
    },
    {
      onDone(images) {
        if (!images) return;
        const sized = images.filter(({ fileSize }) => (fileSize ?? 0) <= TICKET_ATTACHMENT_MAX_BYTES);
        const typed = sized.filter(hasTakenType);
        if (sized.length < images.length) {
          setNote(t(locale, 'settings.help.thread.photoTooLarge', { size: photoSizeLimit(locale) }));
        } else if (typed.length < sized.length) {
          setNote(t(locale, 'settings.help.thread.photoType'));
        }
        setPhotos((held) => {
          const parts = typed.map((image, index) =>
            imageUploadPart(asWritten(image), `photo-${held.length + index + 1}`),
          );
          return [...held, ...parts].slice(0, TICKET_ATTACHMENT_MAX_FILES);
        });
      },
      onFailed(error) {
        logger.error('SupportThread', 'photo picker failed', error, { userImpact: 'shown' });
        setNote(t(locale, 'errors.unexpected'));
      },
    },
  );

  return {
    photos,
    note,
    pick: () => pick.run(),
    remove(photo: FilePart) {
      setNote(null);
      setPhotos((held) => held.filter((other) => other !== photo));
    },
    /** These went with a reply; what was chosen meanwhile stays for the next. */
    take(sent: readonly FilePart[]) {
      setNote(null);
      setPhotos((held) => held.filter((photo) => !sent.includes(photo)));
    },
  };
}

function hasTakenType({ mimeType }: PickedImage): boolean {
  return !mimeType || TYPES.includes(normalisedImageType(mimeType));
}
