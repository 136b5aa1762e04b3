import type { NoticeControls } from '../../design/noticeContext';
import type { LocaleCode } from '../../i18n/locales';

/** The update notices beside which the general "update available" says nothing new. */
export const UPDATE_NOTICE_IDS: readonly string[] = [
  'force-update-warn',
  'store-update',
  'update-ready',
  'ota-downloading',
  'ota-ready',
  'store-downloading',
  'store-download-failed',
  'ota-failed',
];

/** Which update notice stands first. */
export const UPDATE_NOTICE_ORDER: readonly string[] = [
  'force-update-warn',
  'update-ready',
  'ota-ready',
  'store-update',
  'update-available',
  'ota-failed',
  'store-download-failed',
  'store-downloading',
  'ota-downloading',
];

type Controls = { locale: LocaleCode } & Pick<NoticeControls, 'show' | 'close'>;

/** Whether a store update is under way. The store isn't asked yet. */
export function useUpdateNotices(_controls: Controls): boolean {
  return false;
}
