import { Hono } from 'hono';

import type { FaqArticleSummary, FaqCategory } from '../../src/support/client/records';
import { anonymous, isSaidIn, said } from '../catalogue/reader';
import { HELP_CENTRE, type HelpArticle, type HelpCategory } from '../data/helpCentre';
import type { Words } from '../data/model';
import { Refusal } from '../refusal';
import { language } from '../requests';
import type { LocaleCode } from '../../src/i18n/locales';

const translated = (words: Words, locale: LocaleCode) =>
  locale !== 'en' && isSaidIn(words, locale) ? said(words, locale) : null;

function summary(
  { slug, title }: HelpArticle,
  category: HelpCategory,
  locale: LocaleCode,
): FaqArticleSummary {
  return {
    id: `${category.slug}/${slug}`,
    slug,
    title: title.en,
    translatedTitle: translated(title, locale),
    categorySlug: category.slug,
    categoryName: category.name.en,
    translatedCategoryName: translated(category.name, locale),
  };
}

function categoryRecord(
  { slug, name, description, articles }: HelpCategory,
  locale: LocaleCode,
): FaqCategory {
  return {
    slug,
    name: said(name, locale),
    translatedName: translated(name, locale),
    description: said(description, locale),
    articleCount: articles.length,
  };
}

function found<T>(value: T | undefined): T {
  if (value === undefined) throw new Refusal(404, 'There is no such help');
  return value;
}

const categoryOf = (slug: string) => found(HELP_CENTRE.find((category) => category.slug === slug));

/** Every article of which `fits` is true, with its category. */
function articles(locale: LocaleCode, fits: (article: HelpArticle) => boolean): FaqArticleSummary[] {
  return HELP_CENTRE.flatMap((category) =>
    category.articles.filter(fits).map((article) => summary(article, category, locale)),
  );
}

export const faq = new Hono()
  .use('/faq/*', anonymous)
  .get('/faq/categories', (c) =>
    c.json({ data: HELP_CENTRE.map((category) => categoryRecord(category, language(c))) }),
  )
  .get('/faq/categories/:slug', (c) => {
    const category = categoryOf(c.req.param('slug'));
    const locale = language(c);
    return c.json({
      data: {
        ...categoryRecord(category, locale),
        articles: category.articles.map((article) => summary(article, category, locale)),
      },
    });
  })
  .get('/faq/articles/featured', (c) =>
    c.json({ data: articles(language(c), ({ featured = false }) => featured) }),
  )
  .get('/faq/articles/:category/:slug', (c) => {
    const { title, content } = found(
      categoryOf(c.req.param('category')).articles.find(({ slug }) => slug === c.req.param('slug')),
    );
    const locale = language(c);
    return c.json({
      data: {
        title: title.en,
        translatedTitle: translated(title, locale),
        content: content.en,
        translatedContent: translated(content, locale),
      },
    });
  })
  .get('/faq/search', (c) => {
    const locale = language(c);
    const words = (c.req.query('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    if (words.join('').length < 2) throw new Refusal(400, 'A search has at least two letters');
    return c.json({
      data: articles(locale, ({ title, content }) => {
        const text = `${said(title, locale)} ${said(content, locale)}`.toLowerCase();
        return words.every((word) => text.includes(word));
      }),
    });
  });
