import { normalisedImageType } from '../../../core/api/fileParts';
import { logger } from '../../../core/logger';
import { shrinkImage, sizeOfFile } from '../../../device/imageFiles';
import type { PickedImage } from '../../../device/imagePicker';

export const AVATAR_MAX_BYTES = 20 * 1024 * 1024;
export const AVATAR_TYPES: readonly string[] = ['image/jpeg', 'image/png', 'image/webp'];
export const AVATAR_QUALITY = 0.85;
/** Of the longer edge. */
export const AVATAR_UPLOAD_EDGE = 1024;

/** A photo from a camera is far larger than any avatar. What can't be shrunk goes as it was picked. */
export async function downscaleForAvatar(image: PickedImage): Promise<PickedImage> {
  const { width = 0, height = 0 } = image;
  if (width <= 0 || height <= 0 || Math.max(width, height) <= AVATAR_UPLOAD_EDGE) return image;
  try {
    const edge = width >= height ? { width: AVATAR_UPLOAD_EDGE } : { height: AVATAR_UPLOAD_EDGE };
    const small = await shrinkImage(image.uri, edge, AVATAR_QUALITY);
    if (!small) return image;
    const fileName = `${(image.fileName || 'avatar').replace(/\.[^.]*$/, '')}.jpg`;
    return {
      ...image,
      uri: small.uri,
      width: small.width,
      height: small.height,
      mimeType: 'image/jpeg',
      fileName,
      fileSize: null,
    };
  } catch (failure) {
    logger.warn('Profile', 'avatar downscale failed; uploading as picked', failure);
    return image;
  }
}

export async function withMeasuredSize(image: PickedImage): Promise<PickedImage> {
  if (typeof image.fileSize === 'number') return image;
  try {
    const fileSize = await sizeOfFile(image.uri);
    return Number.isFinite(fileSize) && fileSize > 0 ? { ...image, fileSize } : image;
  } catch (failure) {
    logger.warn('Profile', 'could not measure the picked photo', failure);
    return image;
  }
}

/** The key of what is wrong with the file, as far as this device can tell. */
export function avatarFileProblem({ fileSize, mimeType }: PickedImage): string | null {
  if ((fileSize ?? 0) > AVATAR_MAX_BYTES) return 'settings.profile.avatar.tooLarge';
  if (typeof mimeType !== 'string' || AVATAR_TYPES.includes(normalisedImageType(mimeType))) return null;
  return 'settings.profile.avatar.invalidType';
}
