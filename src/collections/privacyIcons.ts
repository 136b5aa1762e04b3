/*
 * Gives each privacy its icon; the Record type demands an entry for every one.
 */
import { GlobeIcon, LinkIcon, LockIcon, type NamedIcon } from '../design/icons';
import type { CollectionPrivacy } from './records';

export const PRIVACY_ICONS: Readonly<Record<CollectionPrivacy, NamedIcon>> = {
  PRIVATE: LockIcon,
  UNLISTED: LinkIcon,
  PUBLIC: GlobeIcon,
};
