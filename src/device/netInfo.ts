import NetInfoPackage from '@react-native-community/netinfo';

export type NetState = { type: string; isConnected: boolean | null; isInternetReachable: boolean | null };

export type NetInfo = {
  fetch(): Promise<NetState>;
  addEventListener(listener: (state: NetState) => void): () => void;
};

/** Go through `loadNetInfo`: a build may lack the native half, and this file then fails to load. */
export const netInfo: NetInfo = NetInfoPackage;
