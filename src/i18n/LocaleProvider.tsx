import { createContext, useContext, useEffect, useLayoutEffect, useState, type ReactNode } from 'react';

import { setClientLocale } from '../core/api/apiClient';
import { subscribeRestoreTaken } from '../core/app/restoreTaken';
import { useStore } from '../core/state/store';
import { onAppActive } from '../device/appState';
import { onIncomingLink } from '../device/incomingLink';
import { LayoutDirection } from '../device/layoutDirection';
import { useCatalogue } from './catalogues';
import { createLocaleController, type LocaleContextValue } from './localeController';
import { DEFAULT_LOCALE, type LocaleCode } from './locales';

type Props = {
  children: ReactNode;
  /** The language in the current route. */
  explicitLocale: LocaleCode | null;
  /** Moves the open routes to a language that was decided elsewhere. */
  onLocaleApplied: (locale: LocaleCode) => void;
};

const LocaleContext = createContext<LocaleContextValue | null>(null);
/** By itself, since nearly everything that is drawn reads it and little else of the context. */
const LanguageContext = createContext<LocaleCode>(DEFAULT_LOCALE);

export function LocaleProvider({ children, explicitLocale, onLocaleApplied }: Props) {
  const [controller] = useState(() => createLocaleController(explicitLocale));
  const context = useStore(controller.context);
  const spoken = useSpokenContext(context);

  useLayoutEffect(() => setClientLocale(context.locale), [context.locale]);
  useLayoutEffect(() => controller.noteSystem(), [controller]);
  useLayoutEffect(() => controller.onApplied(onLocaleApplied), [controller, onLocaleApplied]);

  useEffect(() => {
    const stops = [
      subscribeRestoreTaken(controller.followRestore),
      onIncomingLink(controller.followLink),
      onAppActive(controller.followSystem),
      controller.stop,
    ];
    void controller.checkPlatformOnce();
    return () => stops.forEach((stop) => stop());
  }, [controller]);

  useEffect(() => controller.followRoute(explicitLocale), [controller, explicitLocale]);

  if (!spoken) return null;
  return (
    <LocaleContext.Provider value={spoken}>
      <LanguageContext.Provider value={spoken.locale}>
        <LayoutDirection language={spoken.locale}>{children}</LayoutDirection>
      </LanguageContext.Provider>
    </LocaleContext.Provider>
  );
}

/** A language shows when its texts are here: until then the one before it stays, and at the start nothing. */
function useSpokenContext(context: LocaleContextValue): LocaleContextValue | null {
  const ready = useCatalogue(context.locale);
  const [spoken, setSpoken] = useState(ready ? context : null);
  if (ready && spoken !== context) setSpoken(context);
  return ready ? context : spoken;
}

/** The language to look texts up in. */
export function useAppLocale(): LocaleCode {
  return useContext(LanguageContext);
}

export function useOptionalLocaleContext(): LocaleContextValue | null {
  return useContext(LocaleContext);
}

export function useLocaleContext(): LocaleContextValue {
  const context = useContext(LocaleContext);
  if (!context) throw new Error('useLocaleContext must be used inside <LocaleProvider>');
  return context;
}
