import type { ReactNode } from 'react';

import { AsyncBoundary } from '../../design/AsyncBoundary';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { useCursorPages } from './cursorPages';

/** Stands in place of the rows while there are none. What isn't there has no rows either. */
export function PagesBoundary({
  pages: { phase, cursor, error, retry },
  locale,
  loading,
}: {
  pages: Pick<ReturnType<typeof useCursorPages>, 'phase' | 'cursor' | 'error' | 'retry'>;
  locale: LocaleCode;
  loading: ReactNode;
}) {
  const isUnsettled = phase === 'loading' || phase === 'error';
  return (
    <AsyncBoundary
      phase={isUnsettled ? phase : cursor === null ? 'empty' : 'ready'}
      locale={locale}
      errorMessage={error}
      emptyMessage={t(locale, 'catalog.list.empty')}
      onRetry={retry}
      loading={loading}
    />
  );
}
