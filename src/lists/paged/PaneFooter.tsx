import type { ReactNode } from 'react';

import { GhostRegion, ListGhost } from '../../design/ghosts';
import type { LocaleCode } from '../../i18n/locales';
import { NextPageFailure } from '../NextPageFailure';

/** What stands under the rows of a paged list: the next ones on their way, or why they didn't come. */
export function PaneMore({
  locale,
  loadingMore = false,
  moreError,
  onRetry,
  ghost = <ListGhost rows={2} leading="none" />,
  testID,
}: {
  locale: LocaleCode;
  /** Left out where the list itself shows that more rows are coming. */
  loadingMore?: boolean;
  moreError: string | null;
  onRetry: () => void;
  ghost?: ReactNode;
  testID: string;
}) {
  if (loadingMore) {
    return (
      <GhostRegion locale={locale} testID={`${testID}-loading`}>
        {ghost}
      </GhostRegion>
    );
  }
  if (moreError === null) return null;
  return <NextPageFailure locale={locale} message={moreError} onRetry={onRetry} testID={testID} />;
}
