import { fields, flag, number, text } from '../../core/narrow';

/** One signed-in device. Times are ISO texts. */
export type AccountSession = {
  sessionId: string;
  isCurrent: boolean;
  isBot: boolean;
  browserName: string | null;
  osName: string | null;
  deviceName: string | null;
  deviceType: string | null;
  locationLabel: string | null;
  city: string | null;
  country: string | null;
  /** The place is only a rough guess. */
  approximate: boolean;
  createdAt: string | null;
  lastAccessedAt: string | null;
};

/** A device that may sign in without the second factor. */
export type TrustedDevice = {
  deviceId: string;
  deviceName: string | null;
  isCurrent: boolean;
  lastUsedAt: string | null;
  expiresAt: string | null;
};

/** An outside account that signs the member in. */
export type ProviderConnection = {
  provider: string;
  providerName: string | null;
  providerEmail: string | null;
  linkedAt: string | null;
};

/** An outside provider whose account can be connected. */
export type OAuthProviderOption = { id: string; name: string };

/** One address or number of a member; which of the two says the list that it came with. */
export type ContactEntry = {
  id: string;
  email?: string;
  phoneNumber?: string;
  label: string | null;
  isPrimary: boolean;
  verified: boolean;
  canRemove: boolean;
  addedAt: string | null;
};

export type TwoFactorStatus = {
  enabled: boolean;
  enabledAt: string | null;
  backupCodes: {
    remaining: number;
    totalGenerated: number;
    exhausted: boolean;
    lowCodesWarning: boolean;
  } | null;
};

export function accountSession(value: unknown): AccountSession | undefined {
  const entry = fields(value);
  const sessionId = text(entry?.sessionId);
  if (!entry || !sessionId) return undefined;
  return {
    sessionId,
    isCurrent: flag(entry.isCurrent) ?? false,
    isBot: flag(entry.isBot) ?? false,
    browserName: text(entry.browserName) ?? null,
    osName: text(entry.osName) ?? null,
    deviceName: text(entry.deviceName) ?? null,
    deviceType: text(entry.deviceType) ?? null,
    locationLabel: text(entry.locationLabel) ?? null,
    city: text(entry.city) ?? null,
    country: text(entry.country) ?? null,
    approximate: flag(entry.approximate) ?? false,
    createdAt: text(entry.createdAt) ?? null,
    lastAccessedAt: text(entry.lastAccessedAt) ?? null,
  };
}

export function trustedDevice(value: unknown): TrustedDevice | undefined {
  const entry = fields(value);
  const deviceId = text(entry?.deviceId);
  if (!entry || !deviceId) return undefined;
  return {
    deviceId,
    deviceName: text(entry.deviceName) ?? null,
    isCurrent: flag(entry.isCurrent) ?? false,
    lastUsedAt: text(entry.lastUsedAt) ?? null,
    expiresAt: text(entry.expiresAt) ?? null,
  };
}

export function providerConnection(value: unknown): ProviderConnection | undefined {
  const entry = fields(value);
  const provider = text(entry?.provider);
  if (!entry || !provider) return undefined;
  return {
    provider,
    providerName: text(entry.providerName) ?? null,
    providerEmail: text(entry.providerEmail) ?? null,
    linkedAt: text(entry.linkedAt) ?? null,
  };
}

export function oauthProviderOption(value: unknown): OAuthProviderOption | undefined {
  const id = text(fields(value)?.id);
  return id ? { id, name: text(fields(value)?.name) ?? id } : undefined;
}

export function contactEntry(value: unknown): ContactEntry | undefined {
  const entry = fields(value);
  const id = text(entry?.id);
  if (!entry || !id) return undefined;
  return {
    id,
    email: text(entry.email),
    phoneNumber: text(entry.phoneNumber),
    label: text(entry.label) ?? null,
    isPrimary: flag(entry.isPrimary) ?? false,
    verified: flag(entry.verified) ?? false,
    canRemove: flag(entry.canRemove) ?? false,
    addedAt: text(entry.addedAt) ?? null,
  };
}

export function twoFactorStatus(value: unknown): TwoFactorStatus | undefined {
  const status = fields(value);
  const enabled = flag(status?.enabled);
  if (!status || enabled === undefined) return undefined;
  const codes = fields(status.backupCodes);
  return {
    enabled,
    enabledAt: text(status.enabledAt) ?? null,
    backupCodes: codes
      ? {
          remaining: number(codes.remaining) ?? 0,
          totalGenerated: number(codes.totalGenerated) ?? 0,
          exhausted: flag(codes.exhausted) ?? false,
          lowCodesWarning: flag(codes.lowCodesWarning) ?? false,
        }
      : null,
  };
}
