import { deviceFacts, type DeviceFacts } from '../../device/deviceFacts';

/** Whether the app runs on an emulator or in a device farm, whose reports count less. */
export function isTestDevice(device: DeviceFacts = deviceFacts): boolean {
  if (device.isDevice === false || device.brand?.toLowerCase() === 'redroid') return true;
  return [device.modelName, device.productName, device.deviceName].some(
    (name) =>
      typeof name === 'string' &&
      /^(sdk_gphone|generic_x86|generic_arm|redroid|aosp)|\bredroid\b/i.test(name),
  );
}
