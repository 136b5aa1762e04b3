/*
 * Reads the help centre's home content and its search results, both cut down to what the given app
 * offers. The home hook remembers for each app and locale whether the last read found anything,
 * and uses that to decide what the screen shows before the new read is in. The search hook puts a
 * short wait before its request, so that words given up in the meantime cost nothing.
 */
import { useState } from 'react';

import type { AppId } from '../../core/app/appId';
import { useRead } from '../../core/state/useRead';
import type { LocaleCode } from '../../i18n/locales';
import {
  FAQ_SEARCH_MIN_LENGTH,
  fetchFaqCategories,
  fetchFeaturedArticles,
  searchFaq,
} from '../client/faqApi';

import type { FaqArticleSummary, FaqCategory } from '../client/records';
import { hasArticles, offeredForApp } from './rules';

const SEARCH_WAIT_MS = 300;
const READ_FAILED = { namespace: 'HelpHome', message: 'help centre read failed' };
const SEARCH_FAILED = { namespace: 'HelpHome', message: 'help search failed' };

type Content = { categories: FaqCategory[]; featured: FaqArticleSummary[] };

/** What the last visit found, so that the next one opens with the search field, or without waiting for nothing. */
const lastVisits = new Map<string, 'filled' | 'empty'>();

const isFilled = ({ categories, featured }: Content) => categories.length + featured.length > 0;

export function useHelpCentre(app: AppId, locale: LocaleCode) {
  // Taken once, when the screen mounts: the read below writes to the same map, and the flags must
  // not flip while the screen is open.
  const [lastVisit] = useState(() => lastVisits.get(`${app}:${locale}`));
  const read = useRead(
    app,
    async (signal): Promise<Content> => {
      // Both run side by side, and if one rejects, the whole content fails; it is never half
      // filled.
      const [categories, featured] = await Promise.all([
        fetchFaqCategories({ locale, signal }),
        fetchFeaturedArticles({ locale, signal }),
      ]);
      // Without a slug a category has no address to link to, and one with a count of 0 would open
      // on nothing.
      const named = categories.filter((category) => category.slug && hasArticles(category));
      const content = {
        categories: offeredForApp(app, named, ({ slug }) => slug),
        featured: offeredForApp(app, featured, ({ categorySlug }) => categorySlug),
      };
      // An aborted read leaves the memory as it was.
      if (!signal.aborted) lastVisits.set(`${app}:${locale}`, isFilled(content) ? 'filled' : 'empty');
      return content;
    },
    { again: locale, warning: READ_FAILED },
  );
  const failed = read.phase === 'error';
  const [everFailed, setEverFailed] = useState(false);
  // Setting state while rendering is allowed for a component's own state; the check on
  // `everFailed` keeps it from looping. It isn't reset, so a retry that succeeds still counts as a
  // visit with a failure.
  if (failed && !everFailed) setEverFailed(true);

  const content = read.value;
  const hasContent = content !== null && isFilled(content);
  // After an 'empty' visit neither loading nor a failure is reported. After a 'filled' one the
  // search is there while `content` is still null. On a first visit `lastVisit` is undefined, and
  // the plain states apply.
  return {
    content,
    failed: failed && lastVisit !== 'empty',
    loading: content === null && !failed && lastVisit !== 'empty',
    canSearch: hasContent || (content === null && lastVisit === 'filled'),
    /** A person who saw a failure may be reading: the keyboard doesn't come up by itself any more. */
    opensWithSearch: lastVisit === 'filled' || (hasContent && !everFailed),
    retry: read.retry,
  };
}

/** Null where there is nothing to search for yet. */
export function useHelpSearch(app: AppId, locale: LocaleCode, query: string | null) {
  const words = query?.trim() ?? '';
  const searches = words.length >= FAQ_SEARCH_MIN_LENGTH;
  const search = useRead(
    searches ? words : null,
    async (signal): Promise<FaqArticleSummary[]> => {
      // If the signal is aborted within these 300 ms, the read ends with an empty list and no
      // request goes out.
      await new Promise((resolve) => setTimeout(resolve, SEARCH_WAIT_MS));
      if (signal.aborted) return [];
      const hits = await searchFaq(words, { locale, signal });
      // The path of an article needs both slugs, so a hit that lacks one couldn't be opened.
      const whole = hits.filter(({ slug, categorySlug }) => slug && categorySlug);
      return offeredForApp(app, whole, ({ categorySlug }) => categorySlug);
    },
    { again: locale, warning: SEARCH_FAILED },
  );
  return searches ? search : null;
}
