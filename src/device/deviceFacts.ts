import * as Device from 'expo-device';

export type DeviceFacts = {
  isDevice?: boolean | null;
  brand?: string | null;
  modelName?: string | null;
  productName?: string | null;
  deviceName?: string | null;
  osName?: string | null;
  osVersion?: string | null;
  /** In bytes. */
  totalMemory?: number | null;
};

/** What the device says of itself. */
export const deviceFacts: DeviceFacts = Device;
