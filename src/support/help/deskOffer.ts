import type { AppId } from '../../core/app/appId';
import { createStore, useStore } from '../../core/state/store';
import { useRead, type Read } from '../../core/state/useRead';
import { useSharedRetry } from '../../design/sharedRetry';
import type { LocaleCode } from '../../i18n/locales';
import { fetchSupportDeskOffered } from '../client/deskApi';

export type SupportDeskState = 'checking' | 'offered' | 'hidden' | 'failed';

export type SupportDeskRead = { desk: SupportDeskState; retry: () => void };

/** A yes holds until the app ends; every other answer is asked for again by the next screen. */
const offeredTo = createStore<ReadonlySet<AppId>>(new Set());

const READ_FAILED = { namespace: 'SupportDesk', message: 'desk capability read failed' };

/** Whether people can write to the desk inside this home app. */
export function useSupportDeskRead(app: AppId, locale: LocaleCode): SupportDeskRead {
  const apps = useStore(offeredTo);
  const known = app !== 'lumora' || apps.has(app);
  const read = useRead(
    known ? null : app,
    async (signal) => {
      const offered = await fetchSupportDeskOffered(app, { locale, signal });
      if (offered) offeredTo.set(new Set([...offeredTo.get(), app]));
      return offered;
    },
    { again: locale, warning: READ_FAILED },
  );
  return { desk: known ? 'offered' : stateOf(read), retry: read.retry };
}

export function useSupportDesk(app: AppId, locale: LocaleCode): SupportDeskState {
  const { desk, retry } = useSupportDeskRead(app, locale);
  // Nobody sees a failure here, so nobody could ask for another try.
  useSharedRetry(desk === 'failed' ? retry : undefined);
  return desk;
}

function stateOf({ phase, value }: Read<boolean>): SupportDeskState {
  if (phase === 'ready') return value ? 'offered' : 'hidden';
  return phase === 'error' ? 'failed' : 'checking';
}
