import { apiGet, type ApiRequestOptions } from '../../core/api/apiClient';
import { fields, list } from '../../core/narrow';
import {
  articleFrom,
  articleSummaryFrom,
  categoryFrom,
  type FaqArticle,
  type FaqArticleSummary,
  type FaqCategory,
} from './records';

/** The help centre is the same for everybody: its reads go without the session. */

export const FAQ_SEARCH_MIN_LENGTH = 2;

async function read(path: string, options?: ApiRequestOptions): Promise<unknown> {
  return fields(await apiGet(`/faq/${path}`, { ...options, auth: false }))?.data;
}

export async function fetchFaqCategories(options?: ApiRequestOptions): Promise<FaqCategory[]> {
  return list(await read('categories', options), categoryFrom);
}

/** The category with its articles; null when there is none. */
export async function fetchFaqCategory(
  slug: string,
  options?: ApiRequestOptions,
): Promise<FaqCategory | null> {
  return categoryFrom(await read(`categories/${encodeURIComponent(slug)}`, options)) ?? null;
}

export async function fetchFeaturedArticles(options?: ApiRequestOptions): Promise<FaqArticleSummary[]> {
  return list(await read('articles/featured', options), articleSummaryFrom);
}

export async function fetchFaqArticle(
  categorySlug: string,
  articleSlug: string,
  options?: ApiRequestOptions,
): Promise<FaqArticle | null> {
  const path = `articles/${encodeURIComponent(categorySlug)}/${encodeURIComponent(articleSlug)}`;
  return articleFrom(await read(path, options)) ?? null;
}

export async function searchFaq(query: string, options?: ApiRequestOptions): Promise<FaqArticleSummary[]> {
  return list(await read(`search?q=${encodeURIComponent(query)}`, options), articleSummaryFrom);
}
