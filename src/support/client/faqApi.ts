/*
 * Fetches the help centre's categories, articles and search results. Every function goes through
 * `read`, which sets the common path and leaves out the session; then `entries` makes a list,
 * empty where there is no data, or `record` a single item or null.
 */
import type { ApiRequestOptions } from '../../core/api/apiClient';
import { entries, readData, record } from './answers';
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

/**
 * `auth` stands last, so a caller's options can't bring the session back.
 */
function read(path: string, options?: ApiRequestOptions): Promise<unknown> {
  return readData(`/faq/${path}`, { ...options, auth: false });
}

export async function fetchFaqCategories(options?: ApiRequestOptions): Promise<FaqCategory[]> {
  return entries(await read('categories', options), categoryFrom);
}

/** The category with its articles; null when there is none. */
export async function fetchFaqCategory(
  slug: string,
  options?: ApiRequestOptions,
): Promise<FaqCategory | null> {
  return record(await read(`categories/${encodeURIComponent(slug)}`, options), categoryFrom);
}

export async function fetchFeaturedArticles(options?: ApiRequestOptions): Promise<FaqArticleSummary[]> {
  return entries(await read('articles/featured', options), articleSummaryFrom);
}

export async function fetchFaqArticle(
  categorySlug: string,
  articleSlug: string,
  options?: ApiRequestOptions,
): Promise<FaqArticle | null> {
  // The slugs are encoded one by one: "a/b" becomes "a%2Fb" and stays a single segment.
  const path = `articles/${encodeURIComponent(categorySlug)}/${encodeURIComponent(articleSlug)}`;
  return record(await read(path, options), articleFrom);
}

/**
 * Sends a query of any length; `FAQ_SEARCH_MIN_LENGTH` isn't applied here.
 */
export async function searchFaq(query: string, options?: ApiRequestOptions): Promise<FaqArticleSummary[]> {
  return entries(await read(`search?q=${encodeURIComponent(query)}`, options), articleSummaryFrom);
}
