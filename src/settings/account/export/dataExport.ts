import { requestDataExport } from '../../../auth/account/ownData';
import type { AppId } from '../../../core/app/appId';
import { fields } from '../../../core/narrow';
import type { TextDocument } from '../../../device/documents';
import type { LocaleCode } from '../../../i18n/locales';

export const DATA_EXPORT_ITEMS = [
  'profile',
  'emails',
  'phones',
  'security',
  'oauth',
  'preferences',
  'consent',
  'activity',
  'community',
] as const;

const APP_WORDS: Partial<Record<AppId, string>> = { lumora: 'lumora', tavorina: 'tavorina' };

/** Named by the day on this device. */
export function dataExportFileName(app: AppId, date = new Date()): string {
  const two = (part: number) => String(part).padStart(2, '0');
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
  return `${APP_WORDS[app] ?? 'seravinto'}-data-export-${day}.json`;
}

/** All that the backend keeps about the member, as a document that people can read. */
export async function fetchDataExport(app: AppId, locale: LocaleCode): Promise<TextDocument> {
  const answer = await requestDataExport({ locale });
  const data = fields(answer)?.data ?? answer;
  if (data === undefined || data === null) throw new Error('The export came without data');
  return {
    name: dataExportFileName(app),
    type: 'application/json',
    content: JSON.stringify(data, null, 2),
  };
}
