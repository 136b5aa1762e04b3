/*
 * Connects catalogue routes to their screens. RefRoute reads the route's parameters, adds them to
 * what ScreenRoute supplies and passes both to a render function; the other components choose the
 * screen and the frame options.
 */
import { useLocalSearchParams } from 'expo-router';
import type { ReactNode } from 'react';

import { ScreenRoute, type ScreenRouteProps } from '../chrome/screen/ScreenRoute';
import { TitleCollectionsScreen } from '../collections/TitleCollectionsScreen';
import { text } from '../core/narrow';
import { CreditsScreen } from './credits/CreditsScreen';
import { CatalogPersonScreen } from './people/CatalogPersonScreen';

/**
 * Derived from ScreenRoute's own render parameter, so a field added there reaches these pages
 * without a change here.
 */
type RefPage = Parameters<ScreenRouteProps['render']>[0] & { ref: string; title?: string };

/** The frame of a page that its route names by a reference, and perhaps by a title to begin with. */
export function RefRoute({
  render,
  ...frame
}: Pick<ScreenRouteProps, 'logo' | 'noHide'> & { render: (page: RefPage) => ReactNode }) {
  // A route parameter can be a string or a list, hence the narrowing with text. The two values are
  // spread last and so win over fields of the same name in page.
  const { ref, title } = useLocalSearchParams();
  return (
    <ScreenRoute
      {...frame}
      render={(page) => render({ ...page, ref: text(ref) ?? '', title: text(title) })}
    />
  );
}

export function CatalogCreditsRoute({
  logo,
  kind,
}: Pick<ScreenRouteProps, 'logo'> & { kind: 'movie' | 'series' }) {
  return (
    <RefRoute
      noHide
      logo={logo}
      render={({ locale, ref, topInset }) => (
        <CreditsScreen locale={locale} recordRef={ref} kind={kind} topInset={topInset} />
      )}
    />
  );
}

/**
 * This page passes onScroll on to its screen and leaves noHide unset; the two routes that set
 * noHide don't use onScroll.
 */
export function CatalogPersonRoute({ logo }: Pick<ScreenRouteProps, 'logo'>) {
  return (
    <RefRoute
      logo={logo}
      render={({ locale, ref, topInset, onScroll }) => (
        <CatalogPersonScreen locale={locale} personRef={ref} topInset={topInset} onScroll={onScroll} />
      )}
    />
  );
}

export function CatalogTitleCollectionsRoute({ logo }: Pick<ScreenRouteProps, 'logo'>) {
  return (
    <RefRoute
      noHide
      logo={logo}
      render={({ locale, ref, title, topInset }) => (
        <TitleCollectionsScreen locale={locale} recordRef={ref} title={title} topInset={topInset} />
      )}
    />
  );
}
