import { createContext, type ReactNode } from 'react';

import type { CatalogRef } from '../../core/catalogRefs';
import type { ImageRecord } from '../../design/images/imageRecord';
import type { LocaleCode } from '../../i18n/locales';

export type AddToCollectionProps = {
  locale: LocaleCode;
  catalogRef: CatalogRef;
  /** The title with its year. */
  catalogLabel: string | null;
  catalogPosterUrl: string | null;
  catalogPoster: ImageRecord | null;
  visible: boolean;
  onClose: () => void;
};

/**
 * The sheet that puts a title into the member's collections. Those lie above the titles, so the shell hands it in here.
 * It is drawn from the first time that a member opens it, `visible` says whether it shows, and it makes its own reads,
 * writes and toasts. Without one, the action does nothing.
 */
export const AddToCollectionContext = createContext<(sheet: AddToCollectionProps) => ReactNode>(() => null);
