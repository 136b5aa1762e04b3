import type { AppId } from '../../core/app/appId';
import { productScopeForApp } from '../../core/routes/doors';
import type { TextDirection } from '../../design/ownDirection';
import { isFaqCategoryOffered } from '../client/productScope';
import type { FaqCategory } from '../client/records';

/** The entries whose category the home app has; one without a category concerns everybody. */
export function offeredForApp<T>(
  app: AppId,
  items: readonly T[],
  keyOf: (item: T) => string | null | undefined,
): T[] {
  const scope = productScopeForApp(app);
  return items.filter((item) => {
    const key = keyOf(item);
    return key === null || key === undefined || isFaqCategoryOffered(key, scope);
  });
}

export function hasArticles({ articleCount }: FaqCategory): boolean {
  return articleCount !== 0;
}

const RIGHT_TO_LEFT = '\\u0590-\\u07FF\\u08A0-\\u08FF\\uFB1D-\\uFDFF\\uFE70-\\uFEFC';
const LEFT_TO_RIGHT =
  'A-Za-z\\u00C0-\\u024F\\u0370-\\u04FF\\u0530-\\u058F\\u0900-\\u0FFF\\u10A0-\\u10FF\\u1200-\\u137F' +
  '\\u1E00-\\u1FFF\\u3040-\\u30FF\\u4E00-\\u9FFF\\uAC00-\\uD7AF';
const FIRST_STRONG = new RegExp(`([${RIGHT_TO_LEFT}])|[${LEFT_TO_RIGHT}]`);

/** The way in which a text runs, by its first letter; null without one. */
export function firstStrongDirection(text: string): TextDirection | null {
  const match = FIRST_STRONG.exec(text);
  if (!match) return null;
  return match[1] ? 'rtl' : 'ltr';
}
