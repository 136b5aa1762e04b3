import * as Device from 'expo-device';

export type DeviceFacts = {
  isDevice?: boolean | null;
  brand?: string | null;
  modelName?: string | null;
  productName?: string | null;
  deviceName?: string | null;
};

/** Whether the app runs on an emulator or in a device farm, whose reports count less. */
export function isTestDevice(device: DeviceFacts = Device): boolean {
  if (device.isDevice === false || device.brand?.toLowerCase() === 'redroid') return true;
  return [device.modelName, device.productName, device.deviceName].some(
    (name) =>
      typeof name === 'string' &&
      /^(sdk_gphone|generic_x86|generic_arm|redroid|aosp)|\bredroid\b/i.test(name),
  );
}
