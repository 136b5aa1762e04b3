import { Platform } from 'react-native';

import { applicationInfo } from '../../device/applicationInfo';
import { deviceFacts } from '../../device/deviceFacts';

export const DEVICE_ID_HEADER = 'X-Tavorin-Device-Id';

const PRODUCT_NAME = 'Lumora';
const UNNAMED_PRODUCT = 'SeravinTO';

type UserAgentParts = {
  appName?: string | null;
  appVersion?: string | null;
  osName?: string | null;
  osVersion?: string | null;
  model?: string | null;
};

let userAgent: string | undefined;

/** The same text for the life of the process, whatever the device says of itself later. */
export function appUserAgent(): string {
  userAgent ??= buildUserAgent({
    appName: appProductName(PRODUCT_NAME, applicationInfo.name),
    appVersion: applicationInfo.version,
    osName: osToken(Platform.OS, deviceFacts.osName),
    osVersion: deviceFacts.osVersion,
    model: deviceFacts.modelName,
  });
  return userAgent;
}

export function buildUserAgent({ appName, appVersion, osName, osVersion, model }: UserAgentParts): string {
  const product = `${token(appName) || UNNAMED_PRODUCT}/${token(appVersion) || 'unknown'}`;
  return `${product} (${comment(osName)} ${comment(osVersion)}; ${comment(model)})`;
}

export function osToken(platform: string, fallback: string | null | undefined): string | null | undefined {
  if (platform === 'android') return 'Android';
  return platform === 'ios' ? 'iOS' : fallback;
}

export function appProductName(
  configured: string | null | undefined,
  fallback: string | null,
): string | null {
  return configured?.trim() ? configured : fallback;
}

/** What HTTP allows in a product name or version. */
function token(value: string | null | undefined): string {
  return (value ?? '').replace(/[^A-Za-z0-9!#$%&'*+\-.^_|~`]/g, '');
}

/** What HTTP allows in the parentheses; the semicolon separates their parts. */
function comment(value: string | null | undefined): string {
  return (
    (value ?? '')
      .replace(/[^\x21-\x7e]+|[();\\]+/g, ' ')
      .replace(/ +/g, ' ')
      .trim() || 'unknown'
  );
}
