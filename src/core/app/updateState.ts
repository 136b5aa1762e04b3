import { createContext, use } from 'react';

import { createFastStorage } from '../state/fastStorage';

export type ForceUpdateMode = 'none' | 'warn' | 'force';

/** What the backend demands of an installed build. A null text means that the app's own is used. */
export type ForceUpdateRule = Readonly<{
  mode: ForceUpdateMode;
  url: string | null;
  /** The moment from which a warning counts as a force. */
  forceAt: string | null;
  title: string | null;
  body: string | null;
  button: string | null;
  dismiss: string | null;
  message: string | null;
}>;

export type UpdateGateState =
  | Readonly<{ mode: 'none'; rule: null }>
  | Readonly<{ mode: 'warn'; rule: ForceUpdateRule }>
  | Readonly<{ mode: 'softForce'; rule: ForceUpdateRule; covering: boolean }>;

export const NO_FORCE_UPDATE: ForceUpdateRule = Object.freeze({
  mode: 'none',
  url: null,
  forceAt: null,
  title: null,
  body: null,
  button: null,
  dismiss: null,
  message: null,
});

export const NO_UPDATE_RULE: UpdateGateState = Object.freeze({ mode: 'none', rule: null });

export const UpdateGateContext = createContext<UpdateGateState>(NO_UPDATE_RULE);

export function useUpdateGate(): UpdateGateState {
  return use(UpdateGateContext);
}

export const updateStorage = createFastStorage('tavorin.updates', 'UpdateStorage');

export function isUpdateStorageDurable(): boolean {
  return updateStorage.isDurable();
}
