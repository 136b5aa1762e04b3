import type { ReactNode } from 'react';

import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { ApiError } from '../../core/errors';
import { useRead } from '../../core/state/useRead';
import { GhostRegion } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { HelpEmpty, HelpPage, HelpText } from './kit';
import { offeredForApp } from './rules';

/** A page that shows one record of the help centre, if this home app has its category. */
export function HelpRecordPage<T>({
  locale,
  categorySlug,
  path,
  read,
  titleOf,
  logName,
  ghost,
  children,
}: {
  locale: LocaleCode;
  categorySlug: string;
  /** Names the record: with another one, the page keeps what it has until the new one is there. */
  path: string;
  read: (options: { locale: LocaleCode; signal: AbortSignal }) => Promise<T | null>;
  titleOf: (record: T) => string | null | undefined;
  logName: { namespace: string; message: string };
  ghost: (ownHeading: boolean) => ReactNode;
  children: (record: T) => ReactNode;
}) {
  const { app } = useTheme();
  const ownHeading = useOwnPageHeading();
  const offered = offeredForApp(app, [categorySlug], (slug) => slug).length > 0;
  const { phase, value, error, retry } = useRead(
    offered ? logName.namespace : null,
    (signal) => read({ locale, signal }),
    { again: `${locale}:${path}`, warning: logName },
  );
  const title = (phase === 'ready' && value !== null && titleOf(value)) || null;
  useScreenTitle(title);

  const content = () => {
    const isMissing = phase === 'ready' ? value === null : error instanceof ApiError && error.status === 404;
    if (!offered || isMissing) return <HelpEmpty locale={locale} message={t(locale, 'errors.notFound')} />;
    if (phase === 'error')
      return <HelpEmpty locale={locale} message={t(locale, 'errors.unexpected')} onRetry={retry} />;
    if (phase === 'loading' || value === null)
      return <GhostRegion locale={locale}>{ghost(ownHeading)}</GhostRegion>;
    return (
      <>
        {ownHeading && title && <HelpText tone="title">{title}</HelpText>}
        {children(value)}
      </>
    );
  };
  return <HelpPage>{content()}</HelpPage>;
}
