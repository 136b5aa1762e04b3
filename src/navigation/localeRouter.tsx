import { Link, useRouter, type ImperativeRouter } from 'expo-router';
import { useMemo, type ReactNode } from 'react';

import { localePath, ROUTES } from '../core/routes/routePaths';

/** Moves inside one language: paths are written without their locale. */
export type LocaleRouter = {
  build(path: string): string;
  push(path: string): void;
  replace(path: string): void;
  navigate(path: string): void;
  /** Takes a whole url: its locale stays as it is. */
  replaceUrl(url: string): void;
  navigateUrl(url: string): void;
  dismissTo(path: string): void;
  dismissAll(): void;
  back(): void;
  canGoBack(): boolean;
  /** Leaves the screen, also where nothing lies under it. */
  backOrHome(): void;
};

function localeRouter(locale: string, router: ImperativeRouter): LocaleRouter {
  const build = (path: string) => localePath(locale, path);
  return {
    build,
    push: (path) => router.push(build(path)),
    replace: (path) => router.replace(build(path)),
    navigate: (path) => router.navigate(build(path)),
    replaceUrl: (url) => router.replace(url),
    navigateUrl: (url) => router.navigate(url),
    dismissTo: (path) => router.dismissTo(build(path)),
    dismissAll: () => {
      if (router.canDismiss()) router.dismissAll();
    },
    back: () => router.back(),
    canGoBack: () => router.canGoBack(),
    backOrHome: () => (router.canGoBack() ? router.back() : router.replace(build(ROUTES.HOME))),
  };
}

/** The same value for the same locale, so that effects may depend on it. */
export function useLocaleRouter(locale: string): LocaleRouter {
  const router = useRouter();
  return useMemo(() => localeRouter(locale, router), [locale, router]);
}

type LocaleLinkProps = {
  locale: string;
  href: string;
  children?: ReactNode;
  replace?: boolean;
  asChild?: boolean;
  testID?: string;
};

export function LocaleLink({ locale, href, ...link }: LocaleLinkProps) {
  return <Link href={localePath(locale, href)} {...link} />;
}
