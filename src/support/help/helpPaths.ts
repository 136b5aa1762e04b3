/*
 * Builds the paths of help pages; slugs are encoded, so a slash or question mark inside one can't
 * split the path.
 */
import { ROUTES } from '../../core/routes/routePaths';

export function helpCategoryPath(categorySlug: string): string {
  return `${ROUTES.HELP}/${encodeURIComponent(categorySlug)}`;
}

export function helpArticlePath(categorySlug: string, articleSlug: string): string {
  return `${helpCategoryPath(categorySlug)}/${encodeURIComponent(articleSlug)}`;
}
