import { useEffect, useState } from 'react';
import { NativeModules, TurboModuleRegistry } from 'react-native';

import { deviceLog } from './deviceLog';
import type { FastStore } from './fastStore';
import type { NetInfo } from './netInfo';
import { standIns } from './standIns';

export const OPTIONAL_MODULES_WAIT_MS = 3000;

const LOG = 'OptionalModules';
const FAST_STORE_RUNTIME = 'NitroModules';
const NET_INFO = 'RNCNetInfo';

let preparation: Promise<void> | undefined;
let prepared = false;
let netInfo: NetInfo | null = null;
let openFastStore: ((id: string) => FastStore) | null = null;

export function hasNativeModule(name: string): boolean {
  if (standIns.has(name)) return true;
  try {
    const module = globalThis.expo?.modules?.[name] ?? TurboModuleRegistry.get(name) ?? NativeModules[name];
    return module !== undefined && module !== null;
  } catch {
    return false;
  }
}

async function load<T>(name: string, loadPackage: () => T): Promise<T | null> {
  if (!hasNativeModule(name)) return null;
  try {
    return loadPackage();
  } catch (err) {
    deviceLog().warn(LOG, 'native half present but the package failed to load', { name, err });
    return null;
  }
}

async function prepare(): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const bound = new Promise<undefined>((resolve) => {
    timer = setTimeout(resolve, OPTIONAL_MODULES_WAIT_MS, undefined);
  });
  const loaded = await Promise.race([
    Promise.all([
      // Nothing is fetched for them, so that they are there when the first screen draws.
      load(NET_INFO, () => require('./netInfo') as typeof import('./netInfo')),
      load(FAST_STORE_RUNTIME, () => require('./fastStore') as typeof import('./fastStore')),
    ]),
    bound,
  ]);
  clearTimeout(timer);

  if (loaded) {
    netInfo = loaded[0]?.netInfo ?? null;
    openFastStore = loaded[1]?.openFastStore ?? null;
  } else {
    deviceLog().trace(
      LOG,
      `native packages did not load within ${OPTIONAL_MODULES_WAIT_MS} ms; starting without them`,
    );
    const message = 'native packages did not load within the bound; this process runs without them';
    deviceLog().error(LOG, message, undefined, { userImpact: 'risk' });
  }
  prepared = true;
}

/** Loads the packages that a build may lack, once; the app starts without those that take too long. */
export function prepareOptionalModules(): Promise<void> {
  return (preparation ??= prepare());
}

export function optionalModulesPrepared(): boolean {
  return prepared;
}

export function useOptionalModulesReady(): boolean {
  const [ready, setReady] = useState(optionalModulesPrepared);

  useEffect(() => {
    if (ready) return undefined;
    let shown = true;
    void prepareOptionalModules().then(() => shown && setReady(true));
    return () => {
      shown = false;
    };
  }, [ready]);

  return ready;
}

export function loadNetInfo(): NetInfo | null {
  return netInfo;
}

/** Opens a named instance of the fast store. Null means to ask again later: the package may still be loading. */
export function loadMMKV(id: string): FastStore | null {
  if (!openFastStore || !hasNativeModule(FAST_STORE_RUNTIME)) return null;
  try {
    return openFastStore(id);
  } catch (error) {
    deviceLog().warn(LOG, 'native-module runtime present but creating the store instance failed', error);
    return null;
  }
}
